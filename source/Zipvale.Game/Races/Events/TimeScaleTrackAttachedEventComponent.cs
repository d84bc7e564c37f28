using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Slow motion: the faster the train, the slower the time.</summary>
public class TimeScaleTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    internal float _minimumTimeScale = 0.3f;
    internal float _maximumTimeScale = 0.1f;

    /// <summary>The train's velocities at which the minimum and the maximum time scale apply.</summary>
    internal float _minimumVelocity = 3;
    internal float _maximumVelocity = 7.5f;
    internal float _easeDuration;
    internal float _endEaseDuration;

    /// <summary>The vehicle that started the slow motion. The rival on the other lane must not end it.</summary>
    private VehicleBase? _slowed;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        if (Race is not { } race || TrainOf(vehicleBase) is not { } train)
        {
            return;
        }

        _slowed = vehicleBase;
        var ratio = Interpolation.InverseLerp(_minimumVelocity, _maximumVelocity, train.CurrentVelocity);
        race.TimeScaleService.SetTimeScale(
            Interpolation.Lerp(_minimumTimeScale, _maximumTimeScale, ratio),
            _easeDuration
        );
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        if (_slowed == vehicleBase)
        {
            _slowed = null;
            Race?.TimeScaleService.ResetTimeScale(_endEaseDuration);
        }
    }
}
