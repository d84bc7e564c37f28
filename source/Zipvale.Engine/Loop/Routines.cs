using System.Collections;

namespace Zipvale.Engine;

/// <summary>Runs all routines, in the order in which they were started.</summary>
public static class Routines
{
    private static readonly List<Routine> s_running = [];

    /// <summary>
    /// Raised with the owner of a routine that has ended by an exception: code that waits for its result must give up.
    /// </summary>
    public static event Action<Component?>? Failed;

    /// <summary>Starts a routine that belongs to no component and so is not stopped with one.</summary>
    public static Routine Start(IEnumerator steps) => Start(null, steps, null);

    /// <summary>Whether any routine of the component has not ended yet.</summary>
    public static bool AreRunning(Component owner) =>
        s_running.Exists(routine => !routine.IsDone && ReferenceEquals(routine.Owner, owner));

    internal static Routine Start(Component? owner, IEnumerator steps, string? name)
    {
        var routine = new Routine(owner, steps, name);
        if (owner is not null && !owner.SceneObject.IsActive)
        {
            Log.Error($"A routine cannot start on {owner}: it is not active.", owner);
            routine.Stop();
            return routine;
        }

        // The routine is listed before its first step, so that a routine started from inside it runs after it.
        s_running.Add(routine);
        routine.Step();
        return routine;
    }

    internal static void StopAll(Component owner, string? name = null)
    {
        foreach (var routine in s_running)
        {
            if (ReferenceEquals(routine.Owner, owner) && (name is null || routine.Name == name))
            {
                routine.Stop();
            }
        }
    }

    /// <summary>Ends the routines whose object was switched off.</summary>
    internal static void StopInactive()
    {
        foreach (var routine in s_running)
        {
            if (routine.Owner is { IsDestroyed: false, SceneObject.IsActive: false })
            {
                routine.Stop();
            }
        }
    }

    internal static void ReportFailure(Component? owner) => Listeners.Notify(Failed, owner);

    internal static void RunFrame() => Run(isEndOfFrame: false);

    internal static void RunEndOfFrame() => Run(isEndOfFrame: true);

    internal static void Clear() => s_running.Clear();

    private static void Run(bool isEndOfFrame)
    {
        var count = s_running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = s_running[i];
            if (routine.WaitsForEndOfFrame != isEndOfFrame || routine.IsDone)
            {
                continue;
            }

            // A routine may have been started by its owner's last hook.
            if (routine.Owner is { IsDestroyed: true })
            {
                routine.Stop();
                continue;
            }

            routine.Advance();
        }

        if (isEndOfFrame)
        {
            s_running.RemoveAll(static routine => routine.IsDone);
        }
    }
}
