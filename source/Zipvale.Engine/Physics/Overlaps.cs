using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Tests whether two colliders touch: exactly for boxes and balls; with any other shape, by the bounding boxes.
/// </summary>
internal static class Overlaps
{
    public static bool AreTouching(Collider a, Collider b)
    {
        if (!a.Bounds.Intersects(b.Bounds))
        {
            return false;
        }

        return (a, b) switch
        {
            (SphereCollider one, SphereCollider other) => Vector3.Distance(one.WorldCenter, other.WorldCenter)
                <= one.WorldRadius + other.WorldRadius,
            (SphereCollider ball, BoxCollider box) => AreTouching(ball, BoxOf(box)),
            (BoxCollider box, SphereCollider ball) => AreTouching(ball, BoxOf(box)),
            (BoxCollider one, BoxCollider other) => AreTouching(BoxOf(one), BoxOf(other)),
            _ => true,
        };
    }

    /// <summary>An oriented box: its centre and its three half edges.</summary>
    private readonly record struct Box(Vector3 Center, Vector3 X, Vector3 Y, Vector3 Z);

    private static Box BoxOf(BoxCollider collider)
    {
        ref readonly var m = ref collider.Transform.LocalToWorld;
        var half = Vector3.Abs(collider.Size) / 2;
        return new Box(
            Vector3.Transform(collider.Center, m),
            new Vector3(m.M11, m.M12, m.M13) * half.X,
            new Vector3(m.M21, m.M22, m.M23) * half.Y,
            new Vector3(m.M31, m.M32, m.M33) * half.Z
        );
    }

    private static bool AreTouching(SphereCollider ball, Box box)
    {
        var center = ball.WorldCenter;
        var nearest =
            box.Center
            + Along(box.X, center - box.Center)
            + Along(box.Y, center - box.Center)
            + Along(box.Z, center - box.Center);
        return Vector3.Distance(nearest, center) <= ball.WorldRadius;

        static Vector3 Along(Vector3 edge, Vector3 offset) =>
            edge.LengthSquared() is > 0 and var square
                ? edge * Math.Clamp(Vector3.Dot(edge, offset) / square, -1, 1)
                : Vector3.Zero;
    }

    /// <summary>
    /// The separating axis test: two boxes are apart when a plane fits between them, at right angles to an edge or along
    /// two edges. Those may be of the same box: a flat one has no edge at right angles to its face.
    /// </summary>
    private static bool AreTouching(Box a, Box b)
    {
        Span<Vector3> edges = [a.X, a.Y, a.Z, b.X, b.Y, b.Z];
        foreach (var edge in edges)
        {
            if (IsBetween(edge, a, b))
            {
                return false;
            }
        }

        for (var one = 0; one < edges.Length; one++)
        {
            for (var other = one + 1; other < edges.Length; other++)
            {
                if (IsBetween(Vector3.Cross(edges[one], edges[other]), a, b))
                {
                    return false;
                }
            }
        }

        return true;
    }

    private static bool IsBetween(Vector3 axis, in Box a, in Box b) =>
        axis.LengthSquared() > 1e-12f
        && MathF.Abs(Vector3.Dot(axis, b.Center - a.Center)) > Reach(axis, a) + Reach(axis, b);

    private static float Reach(Vector3 axis, in Box box) =>
        MathF.Abs(Vector3.Dot(axis, box.X)) + MathF.Abs(Vector3.Dot(axis, box.Y)) + MathF.Abs(Vector3.Dot(axis, box.Z));
}
