using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The global pause of the game. It does not stop any clock: code that must pause listens to the events or checks
/// <see cref="IsPaused"/>.
/// </summary>
public sealed class PauseManager : Singleton<PauseManager>
{
    private readonly List<PausableComponent> _listeners = [];

    static PauseManager() => Application.WorldEmptied += static () => Context.IsPaused = false;

    /// <summary>Raised while <see cref="IsPaused"/> is still false.</summary>
    public static event Action? Paused;

    /// <summary>Raised when <see cref="IsPaused"/> is false again.</summary>
    public static event Action? Resumed;

    public bool IsPaused { get; private set; }

    public void Pause()
    {
        if (IsPaused)
        {
            return;
        }

        Paused?.Invoke();
        IsPaused = true;
        Context.IsPaused = true;
        for (var i = 0; i < _listeners.Count; i++)
        {
            _listeners[i].PauseBegin();
        }
    }

    public void Resume()
    {
        if (!IsPaused)
        {
            return;
        }

        for (var i = 0; i < _listeners.Count; i++)
        {
            _listeners[i].PauseEnd();
        }

        IsPaused = false;
        Context.IsPaused = false;
        Resumed?.Invoke();
    }

    /// <summary>Pauses and resumes the listener's object with the game from now on.</summary>
    public void Register(PausableComponent listener) => _listeners.Add(listener);

    public void Unregister(PausableComponent listener) => _listeners.Remove(listener);
}
