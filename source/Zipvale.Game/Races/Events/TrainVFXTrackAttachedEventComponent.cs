/*
 * Starts an effect on Trigger and cancels it at the event's end. Both calls name it by _trainVFX,
 * so that value must stay the same between them.
 */
namespace Zipvale.Game;

/// <summary>Plays one of the passing train's own effects.</summary>
public class TrainVFXTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    internal TrainVFXController.eTrainVFX _trainVFX;
    internal float _optionalVFXDuration = -1;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        // Does nothing if the vehicle is not a train, or the train has no visual or no effects
        // controller.
        TrainOf(vehicleBase)?.TrainVisual?.TrainVFXController?.PlayTrainVFX(_trainVFX, _optionalVFXDuration);
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        TrainOf(vehicleBase)?.TrainVisual?.TrainVFXController?.CancelTrainVFX(_trainVFX);
    }
}
