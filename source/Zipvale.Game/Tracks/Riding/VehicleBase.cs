using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Anything that rides the tracks. Its position is a distance along one path. It continues on the next path by itself,
/// faces along the track, and triggers the events that it passes.
/// </summary>
public class VehicleBase : SubjectObserver
{
    public const float MOVEMENT_THRESHOLD = 0.00001f;
    public const float INCREMENT_RATIO = 0.1f;

    /// <summary>
    /// Marks a position that is not on a track. It is NaN, so it does not equal itself: see <see cref="IsInvalid"/>.
    /// </summary>
    public static readonly Vector3 INVALID_VECTOR3 = new(float.NaN);

    /// <summary>Ends a look-ahead that does not advance, because its paths have no length.</summary>
    private const int MaxPathsAhead = 100;

    internal TrackPath? _currentTrackPath;

    /// <summary>
    /// How far ahead the vehicle looks to find its heading. Paths consist of short straight pieces: with a distance
    /// longer than those, the vehicle turns smoothly.
    /// </summary>
    internal float _lookAtDistance = 0.001f;

    internal bool _triggerTrackAttachedEvents;

    internal bool _forceStopBackwards;

    private static readonly List<VehicleBase> s_active = [];

    [Stored]
    private List<string> _destinationPathIds = [];

    /// <summary>
    /// Null off the track. Events see the path that the vehicle has reached, so there is none at an open end.
    /// </summary>
    public TrackPath? CurrentTrackPath
    {
        get => _currentTrackPath.OrNull();
        set => _currentTrackPath = value;
    }

    /// <summary>
    /// Distance of the vehicle from the path end behind it. The value is below 0 or beyond the path's length if the
    /// last step went past an end.
    /// </summary>
    public float CurrentDistance { get; set; }

    /// <summary>Sum of all moves; those in reverse are subtracted.</summary>
    public float TraveledDistance { get; set; }

    /// <summary>Whether the vehicle faces the end anchor of its path.</summary>
    [field: Stored]
    public bool IsTowardEnd { get; protected internal set; }

    /// <summary>Whether the vehicle moves in reverse.</summary>
    public bool IsGoingBackwards { get; set; }

    /// <summary>Whether a reversing vehicle must stay on its path; reset when the next destination is taken.</summary>
    public bool IsForceStopBackwards => _forceStopBackwards;

    /// <summary>Whether the vehicle has come to the end of the track.</summary>
    public bool IsTrackCompleted { get; set; }

    /// <summary>Paths to take at the next joints, the nearest first.</summary>
    public List<string> DestinationPathIds => _destinationPathIds;

    /// <summary>For use by callers. The vehicle only resets this to 0 when its destinations are cleared.</summary>
    public int CurrentTrackIndex { get; set; }

    /// <summary>
    /// For use by callers. The vehicle only resets this to <see cref="VehicleTurnState.LEFT"/> when put on a path.
    /// </summary>
    public virtual VehicleTurnState VehicleTurnState { get; set; } = VehicleTurnState.LEFT;

    /// <summary>For use by callers that stop the vehicle. The vehicle itself never raises this.</summary>
    public Action? OnForceStop { get; set; }

    public static bool IsInvalid(Vector3 position) => float.IsNaN(position.X);

    /// <summary>Returns the vehicle nearest to a position, or null if none is closer than `distance`.</summary>
    public static VehicleBase? NearestTo(Vector3 position, float distance)
    {
        VehicleBase? nearest = null;
        foreach (var vehicle in s_active)
        {
            var away = Vector3.Distance(vehicle.Transform.Position, position);
            if (away < distance)
            {
                (nearest, distance) = (vehicle, away);
            }
        }

        return nearest;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        s_active.Add(this);
    }

    protected override void OnDeactivated()
    {
        s_active.Remove(this);
        base.OnDeactivated();
    }

    /// <summary>
    /// Puts the vehicle on a path, at the point nearest to a position. The search takes steps of a tenth of the path;
    /// <see cref="ZVLVehicleBase"/> takes finer ones.
    /// </summary>
    public virtual void InitPosition(TrackPath initialTrackPath, Vector3 startPosition)
    {
        _currentTrackPath = initialTrackPath;
        Transform.Position = startPosition;
        IsTrackCompleted = false;
        VehicleTurnState = VehicleTurnState.LEFT;
        UpdatePathDirectionNormal();
        SnapVehicleToPosition(startPosition, initialTrackPath, INCREMENT_RATIO);
        UpdateOrientation();
    }

    /// <summary>Derives the direction of travel along the path from the vehicle's heading.</summary>
    public virtual void UpdatePathDirectionNormal()
    {
        var (start, end) = (_currentTrackPath.OrNull()?.StartAnchor, _currentTrackPath.OrNull()?.EndAnchor);
        if (start == null || end == null)
        {
            IsTowardEnd = true;
            return;
        }

        var here = _currentTrackPath!.GetNearestPoint(Transform.Position, INCREMENT_RATIO);
        var direction = _currentTrackPath.Transform.DirectionToWorld(_currentTrackPath.GetLocalForward(here));
        var along = Vector3.Dot(Transform.Forward, direction);
        if (MathF.Abs(along) > 0.3f)
        {
            IsTowardEnd = along > 0;
            return;
        }

        var ahead = Transform.Position + Transform.Forward;
        IsTowardEnd = Vector3.Distance(ahead, start.Position) >= Vector3.Distance(ahead, end.Position);
    }

    /// <summary>
    /// Whether the vehicle would face a path's end if it entered the path from its current position.
    /// </summary>
    public bool UpdatePathDirection(TrackPath trackPath) =>
        LooksTowardEnd(trackPath, Transform.Position, IsGoingBackwards, _currentTrackPath, IsTowardEnd);

    /// <summary>Moves the vehicle to the nearest of the path's points that are `incrementRatio` apart.</summary>
    public virtual void SnapVehicleToPosition(Vector3 position, TrackPath path, float incrementRatio)
    {
        var ratio = path.GetNearestPoint(position, incrementRatio);
        Transform.Position = _currentTrackPath!.GetPointOnPath(ratio);
        CurrentDistance = (IsTowardEnd ? ratio : 1 - ratio) * path.Length;
    }

    /// <summary>
    /// Moves along the track, and on to the next path where one ends. Returns false if the vehicle did not move, or has
    /// left the track at an open end. One call changes path at most once: the rest of the distance is kept for the next
    /// call.
    /// </summary>
    public virtual bool MoveBy(float distance)
    {
        if (!(MathF.Abs(distance) > MOVEMENT_THRESHOLD) || !float.IsFinite(distance) || _currentTrackPath == null)
        {
            return false;
        }

        var (startPath, startRatio, wasTowardEnd) = (_currentTrackPath, RatioOnPath(), IsTowardEnd);
        var (length, reached) = (startPath.Length, CurrentDistance + distance);
        TraveledDistance += distance;
        // Whether the vehicle has moved in reverse, within the path or over the joint behind it.
        var isBehind = reached <= 0 || reached < length && distance < 0;
        if (reached >= length)
        {
            ChangePath(isBehind: false, reached - length);
        }
        else if (reached <= 0 && IsGoingBackwards && !_forceStopBackwards)
        {
            ChangePath(isBehind: true, reached);
        }
        else
        {
            CurrentDistance = reached;
        }

        var isPositive = wasTowardEnd != isBehind;
        if (_currentTrackPath == null)
        {
            // Beyond the path's end, so that an event at the very end of the track is passed too.
            var beyond = isPositive ? float.PositiveInfinity : float.NegativeInfinity;
            TriggerPassedEvents(startPath, startRatio, isPositive, startPath, beyond, isPositive);
            return false;
        }

        var ratio = RatioOnPath();
        Transform.Position = _currentTrackPath.GetPointOnPath(ratio);
        UpdateOrientation();
        TriggerPassedEvents(startPath, startRatio, isPositive, _currentTrackPath, ratio, IsTowardEnd != isBehind);
        return true;
    }

    /// <summary>
    /// Returns the point at a distance ahead on the track, or <see cref="INVALID_VECTOR3"/> beyond the track's end.
    /// </summary>
    public virtual Vector3 GetAheadPosition(float distance) =>
        IsGoingBackwards && !_forceStopBackwards
            ? GetPositionAlongTrack(distance)
            : GetPositionAlongTrack(MathF.Max(distance, -CurrentDistance));

    public void ClearDestinationPathIds()
    {
        _destinationPathIds.Clear();
        CurrentTrackIndex = 0;
    }

    /// <summary>
    /// Adds the paths to the end of the route. The current path must not be one of the next: the vehicle would turn
    /// round on it.
    /// </summary>
    public void SetDestinationPathIds(List<string> pathIds) => AddDestinationPathIds(pathIds);

    public void AddDestinationPathId(string pathId) => _destinationPathIds.Add(pathId);

    public void AddDestinationPathIds(List<string> pathIds) => _destinationPathIds.AddRange(pathIds);

    /// <summary>Switches to an alternate of the current path, which leads on to the same paths from then on.</summary>
    public void UseAlternatePath(string alternatePathName)
    {
        var alternate = _currentTrackPath.OrNull()?.GetAlternatePath(alternatePathName);
        if (alternate != null && alternate._id != _currentTrackPath!._id)
        {
            alternate._connectingPaths = _currentTrackPath._connectingPaths;
            _currentTrackPath = alternate;
        }
    }

    /// <summary>The next path at the joint ahead, or at the one behind.</summary>
    protected virtual TrackPath? GetNextTrackPath(bool isBehind = false)
    {
        var joint = JointOf(_currentTrackPath!, IsTowardEnd != isBehind);
        if (isBehind == IsGoingBackwards && _destinationPathIds.Count > 0)
        {
            _forceStopBackwards = false;
            var destination = FindDestination(0, joint);
            _destinationPathIds.RemoveAt(0);
            if (destination != null)
            {
                return destination;
            }
        }

        return TrackController.Instance.GetNextTrackPath(
            joint,
            _currentTrackPath,
            doCycle: true,
            checkForDeadEnd: true
        );
    }

    protected virtual List<TrackAttachedEvent>? GetAllTrackAttachedEventBetweenRatios(
        TrackPath startTrackPath,
        float ratioOnStartTrackPath,
        bool isMovingPositivelyOnStartPath,
        TrackPath endTrackPath,
        float ratioOnEndTrackPath,
        bool isMovingPositivelyOnEndPath
    ) =>
        TrackAttachedEventController.Instance.GetAllTrackAttachedEventBetweenRatios(
            startTrackPath,
            ratioOnStartTrackPath,
            isMovingPositivelyOnStartPath,
            endTrackPath,
            ratioOnEndTrackPath,
            isMovingPositivelyOnEndPath
        );

    protected virtual void TriggerAllTrackAttachedEvents(List<TrackAttachedEvent>? events)
    {
        for (var i = 0; i < events?.Count; i++)
        {
            if (events[i].IsEventActive)
            {
                events[i].Trigger(this, triggerComponents: true);
            }
        }
    }

    /// <summary>
    /// Returns the point at a distance along the track, ahead or (below 0) behind, even if it is on another path.
    /// </summary>
    protected Vector3 GetPositionAlongTrack(float distance)
    {
        var (path, isTowardEnd, along) = (_currentTrackPath, IsTowardEnd, CurrentDistance + distance);
        for (var i = 0; i < MaxPathsAhead && path != null; i++)
        {
            if (along >= 0 && along <= path.Length)
            {
                var ratio = along / path.Length;
                return path.GetPointOnPath(isTowardEnd ? ratio : 1 - ratio);
            }

            var isBehind = along < 0;
            var joint = JointOf(path, isTowardEnd != isBehind);
            var next = PreviewNextTrackPath(path, joint, isBehind, i);
            if (next != null)
            {
                along += isBehind ? next.Length : -path.Length;
                isTowardEnd = LooksTowardEnd(next, joint, isBehind, path, isTowardEnd);
            }

            path = next;
        }

        return INVALID_VECTOR3;
    }

    private TrackPath? PreviewNextTrackPath(TrackPath path, Vector3 joint, bool isBehind, int step)
    {
        var destination =
            isBehind == IsGoingBackwards && step < _destinationPathIds.Count ? FindDestination(step, joint) : null;
        return destination != null
            ? destination
            : TrackController.Instance.PreviewNextTrackPath(joint, path, doCycle: true, checkForDeadEnd: true);
    }

    /// <summary>Returns a path of the route, or null if it is gone or does not reach the joint.</summary>
    private TrackPath? FindDestination(int step, Vector3 joint)
    {
        var path = TrackController.Instance.GetTrackPath(_destinationPathIds[step]);
        return path != null && (IsAt(joint, path, isEnd: false) || IsAt(joint, path, isEnd: true)) ? path : null;

        static bool IsAt(Vector3 joint, TrackPath path, bool isEnd) =>
            Vector3.Distance(joint, JointOf(path, isEnd)) <= TrackConfig.GetTrackPieceSnapDistance();
    }

    private void TriggerPassedEvents(
        TrackPath startPath,
        float startRatio,
        bool isPositiveAtStart,
        TrackPath endPath,
        float endRatio,
        bool isPositiveAtEnd
    )
    {
        if (
            _triggerTrackAttachedEvents
            && GetAllTrackAttachedEventBetweenRatios(
                startPath,
                startRatio,
                isPositiveAtStart,
                endPath,
                endRatio,
                isPositiveAtEnd
            )
                is { Count: > 0 } passed
        )
        {
            // The list is reused by the next query, which an event makes if it moves a vehicle.
            using var events = TemporaryList<TrackAttachedEvent>.Of(passed);
            TriggerAllTrackAttachedEvents(events.Items);
        }
    }

    /// <summary>Continues on the next path; `rest` is the remaining distance, below 0 in reverse.</summary>
    private void ChangePath(bool isBehind, float rest)
    {
        var former = _currentTrackPath;
        var joint = JointOf(former!, IsTowardEnd != isBehind);
        _currentTrackPath = GetNextTrackPath(isBehind);
        IsTrackCompleted = _currentTrackPath == null;
        if (_currentTrackPath != null)
        {
            IsTowardEnd = LooksTowardEnd(_currentTrackPath, joint, isBehind, former, IsTowardEnd);
            CurrentDistance = isBehind ? rest + _currentTrackPath.Length : rest;
        }
    }

    /// <summary>Returns the vehicle's place on its path: 0 at the path's start, 1 at its end.</summary>
    private float RatioOnPath()
    {
        var ratio = Math.Clamp(CurrentDistance / _currentTrackPath!.Length, 0, 1);
        return IsTowardEnd ? ratio : 1 - ratio;
    }

    private void UpdateOrientation()
    {
        var path = _currentTrackPath;
        if (path == null || _lookAtDistance <= 0)
        {
            return;
        }

        var up = path.GetUp(RatioOnPath()).NormalizedOrZero();
        // A vehicle that was pushed back over its entry point waits there.
        var target = GetPositionAlongTrack(MathF.Max(-CurrentDistance, 0) + _lookAtDistance);
        Transform.LookAt(IsInvalid(target) ? JointOf(path, IsTowardEnd) : target, up);
    }

    /// <summary>
    /// Returns the point at one end of a path. The next path is chosen by this point, not by the vehicle's position,
    /// which may be nearer to the other end after a long step.
    /// </summary>
    private protected static Vector3 JointOf(TrackPath path, bool isEnd) => path.GetPointOnPath(isEnd ? 1 : 0);

    /// <summary>Returns whether a vehicle faces a path's end when it enters the path at a joint.</summary>
    private static bool LooksTowardEnd(
        TrackPath path,
        Vector3 joint,
        bool isBehind,
        TrackPath? former,
        bool wasTowardEnd
    )
    {
        var (start, end) = (path.GetPointOnPath(0), path.GetPointOnPath(1));
        if (Vector3.Distance(start, end) <= TrackConfig.GetTrackPieceSnapDistance())
        {
            // Both ends of a closed path are at the joint. The vehicle takes the one that lies straight ahead.
            if (former == null || former == path)
            {
                return wasTowardEnd;
            }

            var heading = HeadingAtJoint(former, wasTowardEnd, isBehind);
            return Vector3.Dot(heading, HeadingAtJoint(path, isTowardEnd: true, !isBehind))
                >= Vector3.Dot(heading, HeadingAtJoint(path, isTowardEnd: false, !isBehind));
        }

        var entersAtStart = Vector3.Distance(joint, start) <= Vector3.Distance(joint, end);
        return entersAtStart != isBehind;
    }

    /// <summary>Returns where a vehicle faces at the joint ahead of it, or at the one behind.</summary>
    private static Vector3 HeadingAtJoint(TrackPath path, bool isTowardEnd, bool isBehind)
    {
        var direction = path.Transform.DirectionToWorld(path.GetLocalForward(isTowardEnd != isBehind ? 1 : 0));
        return isTowardEnd ? direction : -direction;
    }
}
