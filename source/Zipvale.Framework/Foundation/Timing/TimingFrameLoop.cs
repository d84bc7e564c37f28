using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Steps the self-ticking timers before everything else of the update phase.</summary>
public static class TimingFrameLoop
{
    private static Action? s_updated;

    static TimingFrameLoop()
    {
        if (FrameLoopHooks.GetSubsystemIndex<UpdatePhase>(FrameLoop.Current) < 0)
        {
            Log.Error(
                $"[TimingFrameLoop] Could not find type '{nameof(UpdatePhase)}' in DefaultFrameLoop. AutoTimer will not work."
            );
            return;
        }

        FrameLoopHooks.InsertSubsystem<UpdatePhase>(typeof(TimingFrameLoop), 0, static () => s_updated?.Invoke());
    }

    /// <summary>Holds each subscription once, however often it is added.</summary>
    public static event Action? Updated
    {
        add => s_updated = s_updated - value + value;
        remove => s_updated -= value;
    }
}
