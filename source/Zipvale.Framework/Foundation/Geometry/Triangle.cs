using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class Triangle
{
    /// <summary>Whether p lies inside or on the edge. The corners must run counter-clockwise.</summary>
    public static bool IsInside(Vector2 a, Vector2 b, Vector2 c, Vector2 p) =>
        Turn(b, c, p) >= 0 && Turn(a, b, p) >= 0 && Turn(c, a, p) >= 0;

    /// <summary>A uniformly distributed random point.</summary>
    public static Vector2 GetRandomPoint(Vector2 a, Vector2 b, Vector2 c)
    {
        var r1 = Dice.Value;
        var r2 = Dice.Value;
        if (r1 + r2 >= 1)
        {
            // Folds the other half of the parallelogram back into the triangle.
            (r1, r2) = (1 - r1, 1 - r2);
        }

        return a + (b - a) * r1 + (c - a) * r2;
    }

    /// <summary>Positive when a, b and c run counter-clockwise.</summary>
    internal static float Turn(Vector2 a, Vector2 b, Vector2 c) =>
        (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
