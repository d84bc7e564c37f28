using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Converts between quaternions and degrees about z, then x, then y, in a left-handed space.</summary>
public static class Rotations
{
    public static Quaternion FromEuler(Vector3 degrees) => FromEuler(degrees.X, degrees.Y, degrees.Z);

    public static Quaternion FromEuler(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(
            float.DegreesToRadians(y),
            float.DegreesToRadians(x),
            float.DegreesToRadians(z)
        );

    public static Quaternion About(Vector3 axis, float degrees) =>
        Quaternion.CreateFromAxisAngle(axis.NormalizedOrZero(), float.DegreesToRadians(degrees));

    /// <summary>Each angle in 0..360.</summary>
    public static Vector3 ToEuler(Quaternion rotation)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var right = Vector3.Transform(Vector3.UnitX, rotation);
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        var x = MathF.Asin(Math.Clamp(-forward.Y, -1, 1));
        var looksAlongUp = MathF.Abs(forward.Y) > 0.999999f;
        var y = looksAlongUp ? MathF.Atan2(-right.Z, right.X) : MathF.Atan2(forward.X, forward.Z);
        var z = looksAlongUp ? 0 : MathF.Atan2(right.Y, up.Y);
        return new Vector3(Positive(x), Positive(y), Positive(z));
    }

    /// <summary>The rotation that looks along a direction with its up axis as near to `up` as it can be.</summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        var z = forward.NormalizedOrZero();
        if (z == Vector3.Zero)
        {
            return Quaternion.Identity;
        }

        var x = Vector3.Cross(up, z).NormalizedOrZero();
        if (x == Vector3.Zero)
        {
            // `forward` is parallel to `up`, so the world's z axis is used as `up` instead.
            x = Vector3.Cross(Vector3.UnitZ, z).NormalizedOrZero();
            x = x == Vector3.Zero ? Vector3.UnitX : x;
        }

        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(
            new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1)
        );
    }

    public static Quaternion Look(Vector3 forward) => Look(forward, Vector3.UnitY);

    /// <summary>Turns towards another rotation by at most `maxDegrees`.</summary>
    public static Quaternion Towards(Quaternion from, Quaternion to, float maxDegrees)
    {
        var angle = AngleBetween(from, to);
        return angle <= maxDegrees || angle == 0 ? to : Quaternion.Slerp(from, to, maxDegrees / angle);
    }

    public static float AngleBetween(Quaternion a, Quaternion b) =>
        float.RadiansToDegrees(2 * MathF.Acos(Math.Min(MathF.Abs(Quaternion.Dot(a, b)), 1)));

    private static float Positive(float radians)
    {
        var degrees = float.RadiansToDegrees(radians);
        return degrees < 0 ? (degrees + 360) % 360 : degrees;
    }
}
