using System.Numerics;

namespace Zipvale.Framework;

/// <summary>Kept for other games.</summary>
public static class Vector3Extensions
{
    /// <summary>Component-wise division; dividing by zero gives infinity.</summary>
    public static Vector3 InverseScale(this Vector3 self, Vector3 other) => self / other;
}
