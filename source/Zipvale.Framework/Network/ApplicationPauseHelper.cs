using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Exposes the application's pause as a static event.</summary>
public sealed class ApplicationPauseHelper : SingletonComponent<ApplicationPauseHelper>
{
    /// <summary>The argument is true when the program goes to the background.</summary>
    public static event Action<bool>? PauseChanged;

    public static void Init() => PrewarmInstance();

    protected override void OnApplicationPause(bool isPaused) => Listeners.Notify(PauseChanged, isPaused);
}
