using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Moves a transform at even speed along a smooth curve through points, looking where it goes if asked.</summary>
public sealed class PathTween : Tween
{
    private readonly Transform _transform;
    private readonly Vector3[] _waypoints;
    private readonly int _resolution;
    private Vector3[] _points = [];
    private float[] _distances = [];
    private float _lookAhead = -1;
    private Vector3 _front = Vector3.UnitZ;

    public PathTween(Transform transform, Vector3[] waypoints, float seconds, int resolution = 10)
        : base(transform)
    {
        (_transform, _waypoints, _resolution, Duration) = (transform, waypoints, resolution, seconds);
    }

    /// <summary>Turns the transform towards a point further on; `share` of the whole path, `front` its axis that leads.</summary>
    public PathTween SetLookAhead(float share, Vector3? front = null)
    {
        (_lookAhead, _front) = (share, front ?? Vector3.UnitZ);
        return this;
    }

    /// <summary>The place at a share of the way.</summary>
    public Vector3 PointAt(float share)
    {
        var distance = Math.Clamp(share, 0, 1) * _distances[^1];
        var next = Array.BinarySearch(_distances, distance);
        next = Math.Clamp(next < 0 ? ~next : next, 1, _distances.Length - 1);
        var length = _distances[next] - _distances[next - 1];
        var ratio = length > 0 ? (distance - _distances[next - 1]) / length : 0;
        return Vector3.Lerp(_points[next - 1], _points[next], ratio);
    }

    /// <summary>The curve leads from where the transform is now through all the points.</summary>
    protected override void Begin()
    {
        Vector3[] through = [_transform.Position, .. _waypoints];
        _points = new Vector3[(through.Length - 1) * _resolution + 1];
        _distances = new float[_points.Length];
        for (var i = 0; i < _points.Length; i++)
        {
            var segment = Math.Min(i / _resolution, through.Length - 2);
            _points[i] = CatmullRom(through, segment, (float)i / _resolution - segment);
            _distances[i] = i == 0 ? 0 : _distances[i - 1] + Vector3.Distance(_points[i - 1], _points[i]);
        }
    }

    protected override void Apply(float time, int loop)
    {
        var share = Eased(time);
        _transform.Position = PointAt(share);
        if (_lookAhead < 0)
        {
            return;
        }

        var direction = PointAt(share + _lookAhead) - _transform.Position;
        if (direction.LengthSquared() > 1e-8f)
        {
            var toFront = Rotations.Look(_front, MathF.Abs(_front.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY);
            _transform.Rotation = Rotations.Look(direction) * Quaternion.Inverse(toFront);
        }
    }

    private static Vector3 CatmullRom(Vector3[] points, int segment, float t)
    {
        var (b, c) = (points[segment], points[segment + 1]);
        var a = segment > 0 ? points[segment - 1] : b - (c - b);
        var d = segment + 2 < points.Length ? points[segment + 2] : c + (c - b);
        return (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * (t * t) + (3 * b - a - 3 * c + d) * (t * t * t))
            / 2;
    }
}
