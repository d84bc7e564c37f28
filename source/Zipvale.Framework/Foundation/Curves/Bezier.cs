using System.Numerics;

namespace Zipvale.Framework;

public static class Bezier
{
    /// <summary>A point of the cubic curve from p0 to p3 with the handles p1 and p2.</summary>
    public static Vector3 Cubic(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
    {
        var u = 1 - t;
        return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
    }
}
