namespace Zipvale.Engine;

/// <summary>A routine that yields this continues after a period of scaled time.</summary>
public sealed class WaitForSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>Like <see cref="WaitForSeconds"/>, but in unscaled time.</summary>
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

/// <summary>A routine that yields this continues after a task has ended, even if the task failed.</summary>
public sealed class WaitForTask : AsyncOperation
{
    public WaitForTask(Task task) => MainThread.PostAfter(task, _ => Complete());
}
