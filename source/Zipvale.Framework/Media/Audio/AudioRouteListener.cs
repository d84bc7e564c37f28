using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The current audio output, as far as the device reports it. Kept for other games.</summary>
public sealed class AudioRouteListener : Component
{
    public const string AirplayRoute = "Airplay";
    public const string HeadphonesRoute = "Headphones";
    public const string SpeakerRoute = "Speaker";

    private const string UnknownRoute = "Unknown";

    private static AudioRouteListener? s_instance;

    public event Action<string>? OnAudioRouteChanged;

    public static AudioRouteListener Instance
    {
        get
        {
            if (s_instance == null)
            {
                new SceneObject(nameof(AudioRouteListener)).AddComponent<AudioRouteListener>();
            }

            return s_instance!;
        }
    }

    /// <summary>Unlike <see cref="Instance"/>, this does not create the listener.</summary>
    public static bool IsInstanceNull => s_instance == null;

    public string CurrentAudioRoute { get; private set; } = UnknownRoute;

    /// <summary>Called by the device, which finds the scene object and this method by their names.</summary>
    public void AudioRouteChangedCallback(string newAudioRoute)
    {
        if (newAudioRoute != CurrentAudioRoute)
        {
            CurrentAudioRoute = newAudioRoute;
            OnAudioRouteChanged?.Invoke(newAudioRoute);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (s_instance == null)
        {
            s_instance = this;
            SceneObject.KeepAcrossScenes();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(s_instance, this))
        {
            s_instance = null;
        }
    }
}
