using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Something soft on the rails that bursts into particles, and is whole again at the event's end.</summary>
public class BreakableObstacleTrackAttachedComponent : ParticleTrackAttachedEventComponent
{
    internal SceneObject? _mound;

    public override void Reset()
    {
        base.Reset();
        _mound.OrNull()?.SetActive(true);
    }

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        _mound.OrNull()?.SetActive(false);
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        _mound.OrNull()?.SetActive(true);
    }
}
