/*
 * Carries a wagon's visual and places it on the track behind another vehicle. Assigning
 * TrainVisual initialises the visual, and Init can then start its wheels; without a visual the
 * wheel calls do nothing. SnapBehindParent uses the parent's position and path, so a row has to be
 * coupled from front to back.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A car that is coupled behind a train, or behind the wagon before it, and rides the track by itself.</summary>
public class Wagon : ZVLVehicleBase
{
    /// <summary>Maximum distance between the coupling and the wagon's path.</summary>
    private const float PathDistance = 10;

    internal Transform? _trainVisualAnchor;
    private TrainVisual? _trainVisual;

    public Transform? TrainVisualAnchor => _trainVisualAnchor.OrNull();

    public TrainVisual? TrainVisual
    {
        get => _trainVisual.OrNull();
        set
        {
            _trainVisual = value;
            // Null because the wagon has no train controller to offer; its visual then sets the
            // material of its own renderers only.
            TrainVisual?.Init(null);
        }
    }

    private TrainWheelAnimationController? Wheels => TrainVisual?.TrainAnimationController?.WheelController.OrNull();

    public virtual void Init()
    {
        Wheels?.StartWheelAnimation();
        UpdateWheelAnimationSpeed(0);
    }

    public virtual void Reset() => TrainVisual?.Reset();

    public virtual void CleanUp() { }

    /// <summary>
    /// The speed is not remembered: the wheels turn again when UpdateWheelAnimationSpeed next
    /// receives one.
    /// </summary>
    public virtual void Pause() => UpdateWheelAnimationSpeed(0);

    public virtual void Resume() { }

    public void UpdateWheelAnimationSpeed(float newSpeed) => Wheels?.UpdateSpeedMultiplier(newSpeed);

    /// <summary>Couples the wagon: places its front at the back of its parent, on the nearest path.</summary>
    public virtual void SnapBehindParent(TrainVisual parentTrainVisual, VehicleBase parentVehicle)
    {
        var coupling = PositionOf(parentTrainVisual, TrainVisual.eTrainVisualAnchors.BACK, parentVehicle.Transform);
        // A provisional pose with the final rotation, needed because the front anchor's world
        // position is measured next.
        Transform.SetPositionAndRotation(coupling, parentVehicle.Transform.Rotation);
        var front = TrainVisual is { } visual
            ? PositionOf(visual, TrainVisual.eTrainVisualAnchors.FRONT, Transform)
            : coupling;
        // Moves the origin back by the front anchor's offset. With the coupling at 100 along the
        // track and the front 3 ahead of the origin, the target is 100 - 3 = 97.
        var target = coupling - (front - Transform.Position);
        if (parentVehicle.CurrentTrackPath is not { } parentPath)
        {
            // With no path to search from, the wagon keeps the provisional pose, its origin on the
            // coupling.
            return;
        }

        if (FindNearestPath(parentPath, target, PathDistance) is not var (path, place))
        {
            Log.Error(
                "The wagon could not find a correct position on the track, probably there is probably an error in the fonction IsPointOnPath",
                this
            );
            return;
        }

        Transform.Rotation = parentVehicle.Transform.Rotation;
        InitPosition(path, place);
    }

    private static Vector3 PositionOf(TrainVisual visual, TrainVisual.eTrainVisualAnchors anchor, Transform fallback) =>
        visual.TrainVisualAnchorsDictionary[anchor].OrNull()?.Position ?? fallback.Position;
}
