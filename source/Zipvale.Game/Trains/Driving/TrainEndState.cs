using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// The train's race is over: it rolls out. <see cref="CancelState"/> has no effect, so only the race can take the train
/// out of this state.
/// </summary>
public class TrainEndState : BasicTrainState
{
    private const float FinishVelocity = 1;

    public override void OnBegin()
    {
        base.OnBegin();
        Sounds.StopAllLoopingTrainSFX();
        Effects?.SetToEndRaceState();
        StopBoostCooldown();
        Train.CurrentVelocity = FinishVelocity;
    }

    public override void UpdateState()
    {
        base.UpdateState();
        Train.CurrentVelocity = SpeedLaws.Finish(RacingStats, Train.CurrentVelocity, Time.DeltaTime);
    }

    public override bool TryTriggerEventComponent(TrackAttachedEventComponent component) => false;

    public override void CancelState(eTrainStateID next) { }
}
