using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Intersections of rays with simple shapes. Distances are multiples of the direction's length, which need not be 1.
/// </summary>
internal static class RayCasts
{
    /// <summary>Returns whether a ray enters a box from outside. Flat boxes are hit too, and so are edges.</summary>
    public static bool IsBoxHit(
        Vector3 start,
        Vector3 direction,
        in Bounds box,
        float maxDistance,
        out float distance,
        out Vector3 normal
    )
    {
        distance = float.NegativeInfinity;
        normal = default;
        var leaves = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            var offset = box.Center[axis] - start[axis];
            if (direction[axis] == 0)
            {
                if (MathF.Abs(offset) > box.Extents[axis])
                {
                    return false;
                }

                continue;
            }

            // Unlike `Sign`, this accepts NaN, from a collider with a broken scale. Such a box is never hit.
            var sign = MathF.CopySign(1, direction[axis]);
            var (near, far) = (
                (offset - box.Extents[axis] * sign) / direction[axis],
                (offset + box.Extents[axis] * sign) / direction[axis]
            );
            leaves = MathF.Min(leaves, far);
            if (near > distance)
            {
                distance = near;
                normal = default;
                normal[axis] = -sign;
            }
        }

        return distance >= 0 && distance <= leaves && distance <= maxDistance;
    }

    /// <summary>Whether a ray, which may start inside, intersects a box.</summary>
    public static bool TouchesBox(Vector3 start, Vector3 direction, in Bounds box, float maxDistance)
    {
        var pace = Vector3.One / direction;
        var a = (box.Min - start) * pace;
        var b = (box.Max - start) * pace;
        // A line that runs exactly in a side of the box gives 0 times infinity, which is NaN. `Min` and `Max` return it,
        // and `Largest` then ignores that axis.
        var enters = Largest(Vector3.Min(a, b));
        var leaves = -Largest(-Vector3.Max(a, b));
        return leaves >= MathF.Max(enters, 0) && enters <= maxDistance;
    }

    /// <summary>
    /// Returns whether a ray hits the front of a triangle closer than `distance`, and sets `distance` to the hit. Seen
    /// from the front, the corners run clockwise.
    /// </summary>
    public static bool IsTriangleHit(
        Vector3 start,
        Vector3 direction,
        Vector3 a,
        Vector3 b,
        Vector3 c,
        ref float distance
    )
    {
        var (ab, ac) = (b - a, c - a);
        var across = Vector3.Cross(direction, ac);
        var facing = Vector3.Dot(ab, across);
        if (facing <= 0)
        {
            return false;
        }

        var fromA = start - a;
        var u = Vector3.Dot(fromA, across);
        var turned = Vector3.Cross(fromA, ab);
        var v = Vector3.Dot(direction, turned);
        var at = Vector3.Dot(ac, turned) / facing;
        if (u < 0 || v < 0 || u + v > facing || at < 0 || at > distance)
        {
            return false;
        }

        distance = at;
        return true;
    }

    private static float Largest(Vector3 vector) => float.MaxNumber(vector.X, float.MaxNumber(vector.Y, vector.Z));
}
