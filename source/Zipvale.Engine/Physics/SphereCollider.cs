/*
 * Tests rays against a ball directly in world space, with the centre and radius that `WorldCenter`
 * and `WorldRadius` derive from the object's transform at each call.
 */
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A ball. If the object is scaled unevenly, its largest scale determines the radius.</summary>
public sealed class SphereCollider : Collider
{
    public Vector3 Center { get; set; }

    public float Radius { get; set; } = 0.5f;

    public override Bounds Bounds => new(WorldCenter, new Vector3(WorldRadius));

    internal Vector3 WorldCenter => Transform.PointToWorld(Center);

    internal float WorldRadius
    {
        get
        {
            var scale = Vector3.Abs(Transform.WorldScale);
            return Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
        }
    }

    protected override Bounds LocalBounds => new(Center, new Vector3(Radius));

    /// <summary>
    /// Solves the quadratic for a direction of length 1. From (0, 0, -5) along +z, a ball of radius
    /// 1 at the origin gives `towards` 5, `square` 1 and distance 4. A start inside gives a
    /// negative distance: no hit.
    /// </summary>
    internal override bool IsHit(in Ray ray, float maxDistance, out float distance, out Vector3 normal)
    {
        var (center, radius) = (WorldCenter, WorldRadius);
        var fromCenter = ray.Origin - center;
        var towards = -Vector3.Dot(fromCenter, ray.Direction);
        var square = towards * towards - fromCenter.LengthSquared() + radius * radius;
        // A negative `square` means that the line misses; the clamp avoids NaN.
        distance = towards - MathF.Sqrt(MathF.Max(square, 0));
        normal = (ray.At(distance) - center).NormalizedOrZero();
        return square >= 0 && distance >= 0 && distance <= maxDistance;
    }
}
