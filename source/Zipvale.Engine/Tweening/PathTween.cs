using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Moves a transform along a smooth curve through points, optionally facing ahead. With a linear ease, its speed is
/// constant.
/// </summary>
public sealed class PathTween : Tween
{
    private readonly Transform _transform;
    private readonly Vector3[] _waypoints;
    private readonly int _resolution;
    private Spline? _path;
    private float _lookAhead = -1;
    private Vector3 _front = Vector3.UnitZ;

    public PathTween(Transform transform, Vector3[] waypoints, float seconds, int resolution = 10)
        : base(transform)
    {
        (_transform, _waypoints, _resolution, Duration) = (transform, waypoints, resolution, seconds);
    }

    /// <summary>
    /// Turns the transform towards a point that lies a `share` of the path's length ahead. `front` is the local axis
    /// that faces this point.
    /// </summary>
    public PathTween SetLookAhead(float share, Vector3? front = null)
    {
        (_lookAhead, _front) = (share, front ?? Vector3.UnitZ);
        return this;
    }

    /// <summary>The point at a share of the path's length. There is no path before the tween has begun.</summary>
    public Vector3 PointAt(float share) => _path!.AtDistance(share * _path.Length);

    /// <summary>Builds the curve from the transform's current position through all the points.</summary>
    protected override void Begin() =>
        _path = new Spline([_transform.Position, .. _waypoints], isLooped: false, _resolution);

    protected override void Apply(float time, int loop)
    {
        var share = Eased(time);
        var place = PointAt(share);
        _transform.Position = LoopKind == LoopKind.Further ? place + (PointAt(1) - PointAt(0)) * loop : place;
        if (_lookAhead < 0)
        {
            return;
        }

        var direction = PointAt(share + _lookAhead) - place;
        if (direction.LengthSquared() > 1e-8f)
        {
            var toFront = Rotations.Look(_front, MathF.Abs(_front.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY);
            _transform.Rotation = Rotations.Look(direction) * Quaternion.Inverse(toFront);
        }
    }
}
