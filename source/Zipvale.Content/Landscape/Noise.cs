using System.Numerics;

namespace Zipvale.Content.Landscape;

/// <summary>Noise that depends only on the position, so that a landscape is the same every time.</summary>
public static class Noise
{
    /// <summary>A number from 0 to 1 for a pair of whole numbers.</summary>
    public static float Hash(int x, int y, int salt = 0)
    {
        var h = (uint)(x * 374761393 + y * 668265263 + salt * 1442695041);
        h = (h ^ h >> 13) * 1274126177;
        h ^= h >> 16;
        return (h & 0xFFFFFF) / (float)0xFFFFFF;
    }

    /// <summary>Returns smooth noise from 0 to 1, whose hills are about one unit wide.</summary>
    public static float Soft(Vector2 at, int salt = 0)
    {
        var (x, y) = ((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y));
        var (u, v) = (Smooth(at.X - x), Smooth(at.Y - y));
        var low = Hash(x, y, salt) * (1 - u) + Hash(x + 1, y, salt) * u;
        var high = Hash(x, y + 1, salt) * (1 - u) + Hash(x + 1, y + 1, salt) * u;
        return low * (1 - v) + high * v;
    }

    /// <summary>Returns smooth noise from 0 to 1 that has smaller hills on the large ones.</summary>
    public static float Rolling(Vector2 at, int octaves = 3, int salt = 0)
    {
        var (sum, weight, total) = (0f, 1f, 0f);
        for (var i = 0; i < octaves; i++)
        {
            sum += Soft(at, salt + i) * weight;
            total += weight;
            weight *= 0.45f;
            at = new Vector2(at.Y * 1.9f + 13.7f, -at.X * 1.9f + 5.1f);
        }

        return sum / total;
    }

    private static float Smooth(float x) => x * x * x * (x * (x * 6 - 15) + 10);
}
