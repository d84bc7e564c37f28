/*
 * Handles the train's looping sounds at both ends of a jump. Trigger stops the loops other than
 * the wind, and the event's end passes the normal speed loop and the wind loop to the train's
 * sound controller for an update with the pitch constants. Vehicles without a train or sound
 * controller are ignored.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Silences the train's looping sounds while it is in the air, except the wind.</summary>
public class TrainAirBorneAttachedEventComponent : RaceTrackAttachedEventComponent
{
    private const float PITCH_BASE = 0.9f;
    private const float PITCH_MIN = 1;
    private const float PITCH_MAX = 1.5f;
    private const float PITCH_DIVIDER = 10;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        SoundsOf(vehicleBase)?.StopAllLoopingTrainSFX_Except(GameConstants.TRAIN_NORMAL_WIND_LOOPING_SFX);
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        if (SoundsOf(vehicleBase) is { } sounds)
        {
            Update(sounds, GameConstants.TRAIN_NORMAL_SPEED_LOOPING_SFX);
            Update(sounds, GameConstants.TRAIN_NORMAL_WIND_LOOPING_SFX);
        }
    }

    /// <summary>
    /// Looks the loop up by name at each call, and gives both loops the same pitch settings.
    /// </summary>
    private static void Update(TrainMovementSFXController sounds, string name) =>
        sounds.UpdateLoopingTrainSFX(sounds.GetLoopingSFX(name), PITCH_BASE, PITCH_MIN, PITCH_MAX, PITCH_DIVIDER);

    private static TrainMovementSFXController? SoundsOf(VehicleBase vehicle) =>
        TrainOf(vehicle)?.TrainMovementContext.TrainMovementSFXController.OrNull();
}
