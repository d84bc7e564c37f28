using System.Numerics;

namespace Zipvale.Framework;

/// <summary>Easing and angle functions, also for code that moves objects without a tween.</summary>
public partial class InterpolationAnimation
{
    /// <summary>Returns the eased progress of a value from start to end, from 0 to 1.</summary>
    public static float GetInterpolationRatio(
        float startValue,
        float endValue,
        float currentValue,
        InterpolationEaseInOutType type
    )
    {
        var t = Math.Clamp((currentValue - startValue) / (endValue - startValue), 0, 1);
        var eased = type switch
        {
            InterpolationEaseInOutType.Quad => 0.5f - 0.5f * MathF.Cos(MathF.PI * t),
            InterpolationEaseInOutType.Expo => t * t,
            InterpolationEaseInOutType.Cubique => t * t * t,
            InterpolationEaseInOutType.QuadEaseOut => 2 * t - t * t,
            _ => t,
        };
        return Math.Clamp(eased, 0, 1);
    }

    public static Vector3 GetInterpolationVector3(Vector3 oldValue, Vector3 newValue, float ratio) =>
        oldValue + (newValue - oldValue) * Math.Clamp(ratio, 0, 1);

    /// <summary>The same angle from 0 to 360.</summary>
    public static float GetUniversalAngle(float currentAngle) =>
        Math.Clamp(currentAngle - MathF.Floor(currentAngle / 360) * 360, 0, 360);

    /// <summary>The same angle, changed by full turns so that it is as near as possible to the other.</summary>
    public static float GetUniversalAngle(float currentAngle, float otherAngle)
    {
        var angle = GetUniversalAngle(currentAngle);
        return angle + 360 * MathF.Round((otherAngle - angle) / 360);
    }

    public static Vector3 GetUniversalAngles(Vector3 currentAngle) =>
        new(GetUniversalAngle(currentAngle.X), GetUniversalAngle(currentAngle.Y), GetUniversalAngle(currentAngle.Z));

    public static Vector3 GetUniversalAngles(Vector3 currentAngle, Vector3 otherAngle) =>
        new(
            GetUniversalAngle(currentAngle.X, otherAngle.X),
            GetUniversalAngle(currentAngle.Y, otherAngle.Y),
            GetUniversalAngle(currentAngle.Z, otherAngle.Z)
        );
}
