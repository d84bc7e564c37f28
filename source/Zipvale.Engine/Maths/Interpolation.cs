using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Interpolation between values.</summary>
public static class Interpolation
{
    /// <summary>Linear interpolation, the ratio clamped to 0..1.</summary>
    public static float Lerp(float from, float to, float ratio) => from + (to - from) * Math.Clamp(ratio, 0, 1);

    public static Vector3 Lerp(Vector3 from, Vector3 to, float ratio) =>
        Vector3.Lerp(from, to, Math.Clamp(ratio, 0, 1));

    /// <summary>Spherical interpolation between directions, the ratio clamped to 0..1.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float ratio)
    {
        var t = Math.Clamp(ratio, 0, 1);
        var angle = float.DegreesToRadians(from.AngleTo(to));
        var sine = MathF.Sin(angle);
        return sine < 1e-4f
            ? Vector3.Lerp(from, to, t)
            : (from * MathF.Sin((1 - t) * angle) + to * MathF.Sin(t * angle)) / sine;
    }

    /// <summary>
    /// The inverse of `Lerp`: the position of a value between two others, clamped to 0..1; 0 when these are equal.
    /// </summary>
    public static float InverseLerp(float from, float to, float value) =>
        from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);

    public static float MoveTowards(float from, float to, float maxStep) =>
        MathF.Abs(to - from) <= maxStep ? to : from + MathF.Sign(to - from) * maxStep;

    /// <summary>Follows a target like a critically damped spring; `velocity` is carried from call to call.</summary>
    public static float SmoothDamp(
        float current,
        float target,
        ref float velocity,
        float smoothTime,
        float deltaTime,
        float maxSpeed = float.PositiveInfinity
    )
    {
        if (deltaTime <= 0)
        {
            return current;
        }

        smoothTime = MathF.Max(0.0001f, smoothTime);
        var omega = 2 / smoothTime;
        var x = omega * deltaTime;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var maxChange = maxSpeed * smoothTime;
        var change = Math.Clamp(current - target, -maxChange, maxChange);
        var aim = current - change;
        var momentum = (velocity + omega * change) * deltaTime;
        velocity = (velocity - omega * momentum) * decay;
        var result = aim + (change + momentum) * decay;
        if (target - current > 0 == result > target)
        {
            // Never past the target.
            result = target;
            velocity = 0;
        }

        return result;
    }

    public static Vector3 SmoothDamp(
        Vector3 current,
        Vector3 target,
        ref Vector3 velocity,
        float smoothTime,
        float deltaTime
    ) =>
        new(
            SmoothDamp(current.X, target.X, ref velocity.X, smoothTime, deltaTime),
            SmoothDamp(current.Y, target.Y, ref velocity.Y, smoothTime, deltaTime),
            SmoothDamp(current.Z, target.Z, ref velocity.Z, smoothTime, deltaTime)
        );

    /// <summary>Whether two numbers are equal except for rounding errors.</summary>
    public static bool IsNear(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);
}
