namespace Zipvale.Engine;

/// <summary>
/// Keeps the look-at target of the virtual camera equally large in the picture, by narrowing the view as it moves
/// away.
/// </summary>
[Requires(typeof(VirtualCamera))]
public sealed class FollowZoom : Component
{
    /// <summary>Height of the visible area at the target's distance.</summary>
    public float VisibleHeight { get; set; } = 100;

    /// <summary>Degrees; when equal to the maximum, the field of view is fixed.</summary>
    public float MinFieldOfView { get; set; } = 3;

    public float MaxFieldOfView { get; set; } = 60;

    internal float FieldOfViewAt(float distance)
    {
        var wanted = float.RadiansToDegrees(2 * MathF.Atan2(VisibleHeight / 2, distance));
        // Math.Clamp would throw if the minimum exceeded the maximum, which rounding can cause while both are animated.
        return MathF.Min(MathF.Max(wanted, MinFieldOfView), MaxFieldOfView);
    }
}
