using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A smooth curve through points, measured so that one can move along it at constant speed.</summary>
public sealed class Spline
{
    private readonly Vector3[] _points;
    private readonly bool _isLooped;
    private readonly int _resolution;
    private readonly float[] _distances;

    /// <param name="points">At least one.</param>
    /// <param name="resolution">Steps from point to point by which the length is measured.</param>
    public Spline(Vector3[] points, bool isLooped = false, int resolution = 10)
    {
        (_points, _isLooped, _resolution) = (points, isLooped, resolution);
        _distances = new float[MaxPosition * resolution + 1];
        var last = At(0);
        for (var i = 1; i < _distances.Length; i++)
        {
            var next = At((float)i / resolution);
            _distances[i] = _distances[i - 1] + Vector3.Distance(last, next);
            last = next;
        }
    }

    public float Length => _distances[^1];

    /// <summary>The position of the end, counted in points: the first one is at 0, the second at 1.</summary>
    public int MaxPosition => _isLooped ? _points.Length : _points.Length - 1;

    /// <summary>The point at a position counted in points; 1.5 lies between the second and the third.</summary>
    public Vector3 At(float position)
    {
        if (_points.Length == 1)
        {
            return _points[0];
        }

        position = Math.Clamp(position, 0, MaxPosition);
        var segment = Math.Min((int)position, MaxPosition - 1);
        var t = position - segment;
        var (b, c) = (Point(segment), Point(segment + 1));
        var a = segment > 0 || _isLooped ? Point(segment - 1) : b - (c - b);
        var d = segment + 2 < _points.Length || _isLooped ? Point(segment + 2) : c + (c - b);
        return (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * (t * t) + (3 * b - a - 3 * c + d) * (t * t * t))
            / 2;
    }

    /// <summary>The point at a distance along the curve.</summary>
    public Vector3 AtDistance(float distance)
    {
        if (Length <= 0)
        {
            return At(0);
        }

        var next = Array.BinarySearch(_distances, Math.Clamp(distance, 0, Length));
        next = Math.Clamp(next < 0 ? ~next : next, 1, _distances.Length - 1);
        var step = Interpolation.InverseLerp(_distances[next - 1], _distances[next], distance);
        return At((next - 1 + step) / _resolution);
    }

    private Vector3 Point(int index) => _points[(index + _points.Length) % _points.Length];
}
