/*
 * Turns an outline of radius, height and colour into a mesh with 14 vertices per outline point.
 * Turn adds one ring for each point and joins it to the ring below; Ball feeds it a half circle.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>Builds round shapes by turning an outline about the y axis.</summary>
internal static class Lathe
{
    private const int Sides = 14;

    /// <param name="outline">From the bottom to the top; x is the radius. A repeated point makes a sharp edge.</param>
    public static Mesh Turn(Surface paint, params ProfilePoint[] outline)
    {
        var shape = new MeshBuilder();
        for (var i = 0; i < outline.Length; i++)
        {
            var (below, above) = (outline[Math.Max(i - 1, 0)], outline[Math.Min(i + 1, outline.Length - 1)]);
            // The normal is the line between both neighbours turned a quarter outwards: a wall
            // rising from (1, 0) to (1, 2) gives (1, 0). At a repeated point, one neighbour is the
            // point itself, so each copy follows only its own side.
            var slope = Vector2.Normalize(new Vector2(above.Y - below.Y, below.X - above.X));
            for (var side = 0; side < Sides; side++)
            {
                var (sine, cosine) = MathF.SinCos(MathF.Tau * side / Sides);
                var (radius, height, color) = outline[i];
                shape.Add(
                    new Vector3(sine * radius, height, cosine * radius),
                    new Vector3(sine * slope.X, slope.Y, cosine * slope.X),
                    default,
                    color,
                    paint
                );
                if (i > 0)
                {
                    // The last side wraps to the ring's start: for i = 1 and side 13, one is 27
                    // and next is 14.
                    var (one, next) = (i * Sides + side, i * Sides + (side + 1) % Sides);
                    shape.AddQuad(one - Sides, next - Sides, next, one);
                }
            }
        }

        return shape.ToMesh();
    }

    /// <summary>
    /// Nine points in steps of 22.5 degrees, bottom first as Turn expects. Max removes the tiny
    /// negative sine that rounding leaves at the top.
    /// </summary>
    public static Mesh Ball(float radius, Color color, Surface paint) =>
        Turn(
            paint,
            [
                .. Enumerable
                    .Range(0, 9)
                    .Select(static i => MathF.SinCos(MathF.PI * i / 8))
                    .Select(at => new ProfilePoint(MathF.Max(at.Sin, 0) * radius, -at.Cos * radius, color)),
            ]
        );
}
