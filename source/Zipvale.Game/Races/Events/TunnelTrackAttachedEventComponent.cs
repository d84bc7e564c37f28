/*
 * Starts a height transition on the passing train's height controller, limited by
 * _maxTrainHeightInTunnel, and resets it at the event's end with the same duration and easing.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Makes the camera follow a lower point of the train while it is under a low roof.</summary>
public class TunnelTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    internal float _maxTrainHeightInTunnel = 15;
    internal float _duration = 0.25f;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        HeightOf(vehicleBase)?.StartHeightTransition(_duration, Ease.OutQuad, _maxTrainHeightInTunnel);
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        HeightOf(vehicleBase)?.ResetHeightTransition(_duration, Ease.OutQuad);
    }

    /// <summary>
    /// Null for a vehicle that is no train, or a train without a visual or height controller; both
    /// callers then skip the transition.
    /// </summary>
    private static TrainHeightController? HeightOf(VehicleBase vehicle) =>
        TrainOf(vehicle)?.TrainVisual?.TrainHeightController.OrNull();
}
