using System.Numerics;
using Zipvale.Content.Tracks;

namespace Zipvale.Content.Landscape;

/// <summary>Tells for any point of the land how near the track is and how high it runs there.</summary>
public sealed class TrackMap
{
    private const float Spacing = 10;

    private readonly Vector3[] _points;

    public TrackMap(TrackPlan plan)
    {
        Plan = plan;
        _points = new Vector3[(int)(plan.Length / Spacing)];
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < _points.Length; i++)
        {
            _points[i] = plan.At(i * Spacing).Position;
            var flat = new Vector2(_points[i].X, _points[i].Z);
            (min, max) = (Vector2.Min(min, flat), Vector2.Max(max, flat));
        }

        (Min, Max) = (min, max);
    }

    public TrackPlan Plan { get; }

    /// <summary>The corners of the land that the track lies in.</summary>
    public Vector2 Min { get; }

    public Vector2 Max { get; }

    /// <summary>
    /// Distance to the nearest part of the track, and the height of the track around there: near parts count most, so
    /// that the land between two of them slopes evenly from one to the other.
    /// </summary>
    public (float Distance, float Height) Near(Vector2 at)
    {
        var (nearest, height, weights) = (float.MaxValue, 0f, 0f);
        foreach (var point in _points)
        {
            var (dx, dz) = (point.X - at.X, point.Z - at.Y);
            var squared = dx * dx + dz * dz + 1;
            nearest = MathF.Min(nearest, squared);
            var weight = 1 / (squared * squared);
            height += point.Y * weight;
            weights += weight;
        }

        return (MathF.Sqrt(nearest), height / weights);
    }
}
