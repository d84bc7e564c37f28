using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Muffles the music for the child whose train passes.</summary>
public class LowPassFilterMusicTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    private const float Resonance = 1;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        if (TrainOf(vehicleBase) is { IsHuman: true })
        {
            AudioManager.Instance.EnableMusicLowPassFilter(GameConstants.JUMP_LOW_PASS_FILTER_FREQUENCY, Resonance);
        }
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        if (TrainOf(vehicleBase) is { IsHuman: true })
        {
            AudioManager.Instance.DisableMusicLowPassFilter();
        }
    }
}
