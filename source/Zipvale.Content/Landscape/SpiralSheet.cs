using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>
/// A point of a line that runs from outside towards the middle of a spiral, and the colour of the face after it.
/// `Ahead` moves the point along the spiral, by degrees.
/// </summary>
internal readonly record struct SheetPoint(float Radius, float Height, Color Color, float Ahead = 0);

/// <summary>A surface that winds with a spiral: a wall, a ledge, a bowl.</summary>
internal sealed class SpiralSheet(Spiral spiral, Surface paint)
{
    private const float Step = 3;

    /// <summary>
    /// Neighbouring faces are shaded as one round surface if the cosine between their normals is above this.
    /// </summary>
    private const float Roundness = 0.7f;

    /// <summary>
    /// Builds the surface between two turns; `line` returns the points at a turn. `isBelow` shows the underside.
    /// </summary>
    public Mesh Build(string name, float from, float to, Func<float, SheetPoint[]> line, bool isBelow = false)
    {
        var surface = new MeshBuilder();
        var steps = Math.Max(1, (int)MathF.Ceiling((to - from) / Step));
        var (before, beforeTurn) = (line(from), from);
        for (var i = 1; i <= steps; i++)
        {
            var turn = from + (to - from) * i / steps;
            var after = line(turn);
            for (var j = 0; j + 1 < after.Length; j++)
            {
                Face(surface, before, beforeTurn, after, turn, j, isBelow);
            }

            (before, beforeTurn) = (after, turn);
        }

        return surface.ToMesh(name);
    }

    private void Face(
        MeshBuilder surface,
        SheetPoint[] before,
        float beforeTurn,
        SheetPoint[] after,
        float afterTurn,
        int j,
        bool isBelow
    )
    {
        Span<int> corners =
        [
            Corner(before, beforeTurn, j),
            Corner(after, afterTurn, j),
            Corner(after, afterTurn, j + 1),
            Corner(before, beforeTurn, j + 1),
        ];
        var (a, b, c) = (At(before, beforeTurn, j), At(after, afterTurn, j), At(after, afterTurn, j + 1));
        if (Vector3.Dot(Vector3.Cross(b - a, c - a), Normal(after, afterTurn, j) * (isBelow ? -1 : 1)) < 0)
        {
            corners.Reverse();
        }

        surface.AddQuad(corners[0], corners[1], corners[2], corners[3]);

        int Corner(SheetPoint[] line, float turn, int point)
        {
            var normal = Normal(line, turn, j);
            var neighbour = point == j ? j - 1 : j + 1;
            if (neighbour >= 0 && neighbour + 1 < line.Length)
            {
                var other = Normal(line, turn, neighbour);
                normal = Vector3.Dot(normal, other) > Roundness ? Vector3.Normalize(normal + other) : normal;
            }

            return surface.Add(At(line, turn, point), isBelow ? -normal : normal, default, before[j].Color, paint);
        }
    }

    private Vector3 At(SheetPoint[] line, float turn, int point) =>
        spiral.Point(turn + line[point].Ahead, line[point].Radius, line[point].Height);

    /// <summary>Returns a face's normal: up if it is flat, outwards if it rises towards the middle.</summary>
    private Vector3 Normal(SheetPoint[] line, float turn, int j)
    {
        var (inwards, up) = (line[j].Radius - line[j + 1].Radius, line[j + 1].Height - line[j].Height);
        return (spiral.Outwards(turn + line[j].Ahead) * up + Vector3.UnitY * inwards).NormalizedOrZero();
    }
}
