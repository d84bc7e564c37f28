namespace Zipvale.Framework;

/// <summary>A countdown that raises an event when it ends.</summary>
public interface ITimer
{
    event Action<ITimer>? Completed;

    float Duration { set; }
    bool IsStarted { get; }
    float TimeElapsed { get; }
    float TimeRemaining { get; }

    void Pause();
    void Reset();
    void Resume();
    void Start();
    void Stop();
}
