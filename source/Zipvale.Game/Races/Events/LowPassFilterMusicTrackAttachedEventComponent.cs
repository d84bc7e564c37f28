namespace Zipvale.Game;

/// <summary>Muffles the music from when a child's train passes the event's start until one passes its end.</summary>
public class LowPassFilterMusicTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    private static AudioService Audio => ApplicationServices.Instance.AudioService;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        if (TrainOf(vehicleBase) is { IsHuman: true })
        {
            Audio.SetLowPassFilterFrequency(GameConstants.JUMP_LOW_PASS_FILTER_FREQUENCY);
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
            Reset();
        }
    }

    /// <summary>Removes the filter. Otherwise a restart in a tunnel would leave the music muffled.</summary>
    public override void Reset() => Audio.SetLowPassFilterFrequency(GameConstants.DEFAULT_LOW_PASS_FILTER_FREQUENCY);
}
