using System.Numerics;

namespace Zipvale.Framework;

public static class Vector3Extensions
{
    /// <summary>Each part divided by the other's; a zero there gives an infinite part.</summary>
    public static Vector3 InverseScale(this Vector3 self, Vector3 other) => self / other;
}
