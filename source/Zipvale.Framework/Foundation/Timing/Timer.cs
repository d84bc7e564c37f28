using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A countdown that its owner steps once a frame with <see cref="Update"/>.</summary>
[Serializable]
public class Timer(float time, bool useUnscaledTime = false)
{
    public Action? OnDone;

    /// <summary>Called right after <see cref="OnDone"/>, with the timer as its argument.</summary>
    public Action<Timer>? OnTimerDone;

    /// <summary>Called after each step that does not end the countdown.</summary>
    public Action? OnUpdate;

    public bool UseUnscaledTime = useUnscaledTime;

    public float TimeLeft { get; set; } = time;

    /// <summary>The length of the whole countdown.</summary>
    public float StartTime { get; set; } = time;

    /// <summary>Seconds by which the last step went beyond the end.</summary>
    public float DoneTimeOver { get; set; }

    public bool IsStarted { get; set; }

    /// <summary>Whether the owner has paused the timer; the global pause does not change this.</summary>
    public bool IsPaused { get; set; }

    public bool IsDone { get; set; }

    /// <summary>Whether the timer also pauses with the game.</summary>
    public bool IsHandlingPauseManager { get; set; }

    public float TimeSpent => StartTime - TimeLeft;

    /// <summary>From 0 at the start to 1 at the end.</summary>
    public float Ratio => StartTime == 0 ? 1 : Math.Clamp(1 - TimeLeft / StartTime, 0, 1);

    public virtual float DeltaTime => UseUnscaledTime ? Time.UnscaledDeltaTime : Time.DeltaTime;

    /// <summary>Begins a countdown from <see cref="StartTime"/>.</summary>
    public void Start()
    {
        Reset();
        IsStarted = true;
    }

    public void Start(float time)
    {
        StartTime = time;
        Start();
    }

    public void Restart() => Start();

    /// <summary>Ends and resets the countdown, but keeps a pause.</summary>
    public void Stop()
    {
        TimeLeft = StartTime;
        IsStarted = false;
        IsDone = false;
    }

    public void Pause() => IsPaused = true;

    /// <summary>Resumes the countdown, or starts a new one if none was running.</summary>
    public void Resume()
    {
        IsPaused = false;
        if (!IsStarted)
        {
            Start();
        }
    }

    public void Reset()
    {
        Stop();
        IsPaused = false;
        DoneTimeOver = 0;
    }

    public void Update()
    {
        if (!IsStarted || IsPaused || IsHandlingPauseManager && PauseManager.Instance.IsPaused)
        {
            return;
        }

        TimeLeft -= DeltaTime;
        if (!(TimeLeft <= 0))
        {
            OnUpdate?.Invoke();
            return;
        }

        DoneTimeOver = Math.Abs(TimeLeft);
        TimeLeft = 0;
        IsStarted = false;
        IsDone = true;
        OnDone?.Invoke();
        OnTimerDone?.Invoke(this);
    }
}
