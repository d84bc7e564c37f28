namespace Zipvale.Engine;

/// <summary>
/// Keeps what the virtual camera beside it looks at equally large in the picture, by narrowing the view as it goes
/// away.
/// </summary>
[Requires(typeof(VirtualCamera))]
public sealed class FollowZoom : Component
{
    /// <summary>What fits between the lower and the upper edge at the target's distance.</summary>
    public float VisibleHeight { get; set; } = 100;

    /// <summary>Degrees; the same as the largest one holds the view.</summary>
    public float MinFieldOfView { get; set; } = 3;

    public float MaxFieldOfView { get; set; } = 60;

    internal float FieldOfViewAt(float distance)
    {
        var wanted = float.RadiansToDegrees(2 * MathF.Atan2(VisibleHeight / 2, distance));
        // Not Math.Clamp, which throws: while both limits are eased, rounding may put one past the other.
        return MathF.Min(MathF.Max(wanted, MinFieldOfView), MaxFieldOfView);
    }
}
