/*
 * Swaps the acceleration panel for the event panel when a train arrives, and takes the event panel
 * and its hint away at the end. In between, Trigger narrows down who gets help: a human player
 * with no second player sees the pulsing hint, and may hear a voice.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Offers a trick: the jump button replaces the go button. With two players, the trains jump by themselves.
/// </summary>
public class JumpButtonTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        if (ControlsOf(vehicleBase) is not { } controls)
        {
            return;
        }

        controls.AccelerationButtonPanel.Hide(playSFX: false, triggerCallback: true);
        controls.ToggleEventPanel(true);
        if (TrainOf(vehicleBase) is not { IsHuman: true })
        {
            return;
        }

        // The button's handler is called directly, so no tap is needed, and the hints are left
        // out.
        if (ApplicationServices.Instance.GameStatusService.IsTwoPlayers)
        {
            controls.OnEventButtonFired();
            return;
        }

        controls.TapPulseHint?.PlayHint(loop: true, isPulsing: true);
        if (!FTUXUtilities.PerformedJump)
        {
            CustomVOController.PlayVoiceOverQueuedOnce("FTUX_JUMP_TRICK_HINT");
        }
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        if (ControlsOf(vehicleBase) is { } controls)
        {
            controls.ToggleEventPanel(false);
            controls.TapPulseHint?.Stop();
        }
    }

    /// <summary>
    /// Null if the train, its race UI or the controls are missing; both callers then do nothing.
    /// </summary>
    private static PlayerControls? ControlsOf(VehicleBase vehicle) =>
        TrainOf(vehicle)?.PlayerRaceUI?.PlayerControls.OrNull();
}
