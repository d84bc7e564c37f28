using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// A second vehicle that rides with the train and finds its track events, so that the movements of the train's body
/// cannot make it miss one.
/// </summary>
public class TrainEventReceiver : ZVLVehicleBase
{
    public override RaceLane? RaceLane
    {
        get => TrainController.OrNull()?.RaceLane;
        set => base.RaceLane = value;
    }
}
