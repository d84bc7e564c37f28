using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A part of a track event that acts on the train that passes, or on its race.</summary>
public abstract class RaceTrackAttachedEventComponent : TrackAttachedEventComponent
{
    protected static GameSceneServices? Race => GameSceneServices.Instance.OrNull();

    /// <summary>Returns the train to which a vehicle belongs, or null.</summary>
    protected static TrainController? TrainOf(VehicleBase vehicle) =>
        Race?.RaceController.GetTrainController(vehicle).OrNull();
}
