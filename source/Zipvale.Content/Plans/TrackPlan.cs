using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Plans;

/// <summary>A place on a track: where the middle of the bed lies, which way it goes and how it leans.</summary>
public readonly record struct TrackPlace(Vector3 Position, Quaternion Rotation)
{
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>A point beside and above the middle of the bed, tilted with it.</summary>
    public Vector3 Beside(float right, float up = 0) => Position + Right * right + Up * up;
}

/// <summary>
/// A whole lap as a list of stretches, laid end to end from the origin, where the track runs along z. A place is the
/// distance from the lap's start along the middle, in track units.
/// </summary>
public sealed class TrackPlan
{
    /// <summary>How far the lanes lie from the middle of the bed.</summary>
    public const float LaneOffset = 14;

    /// <summary>Distance between the points at which the course is worked out.</summary>
    private const float Step = 1;

    private readonly Row[] _rows;
    private readonly Vector2[] _course;
    private readonly float[] _headings;

    public TrackPlan(params Stretch[] stretches)
    {
        Stretches = stretches;
        _rows = new Row[stretches.Length];
        var (start, heading, height, slope) = (0f, 0f, stretches[^1].Height, stretches[^1].EndSlope);
        for (var i = 0; i < stretches.Length; i++)
        {
            var stretch = stretches[i];
            _rows[i] = new Row(stretch, start, heading, height, slope);
            (start, heading, height, slope) = (
                start + stretch.Length,
                heading + stretch.Turn,
                stretch.Height,
                stretch.EndSlope
            );
        }

        Length = start;
        var count = (int)MathF.Ceiling(Length / Step) + 1;
        _course = new Vector2[count];
        _headings = new float[count];
        var (x, z) = (0d, 0d);
        for (var i = 0; i < count; i++)
        {
            _course[i] = new Vector2((float)x, (float)z);
            _headings[i] = RawHeading(i * Step);
            var middle = double.DegreesToRadians(RawHeading((i + 0.5f) * Step));
            x += Math.Sin(middle) * Step;
            z += Math.Cos(middle) * Step;
        }
    }

    public IReadOnlyList<Stretch> Stretches { get; }

    /// <summary>Whether the track ends with its last stretch, instead of forming a loop.</summary>
    public bool IsOpen { get; init; }

    /// <summary>Length of a lap along the middle.</summary>
    public float Length { get; }

    public float StartOf(int row) => _rows[row].Start;

    public int RowAt(float place)
    {
        var wrapped = Wrap(place);
        var row = _rows.Length - 1;
        while (row > 0 && _rows[row].Start > wrapped)
        {
            row--;
        }

        return row;
    }

    /// <summary>The middle of the bed at a place; places beyond a lap wrap around, unless the track is open.</summary>
    public TrackPlace At(float place)
    {
        var wrapped = Wrap(place);
        var ahead = Wrap(place + 1);
        var row = _rows[RowAt(wrapped)];
        var share = (wrapped - row.Start) / row.Stretch.Length;
        var climb = HeightAt(ahead) - HeightAt(wrapped);
        var rotation = Rotations.FromEuler(
            -float.RadiansToDegrees(MathF.Atan(climb)),
            HeadingAt(wrapped),
            -row.Stretch.LeanAt(share)
        );
        var flat = CourseAt(wrapped);
        return new TrackPlace(new Vector3(flat.X, HeightAt(wrapped), flat.Y), rotation);
    }

    /// <summary>
    /// The middle of a lane at a place. Where the lanes leapfrog they part in height and change sides.
    /// </summary>
    public TrackPlace At(float place, Lane lane)
    {
        var middle = At(place);
        var row = _rows[RowAt(place)];
        var side = (float)lane;
        var lift = 0f;
        if (row.Stretch.Leapfrog is { To: > 0 } frog)
        {
            var share = (Wrap(place) - row.Start - frog.From) / (frog.To - frog.From);
            var crossing = Smooth(Interpolation.InverseLerp(0.3f, 0.7f, share));
            side *= 1 - 2 * crossing;
            lift = (lane == frog.Higher ? 32 : -18) * Smooth(Math.Clamp(MathF.Min(share, 1 - share) / 0.32f, 0, 1));
        }

        // Each leapfrog leaves the lanes on the other side, until the next one brings them back.
        side *= SwapsBefore(row) % 2 == 0 ? 1 : -1;
        return middle with { Position = middle.Beside(side * LaneOffset) + Vector3.UnitY * lift };
    }

    /// <summary>A point to the right of the track and above its bed, level even where the track leans.</summary>
    public Vector3 Level(float place, float side, float up)
    {
        var at = At(place);
        return at.Position + Vector3.Normalize(at.Right with { Y = 0 }) * side + Vector3.UnitY * up;
    }

    public float HeightAt(float place)
    {
        var wrapped = Wrap(place);
        var row = _rows[RowAt(wrapped)];
        var (stretch, along) = (row.Stretch, wrapped - row.Start);
        var (from, to) = stretch.Climb;
        var u = Interpolation.InverseLerp(from, to, along / stretch.Length);
        var length = stretch.Length * (to - from);
        var (u2, u3) = (u * u, u * u * u);
        var height =
            (2 * u3 - 3 * u2 + 1) * row.Height
            + (u3 - 2 * u2 + u) * row.Slope * length
            + (3 * u2 - 2 * u3) * stretch.Height
            + (u3 - u2) * stretch.EndSlope * length;
        if (stretch.Hop is { Height: > 0 } hop && along > hop.From && along < hop.To)
        {
            var sine = MathF.Sin(MathF.PI * (along - hop.From) / (hop.To - hop.From));
            height += hop.Height * sine * sine;
        }

        return height;
    }

    private int SwapsBefore(Row row)
    {
        var swaps = 0;
        foreach (var other in _rows)
        {
            swaps += other.Start < row.Start && other.Stretch.Leapfrog.To > 0 ? 1 : 0;
        }

        return swaps;
    }

    private float RawHeading(float place)
    {
        var row = _rows[^1];
        for (var i = _rows.Length - 1; i >= 0 && (row = _rows[i]).Start > place; i--) { }
        return row.Heading + row.Stretch.HeadingAt(Math.Clamp((place - row.Start) / row.Stretch.Length, 0, 1));
    }

    private float HeadingAt(float place)
    {
        var (index, ratio) = Split(place);
        return _headings[index] + (_headings[index + 1] - _headings[index]) * ratio;
    }

    private Vector2 CourseAt(float place)
    {
        var (index, ratio) = Split(place);
        return Vector2.Lerp(_course[index], _course[index + 1], ratio);
    }

    private (int Index, float Ratio) Split(float place)
    {
        var index = Math.Clamp((int)(place / Step), 0, _course.Length - 2);
        return (index, place / Step - index);
    }

    private float Wrap(float place)
    {
        if (IsOpen)
        {
            return Math.Clamp(place, 0, Length);
        }

        var wrapped = place % Length;
        return wrapped < 0 ? wrapped + Length : wrapped;
    }

    private static float Smooth(float x) => x * x * (3 - 2 * x);

    /// <summary>A stretch with the values at its beginning.</summary>
    private sealed record Row(Stretch Stretch, float Start, float Heading, float Height, float Slope);
}
