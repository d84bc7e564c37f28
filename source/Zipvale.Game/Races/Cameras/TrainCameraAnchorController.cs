/*
 * Hangs the camera targets of one vehicle on anchors of that vehicle, and can undo it. The anchors
 * and the look-at target come in through the properties. AttachTargetsOnTrain then asks the
 * scene's cameras controller for the matching targets and moves them, noting where each one hung
 * before. ReturnTargetsToInitialParents works from those notes.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Attaches the targets of this train's cameras to the train, and detaches them when the race is left.
/// </summary>
public class TrainCameraAnchorController : Component
{
    internal VehicleBase _vehicleBase = null!;

    /// <summary>
    /// A null value marks a target that had no parent; such a target is not moved back.
    /// </summary>
    private readonly Dictionary<Transform, Transform?> _initialParents = [];

    [field: NotStored]
    public Transform? FollowTargetAnchor { get; set; }

    [field: NotStored]
    public Transform? FrontTargetAnchor { get; set; }

    [field: NotStored]
    public Transform? BackTargetAnchor { get; set; }

    [field: NotStored]
    public VehicleCameraTarget? VehicleCameraTarget
    {
        get;
        set
        {
            field = value;
            // The target needs the vehicle to work out its own position. A null value has nothing
            // to set up.
            value.OrNull()?.VehicleBase = _vehicleBase;
        }
    }

    public void AttachTargetsOnTrain()
    {
        if (GameSceneServices.Instance.OrNull()?.GameCamerasController.OrNull() is { } cameras)
        {
            Attach(cameras.GetTrainFollowTarget(_vehicleBase), FollowTargetAnchor);
            Attach(cameras.GetTrainLookAtTarget(_vehicleBase), VehicleCameraTarget.OrNull()?.Transform);
            Attach(cameras.GetTrainFrontAnchorTarget(_vehicleBase), FrontTargetAnchor);
            Attach(cameras.GetTrainBackAnchorTarget(_vehicleBase), BackTargetAnchor);
        }
    }

    public void ReturnTargetsToInitialParents()
    {
        foreach (var (target, parent) in _initialParents)
        {
            if (target != null && parent != null)
            {
                target.SetParent(parent);
            }
        }

        // Without this, TryAdd would keep the old parents at the next attachment.
        _initialParents.Clear();
    }

    private void Attach(Transform? target, Transform? anchor)
    {
        if (target != null && anchor != null)
        {
            // TryAdd keeps the first parent: at a restart the target is already attached to this train.
            _initialParents.TryAdd(target, target.Parent);
            target.AttachTo(anchor);
        }
    }
}
