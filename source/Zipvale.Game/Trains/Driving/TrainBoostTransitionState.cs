/*
 * Delays a boost by one timer, which OnBegin starts, UpdateState advances and whose end moves the
 * train to BOOST. For a human's train the view widens on entry and narrows again on every exit.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>An optional state before a boost, in which the view widens for a second. Kept for other games.</summary>
public class TrainBoostTransitionState : BasicTrainState
{
    private readonly Timer _transitionTimer = PausingTimer(EngineRacingStats.BOOST_TRANSITION_DURATION);

    public override void InitializeState() => _transitionTimer.OnDone = () => CancelState(eTrainStateID.BOOST);

    public override void OnBegin()
    {
        base.OnBegin();
        if (Train.IsHuman)
        {
            View?.StartFovTransition(EngineRacingStats.BOOST_TRANSITION_DURATION, Ease.OutCubic, 164, 165);
        }

        _transitionTimer.Start();
    }

    public override void UpdateState()
    {
        base.UpdateState();
        _transitionTimer.Update();
    }

    public override void OnEnd()
    {
        base.OnEnd();
        if (Train.IsHuman)
        {
            View?.StartFovTransition(0.5f, Ease.InOutCubic, 119, 120);
        }
    }

    protected override void OnDestroyed()
    {
        // Without the callback, the timer can no longer ask a destroyed state to change the
        // train's state.
        base.OnDestroyed();
        _transitionTimer.Stop();
        _transitionTimer.OnDone = null;
    }
}
