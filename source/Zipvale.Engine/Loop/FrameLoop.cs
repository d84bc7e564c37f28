namespace Zipvale.Engine;

/// <summary>One node of the frame loop: a key, an action, and systems that run after it in order.</summary>
public sealed class LoopSystem(Type key, Action? run = null)
{
    public Type Key { get; } = key;

    public Action? Run { get; } = run;

    public List<LoopSystem> Systems { get; init; } = [];
}

/// <summary>
/// The phases of a frame, as a tree that code reads, changes and installs as a whole. A change applies from the
/// next frame.
/// </summary>
public static class FrameLoop
{
    private static LoopSystem s_running = new(typeof(FrameLoop));
    private static LoopSystem s_next = s_running;

    /// <summary>Called with the key of each top-level phase before it runs, for measuring.</summary>
    internal static Action<Type>? Entering { get; set; }

    /// <summary>A copy of the tree that the next frame will run.</summary>
    public static LoopSystem Current => Copy(s_next);

    public static void Install(LoopSystem loop) => s_next = Copy(loop);

    internal static void RunFrame()
    {
        s_running = s_next;
        foreach (var phase in s_running.Systems)
        {
            Entering?.Invoke(phase.Key);
            Run(phase);
        }
    }

    private static void Run(LoopSystem system)
    {
        if (system.Run is { } run)
        {
            try
            {
                run();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }

        foreach (var inner in system.Systems)
        {
            Run(inner);
        }
    }

    private static LoopSystem Copy(LoopSystem system) =>
        new(system.Key, system.Run) { Systems = system.Systems.ConvertAll(Copy) };
}
