using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// The vehicles of a racing train: the train itself, each wagon, and the receiver of its track events. Each knows its
/// lane, finds only that lane's events and passes them to the train.
/// </summary>
public class ZVLVehicleBase : VehicleBase
{
    /// <summary>Step size of the search for the nearest point on a path, as a share of its length.</summary>
    private const float FineIncrementRatio = 0.001f;

    /// <summary>How far ahead a vehicle looks to find out which way along the path it faces.</summary>
    private const float DirectionProbe = 1.5f;

    private TrainController? _trainController;
    private RaceLane? _raceLane;

    /// <summary>The train that this belongs to.</summary>
    public virtual TrainController? TrainController
    {
        get
        {
            if (_trainController == null)
            {
                _trainController = GameSceneServices.Instance.OrNull()?.RaceController.GetTrainController(this);
            }

            return _trainController.OrNull();
        }
        set => _trainController = value;
    }

    /// <summary>The vehicle's own lane, or its train's if none was set.</summary>
    public virtual RaceLane? RaceLane
    {
        get
        {
            if (_raceLane == null)
            {
                _raceLane = TrainController.OrNull()?.RaceLane;
            }

            return _raceLane.OrNull();
        }
        set => _raceLane = value;
    }

    /// <summary>
    /// Finds the path that passes nearest to a point, among a path and those that it leads to. Returns that path and
    /// its nearest point, or null if none is within `reach`.
    /// </summary>
    public static (TrackPath Path, Vector3 Place)? FindNearestPath(TrackPath around, Vector3 point, float reach)
    {
        (TrackPath, Vector3)? nearest = null;
        var shortest = reach;
        for (var i = 0; i <= around.ConnectingPaths.Count; i++)
        {
            // The path itself is checked last, so that a connecting path wins where both are equally near.
            var path =
                i < around.ConnectingPaths.Count
                    ? TrackController.Instance.GetTrackPath(around.ConnectingPaths[i]).OrNull()
                    : around;
            if (path == null)
            {
                continue;
            }

            var place = path.GetPointOnPath(path.GetNearestPoint(point, FineIncrementRatio));
            var distance = Vector3.Distance(place, point);
            if (distance < shortest || nearest is null && distance <= reach)
            {
                (nearest, shortest) = ((path, place), distance);
            }
        }

        return nearest;
    }

    /// <summary>Places the vehicle on the path at an anchor, facing as the anchor does.</summary>
    public virtual void InitPosition(TrackPath trackPath, Transform anchor)
    {
        DetachFromTrackPath();
        Transform.SetPositionAndRotation(anchor.Position, anchor.Rotation);
        InitPosition(trackPath, anchor.Position);
    }

    public virtual void DetachFromTrackPath()
    {
        CurrentTrackPath = null;
        CurrentDistance = 0;
    }

    /// <summary>
    /// Returns the point on the track that is this far behind the vehicle, or <see cref="VehicleBase.INVALID_VECTOR3"/>
    /// if the track does not reach that far.
    /// </summary>
    public virtual Vector3 GetBehindPosition(float distance) => GetPositionAlongTrack(-distance);

    public override void SnapVehicleToPosition(Vector3 position, TrackPath path, float incrementRatio) =>
        base.SnapVehicleToPosition(
            position,
            path,
            incrementRatio == INCREMENT_RATIO ? FineIncrementRatio : incrementRatio
        );

    public override void UpdatePathDirectionNormal()
    {
        if (CurrentTrackPath is not { } path)
        {
            return;
        }

        var here = path.GetNearestPoint(Transform.Position, FineIncrementRatio);
        var ahead = path.GetNearestPoint(Transform.Position + Transform.Forward * DirectionProbe, FineIncrementRatio);
        if (here != ahead)
        {
            IsTowardEnd = here < ahead;
        }
        else if (here < 0.05f)
        {
            // The anchors at the two ends of a path face outwards.
            IsTowardEnd = !LooksLike(path.StartAnchor);
        }
        else if (here > 0.95f)
        {
            IsTowardEnd = LooksLike(path.EndAnchor);
        }
        else
        {
            // On a long path, the two points are nearer to each other than the path's precision.
            var direction = path.Transform.DirectionToWorld(path.GetLocalForward(here));
            IsTowardEnd = Vector3.Dot(Transform.Forward, direction) >= 0;
        }
    }

    protected override List<TrackAttachedEvent>? GetAllTrackAttachedEventBetweenRatios(
        TrackPath startTrackPath,
        float ratioOnStartTrackPath,
        bool isMovingPositivelyOnStartPath,
        TrackPath endTrackPath,
        float ratioOnEndTrackPath,
        bool isMovingPositivelyOnEndPath
    ) =>
        RaceLane.OrNull() is { } lane
            ? TrackAttachedEventController.Instance.GetAllTrackAttachedEventBetweenRatios(
                lane.AllTrackEvents,
                startTrackPath,
                ratioOnStartTrackPath,
                isMovingPositivelyOnStartPath,
                endTrackPath,
                ratioOnEndTrackPath,
                isMovingPositivelyOnEndPath
            )
            : null;

    protected override void TriggerAllTrackAttachedEvents(List<TrackAttachedEvent>? events) =>
        TrainController.OrNull()?.TriggerTrackAttachedEvents(events);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _trainController = null;
        _raceLane = null;
    }

    private bool LooksLike(TrackAnchor? anchor) =>
        anchor != null && Vector3.Dot(Transform.Forward, anchor.Transform.Forward) > 0.3f;
}
