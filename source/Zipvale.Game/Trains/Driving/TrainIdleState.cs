namespace Zipvale.Game;

/// <summary>The train takes no part: it is silent, and no track event acts on it.</summary>
public class TrainIdleState : BasicTrainState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Sounds.StopAllLoopingTrainSFX();
    }

    public override bool TryTriggerEventComponent(TrackAttachedEventComponent component)
    {
        Sounds.StopAllLoopingTrainSFX();
        return false;
    }
}
