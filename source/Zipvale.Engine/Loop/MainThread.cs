using System.Collections.Concurrent;

namespace Zipvale.Engine;

/// <summary>Queues callbacks from any thread, and runs them on the main thread in the next frame.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> s_queued = new();

    public static void Post(Action action) => s_queued.Enqueue(action);

    /// <summary>
    /// Calls `action` in the first frame after a task has ended, even if the task failed. In a scripted run, the next
    /// frame waits for the task and then calls `action`.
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
        // Callbacks that are queued by these callbacks run in the next frame, so that they cannot block this one.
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
