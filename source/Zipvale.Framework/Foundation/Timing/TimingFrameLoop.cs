using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Updates each <see cref="AutoTimer"/> at the start of the update phase.</summary>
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

        FrameLoopHooks.InsertSubsystem<UpdatePhase>(
            typeof(TimingFrameLoop),
            0,
            static () => Listeners.Notify(s_updated)
        );
    }

    /// <summary>
    /// Raised at the start of the update phase. A handler that is added several times is called only once.
    /// </summary>
    public static event Action? Updated
    {
        add => s_updated = s_updated - value + value;
        remove => s_updated -= value;
    }
}
