/*
 * Plays one camera state for the passing vehicle at the event's start and another at its end. Both
 * go through Show, which decides whether the switch takes place.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Switches the view of a passing train to another camera, and switches it again at the event's end.</summary>
public class CameraTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    internal string _animatorStateName = "";
    internal string _endAnimatorStateName = "";
    internal bool _isForSinglePlayerOnly;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        Show(vehicleBase, _animatorStateName);
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        Show(vehicleBase, _endAnimatorStateName);
    }

    /// <summary>
    /// An empty name leaves the camera as it is, so an event may switch at one end only. Events
    /// marked for a single player do nothing in other modes.
    /// </summary>
    private void Show(VehicleBase vehicle, string state)
    {
        if (
            state.Length > 0
            && !(_isForSinglePlayerOnly && !ApplicationServices.Instance.GameStatusService.IsSinglePlayer)
        )
        {
            Race?.GameCamerasController.PlayAnimatorState(vehicle, Animator.HashOf(state));
        }
    }
}
