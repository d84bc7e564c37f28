namespace Zipvale.Engine;

/// <summary>A routine that yields this continues after a period of scaled time.</summary>
public sealed class WaitForSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>As <see cref="WaitForSeconds"/>, by the clock that the time scale does not touch.</summary>
public sealed class WaitForUnscaledSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>A routine that yields this continues after the frame is drawn.</summary>
public sealed class WaitForEndOfFrame
{
    public static readonly WaitForEndOfFrame Instance = new();

    private WaitForEndOfFrame() { }
}

/// <summary>Base of custom waits: checked once a frame.</summary>
public interface IWait
{
    bool KeepWaiting { get; }
}

/// <summary>A routine that yields this continues after a task has ended, also by a failure.</summary>
public sealed class WaitForTask : AsyncOperation
{
    public WaitForTask(Task task) => MainThread.PostAfter(task, _ => Complete());
}
