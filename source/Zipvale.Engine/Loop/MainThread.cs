using System.Collections.Concurrent;

namespace Zipvale.Engine;

/// <summary>Runs callbacks queued by other threads in the next frame.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> s_queued = new();

    public static void Post(Action action) => s_queued.Enqueue(action);

    /// <summary>
    /// Continues in the first frame after a task has ended, also by a failure; in a scripted run, in the next frame.
    /// </summary>
    public static void PostAfter<TTask>(TTask task, Action<TTask> action)
        where TTask : Task
    {
        if (Time.IsScripted)
        {
            Post(() =>
            {
                Task.WaitAny(task);
                action(task);
            });
        }
        else
        {
            task.ContinueWith(_ => Post(() => action(task)), TaskScheduler.Default);
        }
    }

    internal static void RunQueued()
    {
        // Only what was queued at the start: callbacks that queue more must not block the frame.
        for (var left = s_queued.Count; left > 0 && s_queued.TryDequeue(out var action); left--)
        {
            try
            {
                action();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    internal static void Clear() => s_queued.Clear();
}
