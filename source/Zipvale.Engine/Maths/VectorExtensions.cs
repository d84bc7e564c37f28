using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Vector functions that the .NET library lacks.</summary>
public static class VectorExtensions
{
    private const float ShortestDirection = 1e-5f;
    private const float NearSquared = 1e-10f;

    /// <summary>Unit length, or zero for a vector too short to have a direction.</summary>
    public static Vector3 NormalizedOrZero(this Vector3 vector)
    {
        var length = vector.Length();
        return length > ShortestDirection ? vector / length : Vector3.Zero;
    }

    public static Vector2 NormalizedOrZero(this Vector2 vector)
    {
        var length = vector.Length();
        return length > ShortestDirection ? vector / length : Vector2.Zero;
    }

    /// <summary>Approximately equal: less than a hundred-thousandth apart.</summary>
    public static bool IsNear(this Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < NearSquared;

    public static bool IsNear(this Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < NearSquared;

    /// <summary>The scale to measure by when an object still has to grow: components of 0 count as 1.</summary>
    public static Vector3 WithoutZeros(this Vector3 scale) =>
        new(scale.X == 0 ? 1 : scale.X, scale.Y == 0 ? 1 : scale.Y, scale.Z == 0 ? 1 : scale.Z);

    public static Vector2 XY(this Vector3 vector) => new(vector.X, vector.Y);

    /// <summary>Degrees between two directions, 0 when one has no length.</summary>
    public static float AngleTo(this Vector3 a, Vector3 b)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f
            ? 0
            : float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)));
    }

    public static float AngleTo(this Vector2 a, Vector2 b) => new Vector3(a, 0).AngleTo(new Vector3(b, 0));

    /// <summary>A step towards a point that never goes past it.</summary>
    public static Vector3 MovedTowards(this Vector3 from, Vector3 to, float maxDistance)
    {
        var distance = Vector3.Distance(from, to);
        return distance <= maxDistance || distance == 0 ? to : from + (to - from) * (maxDistance / distance);
    }
}
