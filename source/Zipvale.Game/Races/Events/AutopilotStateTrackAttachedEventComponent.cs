using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// A stretch, such as a jump or a drop, on which the train drives itself within speed limits. A landing boost may
/// follow.
/// </summary>
public class AutopilotStateTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    /// <summary>The lower limit in speed units, as <see cref="TrainController"/> defines them.</summary>
    internal float _minVelocity;

    /// <summary>The upper limit; 0 means none.</summary>
    internal float _maxVelocity;

    /// <summary>Time constant of the approach to these limits, in seconds.</summary>
    internal float _duration = 0.15f;
    internal GameEnums.eAutoPilotTypes _autoPilotType;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        if (TrainOf(vehicleBase) is { } train)
        {
            Bound(train.EngineRacingStats, _minVelocity, _maxVelocity, _duration, _autoPilotType);
            train.SetState(eTrainStateID.AUTOPILOT);
        }
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        if (TrainOf(vehicleBase) is not { } train)
        {
            return;
        }

        var stats = train.EngineRacingStats;
        Bound(stats, 0, stats.TapMaxVelocity, 0, GameEnums.eAutoPilotTypes.NONE);

        // A train that has finished its race gets no landing boost: it would drive off again.
        if (train.TrainMovementContext.CurrentTrainState?.StateId == eTrainStateID.AUTOPILOT)
        {
            train.SetState(eTrainStateID.INITIAL_BOOST);
        }
    }

    private static void Bound(
        EngineRacingStats stats,
        float min,
        float max,
        float duration,
        GameEnums.eAutoPilotTypes type
    )
    {
        stats.AutopilotStateMinVelocity = min;
        stats.AutopilotStateMaxVelocity = max;
        stats.AutopilotStateDuration = duration;
        stats.AutoPilotType = type;
    }
}
