using System.Numerics;
using Zipvale.Content.Tracks;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>A point of a cross-section: where it lies and how it is painted.</summary>
public readonly record struct ProfilePoint(float X, float Y, Color Color);

/// <summary>
/// A cross-section that is drawn along a track: rails, the bed, walls. Its points run from left to right over the top;
/// every face has its own edge, so that the light shows the bends of the section.
/// </summary>
public sealed class Profile(params ProfilePoint[] points)
{
    /// <summary>Draws the section from place to place; `course` tells where its origin lies.</summary>
    public void Sweep(
        MeshBuilder surface,
        Func<float, TrackPlace> course,
        float from,
        float to,
        float step,
        Surface paint
    )
    {
        var rings = Math.Max(1, (int)MathF.Ceiling((to - from) / step));
        var before = course(from);
        for (var ring = 1; ring <= rings; ring++)
        {
            var after = course(from + (to - from) * ring / rings);
            for (var i = 0; i + 1 < points.Length; i++)
            {
                Face(surface, before, after, points[i], points[i + 1], paint);
            }

            before = after;
        }
    }

    private static void Face(
        MeshBuilder surface,
        TrackPlace before,
        TrackPlace after,
        ProfilePoint left,
        ProfilePoint right,
        Surface paint
    )
    {
        var across = Vector2.Normalize(new Vector2(right.X - left.X, right.Y - left.Y));
        var a = surface.Add(before.Beside(left.X, left.Y), Normal(before, across), default, left.Color, paint);
        var b = surface.Add(after.Beside(left.X, left.Y), Normal(after, across), default, left.Color, paint);
        var c = surface.Add(after.Beside(right.X, right.Y), Normal(after, across), default, right.Color, paint);
        var d = surface.Add(before.Beside(right.X, right.Y), Normal(before, across), default, right.Color, paint);
        surface.AddQuad(a, b, c, d);
    }

    private static Vector3 Normal(TrackPlace place, Vector2 across) => place.Right * -across.Y + place.Up * across.X;
}
