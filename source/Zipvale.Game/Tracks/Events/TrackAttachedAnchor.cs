using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Anchors an object at a position on a path, facing along the track.</summary>
public class TrackAttachedAnchor : Component
{
    private const float NearestPointIncrement = 0.01f;

    internal TrackPath? _trackPath;

    /// <summary>0 at the path's start anchor, 1 at its end anchor, whatever way vehicles go.</summary>
    internal float _ratioOnPath;

    /// <summary>
    /// Whether the object faces against the path's direction, as events of a track's reversed layout do.
    /// </summary>
    internal bool _isReversed;

    public TrackPath? TrackPath
    {
        get => _trackPath.OrNull();
        set
        {
            _trackPath.OrNull()?.OnBezierUpdated -= OnBezierPathUpdated;
            _trackPath = value;
            Follow();
        }
    }

    public float RatioOnPath
    {
        get => _ratioOnPath;
        set => _ratioOnPath = value;
    }

    public bool IsReversed
    {
        get => _isReversed;
        set => _isReversed = value;
    }

    /// <summary>Position of the object when it was created or last placed on the path.</summary>
    public Vector3 PreviousPosition { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        PreviousPosition = Transform.Position;
        TrackAttachedEventController.Instance.RegisterTrackAttachedAnchor(this);
        Follow();
    }

    protected override void OnDestroyed()
    {
        if (!TrackAttachedEventController.IsInstanceNull)
        {
            TrackAttachedEventController.Instance.RemoveTrackAttachedAnchor(this);
        }

        _trackPath.OrNull()?.OnBezierUpdated -= OnBezierPathUpdated;
        base.OnDestroyed();
    }

    /// <summary>Moves the object back to its place on the path.</summary>
    public void SnapToCurrentRatio()
    {
        if (_trackPath != null)
        {
            StandAt(_trackPath.GetPointOnPath(_ratioOnPath));
        }
    }

    public void Resnap() => SnapToCurrentRatio();

    /// <summary>Attaches the object to the given place on a path, or detaches it if there is none.</summary>
    public void SnapAnchorToClosestTrackPath(TrackAttachedAnchorPosition? closestTrackAttachedAnchorPosition)
    {
        var path = closestTrackAttachedAnchorPosition?.TrackPath;
        if (path == null)
        {
            Unsnap();
            return;
        }

        var point = closestTrackAttachedAnchorPosition!.TrackPathPointPosition;
        TrackPath = path;
        _ratioOnPath = path.GetNearestPoint(point, NearestPointIncrement);
        StandAt(point);
    }

    public void Unsnap()
    {
        TrackPath = null;
        _ratioOnPath = 0;
        Transform.LocalRotation = Quaternion.Identity;
    }

    private void StandAt(Vector3 point)
    {
        var path = _trackPath!;
        Transform.Position = point;
        PreviousPosition = point;
        var forward = path.Transform.DirectionToWorld(path.GetLocalForward(_ratioOnPath)) * (_isReversed ? -1 : 1);
        if (forward != Vector3.Zero)
        {
            Transform.Rotation = Rotations.Look(forward, path.GetUp(_ratioOnPath));
        }
    }

    private void Follow()
    {
        if (_trackPath != null)
        {
            _trackPath.OnBezierUpdated -= OnBezierPathUpdated;
            _trackPath.OnBezierUpdated += OnBezierPathUpdated;
        }
    }

    private void OnBezierPathUpdated() => SnapToCurrentRatio();

    /// <summary>A candidate place, found while a track is edited. Kept for other games.</summary>
    public sealed record TrackAttachedAnchorPosition(
        TrackPath? TrackPath,
        Vector3 TrackPathPointPosition,
        Vector2 TrackPathPointGUIPosition,
        float DistanceFromMouse
    );
}
