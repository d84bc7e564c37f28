using System.Numerics;

namespace Zipvale.Content.Landscape;

/// <summary>
/// Tells for any point of the land how near the track is, and how high the track is there. The ground below raised
/// track lies as low as the track's lowest place.
/// </summary>
public sealed class TrackMap
{
    private const float Spacing = 10;

    private readonly Vector3[] _points;

    public TrackMap(TrackPlan plan)
    {
        Plan = plan;
        _points = new Vector3[(int)(plan.Length / Spacing)];
        var lowest = plan.Stretches.Min(static stretch => stretch.Height);
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < _points.Length; i++)
        {
            var point = plan.At(i * Spacing).Position;
            _points[i] = plan.Stretches[plan.RowAt(i * Spacing)].IsRaised ? point with { Y = lowest } : point;
            var flat = new Vector2(point.X, point.Z);
            (min, max) = (Vector2.Min(min, flat), Vector2.Max(max, flat));
        }

        (Min, Max) = (min, max);
    }

    public TrackPlan Plan { get; }

    /// <summary>The corners of the land that the track lies in.</summary>
    public Vector2 Min { get; }

    public Vector2 Max { get; }

    /// <summary>
    /// Returns the distance to the nearest part of the track, the place of that part, and a mean height of the track.
    /// Near parts count most in the mean, so that the land between two parts slopes evenly from one to the other.
    /// </summary>
    public (float Distance, float Height, float Place) Near(Vector2 at)
    {
        var (nearest, place, height, weights) = (float.MaxValue, 0, 0f, 0f);
        for (var i = 0; i < _points.Length; i++)
        {
            var point = _points[i];
            var (dx, dz) = (point.X - at.X, point.Z - at.Y);
            var squared = dx * dx + dz * dz + 1;
            if (squared < nearest)
            {
                (nearest, place) = (squared, i);
            }

            var weight = 1 / (squared * squared);
            height += point.Y * weight;
            weights += weight;
        }

        return (MathF.Sqrt(nearest), height / weights, place * Spacing);
    }
}
