using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lets code outside of scenes run in every frame, as a system of one of the frame's phases.</summary>
public static class FrameLoopHooks
{
    /// <summary>Adds a system at the end of the phase. Several systems may have the same `type` as their key.</summary>
    public static void AddSubsystem<Phase>(Type type, Action updateDelegate) =>
        ChangePhase<Phase>(type, systems => systems.Add(new LoopSystem(type, updateDelegate)));

    public static void InsertSubsystem<Phase>(Type type, int index, Action updateDelegate)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        ChangePhase<Phase>(type, systems => systems.Insert(index, new LoopSystem(type, updateDelegate)));
    }

    /// <summary>
    /// Removes the first system whose key is `type` and, if a delegate is given, which runs that delegate.
    /// </summary>
    public static void RemoveSubsystem<Phase>(Type type, Action? updateDelegate = null) =>
        ChangePhase<Phase>(
            type,
            systems =>
            {
                var index = systems.FindIndex(system =>
                    system.Key == type && (updateDelegate is null || system.Run == updateDelegate)
                );
                if (index >= 0)
                {
                    systems.RemoveAt(index);
                }
            }
        );

    /// <summary>The index of a phase in the loop, or -1.</summary>
    public static int GetSubsystemIndex<Phase>(LoopSystem system) => GetSubsystemIndex(system, typeof(Phase));

    /// <summary>The index of the first inner system whose key is `type`, or -1.</summary>
    public static int GetSubsystemIndex(LoopSystem system, Type type) =>
        system.Systems.FindIndex(inner => inner.Key == type);

    private static void ChangePhase<Phase>(Type type, Action<List<LoopSystem>> change)
    {
        ArgumentNullException.ThrowIfNull(type);
        var loop = FrameLoop.Current;
        var phase = GetSubsystemIndex<Phase>(loop);
        if (phase >= 0)
        {
            change(loop.Systems[phase].Systems);
            FrameLoop.Install(loop);
        }
    }
}
