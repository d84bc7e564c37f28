using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Darkens or tints the view of the passing train's player.</summary>
public class VignetteTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    internal Color _color = new(0.1f, 0.1f, 0.1f, 0.5f);
    internal float _easeDuration = 0.33f;
    internal float _endEaseDuration = 0.33f;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        Race?.GameCamerasController.ChangeVignetteColor(vehicleBase, _color, _easeDuration);
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        Race?.GameCamerasController.ChangeVignetteColor(vehicleBase, new Color(0, 0, 0, 0), _endEaseDuration);
    }
}
