using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Knows the trains of a race and hears of their laps.</summary>
public class RaceController : Component
{
    internal TrainController? _trainControllerLeft;
    internal TrainController? _trainControllerRight;

    /// <summary>Told each time a train crosses the line.</summary>
    public event Action<TrainController>? LapCompleted;

    public TrainController? TrainControllerLeft => _trainControllerLeft.OrNull();
    public TrainController? TrainControllerRight => _trainControllerRight.OrNull();

    /// <summary>Null until a train has won.</summary>
    public TrainController? Winner { get; internal set; }

    /// <summary>Between the first countdown and the finish, paused or not.</summary>
    public bool IsRacing => Winner == null;

    /// <summary>The trains have raced here before.</summary>
    public bool IsRaceRestarted { get; set; }

    /// <summary>The train that a vehicle carries; null for one of neither train.</summary>
    public TrainController? GetTrainController(VehicleBase? vehicle) =>
        vehicle == null ? null
        : TrainControllerLeft?.Vehicle == vehicle ? TrainControllerLeft
        : TrainControllerRight?.Vehicle == vehicle ? TrainControllerRight
        : null;

    public void OnLapCompleted(VehicleBase vehicle)
    {
        if (GetTrainController(vehicle).OrNull() is { } train)
        {
            LapCompleted?.Invoke(train);
        }
    }
}
