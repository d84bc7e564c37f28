namespace Zipvale.Game;

/// <summary>The other train has won: this one rolls on by itself until it has finished its lap.</summary>
public class TrainEndAutopilotState : BasicTrainState
{
    private const float RollingVelocity = 1;

    public override void OnBegin()
    {
        base.OnBegin();
        Effects?.CancelBoostAnimation();
        StopBoostCooldown();
        Hud?.PlayerControls.AccelerationButtonPanel.Hide(playSFX: false, triggerCallback: true);
        Train.CurrentVelocity = RollingVelocity;
    }

    public override bool TryTriggerEventComponent(TrackAttachedEventComponent component) =>
        component is LapTrackAttachedEventComponent && base.TryTriggerEventComponent(component);
}
