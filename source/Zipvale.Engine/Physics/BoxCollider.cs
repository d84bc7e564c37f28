using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A box that turns with its object. It may be flat.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Center { get; set; }

    public Vector3 Size { get; set; } = Vector3.One;

    protected override Bounds LocalBounds => new(Center, Vector3.Abs(Size) / 2);

    internal override bool IsHit(in Ray ray, float maxDistance, out float distance, out Vector3 normal)
    {
        // With a scale of 0 along an axis, the matrix has no inverse. The bounding box stands in: it is as flat as the
        // collider, unless the object is tilted.
        if (!TryGetToLocal(out var toLocal))
        {
            return RayCasts.IsBoxHit(ray.Origin, ray.Direction, Bounds, maxDistance, out distance, out normal);
        }

        var start = Vector3.Transform(ray.Origin, toLocal);
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        if (!RayCasts.IsBoxHit(start, direction, LocalBounds, maxDistance, out distance, out normal))
        {
            return false;
        }

        normal = Vector3.TransformNormal(normal, Matrix4x4.Transpose(toLocal)).NormalizedOrZero();
        return true;
    }
}
