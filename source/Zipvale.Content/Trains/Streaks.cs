using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Trains;

/// <summary>Ribbons that a train draws through the air.</summary>
internal static class Streaks
{
    public static Material Paint(float alpha)
    {
        var paint = new Material("Zipvale/Glow");
        paint.SetColor("_TintColor", Color.White.WithAlpha(alpha));
        return paint;
    }

    /// <summary>Adds a ribbon that is pointed at both ends.</summary>
    public static Trail Add(Transform parent, Vector3 at, Material paint, float width, Gradient colors)
    {
        var place = new SceneObject("Streak", parent);
        place.Transform.LocalPosition = at;
        return place.AddComponent<Trail>(trail =>
        {
            (trail.SharedMaterial, trail.Colors, trail.MinStep) = (paint, colors, 3);
            trail.Width = new Curve((0, 0), (0.12f, width), (0.6f, width), (1, 0));
        });
    }

    /// <summary>Returns one of `count` evenly spaced points on a circle round the z axis.</summary>
    public static Vector3 Round(float number, int count, float radius)
    {
        var (y, x) = MathF.SinCos(MathF.Tau * number / count);
        return new Vector3(x, y, 0) * radius;
    }

    public static Gradient Fading(string from, string to) =>
        new(Color.FromHex(from), Color.FromHex(to), Color.FromHex(to).WithAlpha(0.3f));
}
