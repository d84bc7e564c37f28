using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A countdown that raises an event for every change. Derived timers decide when it is updated.</summary>
[NotStored]
public abstract class BaseTimer(float startTime, bool useUnscaledTime) : ITimer, IDisposable
{
    private bool _isHandlingPauseManager;

    public event Action<ITimer>? Completed;
    public event Action<ITimer>? Paused;
    public event Action<ITimer>? Resumed;
    public event Action<ITimer>? Started;
    public event Action<ITimer>? Stopped;

    /// <summary>Raised after each step that does not end the countdown.</summary>
    public event Action<ITimer>? Updated;

    public bool Disposed { get; private set; }

    public bool IsCompleted { get; private set; }

    public bool IsPaused { get; private set; }

    public bool IsStarted { get; private set; }

    /// <summary>
    /// The length in seconds. A new value changes <see cref="TimeElapsed"/> at once, but the countdown only from the
    /// next start.
    /// </summary>
    public float Duration { get; set; } = startTime;

    /// <summary>Seconds left; below 0 at the end, by the overshoot of the last step.</summary>
    public float TimeRemaining { get; private set; } = startTime;

    public float TimeElapsed => Duration - TimeRemaining;

    public float DeltaTime => useUnscaledTime ? Time.UnscaledDeltaTime : Time.DeltaTime;

    /// <summary>
    /// Whether the timer pauses and resumes with the game. One that is started during the pause runs. Resuming the game
    /// also starts a timer that was not running, as <see cref="Resume"/> does, and resumes one that its owner had
    /// paused.
    /// </summary>
    public bool IsHandlingPauseManager
    {
        get => _isHandlingPauseManager;
        set
        {
            if (_isHandlingPauseManager == value)
            {
                return;
            }

            _isHandlingPauseManager = value;
            if (value)
            {
                PauseManager.Paused += Pause;
                PauseManager.Resumed += Resume;
            }
            else
            {
                PauseManager.Paused -= Pause;
                PauseManager.Resumed -= Resume;
            }
        }
    }

    /// <summary>Begins a countdown from <see cref="Duration"/>.</summary>
    public virtual void Start()
    {
        Reset();
        IsStarted = true;
        Started?.Invoke(this);
    }

    /// <summary>Stops the countdown; the remaining time and a pause are kept.</summary>
    public virtual void Stop()
    {
        IsStarted = false;
        IsCompleted = false;
        Stopped?.Invoke(this);
    }

    public virtual void Pause()
    {
        IsPaused = true;
        Paused?.Invoke(this);
    }

    /// <summary>Resumes the countdown, or starts a new one if none was running.</summary>
    public virtual void Resume()
    {
        IsPaused = false;
        Resumed?.Invoke(this);
        if (!IsStarted)
        {
            Start();
        }
    }

    public virtual void Reset()
    {
        TimeRemaining = Duration;
        IsStarted = false;
        IsPaused = false;
        IsCompleted = false;
    }

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
        if (Disposed)
        {
            return;
        }

        Disposed = true;
        IsHandlingPauseManager = false;
        Completed = null;
        Paused = null;
        Resumed = null;
        Started = null;
        Stopped = null;
        Updated = null;
    }

    /// <summary>Advances the countdown by the duration of the frame.</summary>
    protected virtual void UpdateTime() => UpdateTime(DeltaTime);

    protected void UpdateTime(float deltaTime)
    {
        if (!IsStarted || IsPaused)
        {
            return;
        }

        TimeRemaining -= deltaTime;
        if (TimeRemaining <= 0)
        {
            OnTimerComplete();
        }
        else
        {
            Updated?.Invoke(this);
        }
    }

    protected virtual void OnTimerComplete()
    {
        IsStarted = false;
        IsCompleted = true;
        Completed?.Invoke(this);
    }
}
