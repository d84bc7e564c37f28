using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The global pause of the game. It does not stop any clock: code that must pause listens to the events or checks
/// <see cref="IsPaused"/>.
/// </summary>
public sealed class PauseManager : Singleton<PauseManager>
{
    private readonly List<PausableComponent> _listeners = [];

    /// <summary>Whether a change is being announced that <see cref="IsPaused"/> does not show yet.</summary>
    private bool _isChanging;

    static PauseManager() => Application.WorldEmptied += static () => Context.IsPaused = false;

    /// <summary>Raised while <see cref="IsPaused"/> is still false.</summary>
    public static event Action? Paused;

    /// <summary>
    /// Raised when <see cref="IsPaused"/> is false again. If a handler pauses the game at once, the later handlers are
    /// not called.
    /// </summary>
    public static event Action? Resumed;

    public bool IsPaused { get; private set; }

    public void Pause()
    {
        if (IsPaused || _isChanging)
        {
            return;
        }

        _isChanging = true;
        Listeners.Notify(Paused);
        _isChanging = false;
        IsPaused = true;
        Context.IsPaused = true;
        NotifyListeners(static listener => listener.PauseBegin());
    }

    public void Resume()
    {
        if (!IsPaused || _isChanging)
        {
            return;
        }

        _isChanging = true;
        NotifyListeners(static listener => listener.PauseEnd());
        _isChanging = false;
        IsPaused = false;
        Context.IsPaused = false;
        foreach (var handler in Delegate.EnumerateInvocationList(Resumed))
        {
            if (!IsPaused)
            {
                Listeners.Notify(handler);
            }
        }
    }

    /// <summary>Pauses and resumes the listener's object with the game from now on.</summary>
    public void Register(PausableComponent listener)
    {
        if (!_listeners.Contains(listener))
        {
            _listeners.Add(listener);
        }
    }

    public void Unregister(PausableComponent listener) => _listeners.Remove(listener);

    /// <summary>Notifies the listeners, which may unregister meanwhile, until one of them ends the pause.</summary>
    private void NotifyListeners(Action<PausableComponent> notify)
    {
        foreach (var listener in _listeners.ToArray())
        {
            if (IsPaused && _listeners.Contains(listener))
            {
                Listeners.Notify(notify, listener);
            }
        }
    }
}
