namespace Zipvale.Engine;

/// <summary>A routine that yields this goes on once a stretch of scaled time has passed.</summary>
public sealed class WaitForSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>As <see cref="WaitForSeconds"/>, by the clock that the time scale does not touch.</summary>
public sealed class WaitForUnscaledSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>A routine that yields this goes on after everything of the frame is drawn.</summary>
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

/// <summary>A routine that yields this goes on once a task has ended, however it did.</summary>
public sealed class WaitForTask : AsyncOperation
{
    public WaitForTask(Task task) => MainThread.PostAfter(task, _ => Complete());
}
