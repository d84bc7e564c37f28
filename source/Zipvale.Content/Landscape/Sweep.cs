using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>
/// Draws a cross-section that can change from place to place along a plan: a quay, a wall, a vault of blocks. Its
/// points run from left to right over the top, and each sets the colour of the face that follows it.
/// </summary>
internal sealed class Sweep(TrackPlan plan, string name, Surface paint)
{
    /// <summary>Length of a face along the track.</summary>
    public float Step { get; init; } = 20;

    /// <summary>Whether both ends are closed, which works only for convex cross-sections.</summary>
    public bool HasEnds { get; init; }

    /// <summary>Builds a mesh that stays level where the track leans. Its heights are world coordinates.</summary>
    public Mesh Level(float from, float to, Func<float, ProfilePoint[]> section) =>
        Build(from, to, section, (place, point) => plan.Level(place, point.X, 0) with { Y = point.Y });

    /// <summary>Builds a mesh that leans with the track. Its heights are relative to the track bed.</summary>
    public Mesh Tilted(float from, float to, Func<float, ProfilePoint[]> section) =>
        Build(from, to, section, (place, point) => plan.At(place).Beside(point.X, point.Y));

    /// <summary>Returns one of two colours, which alternate along the track and, by `row`, across it.</summary>
    public Color Checker(float place, int row, Color even, Color odd) =>
        ((int)MathF.Floor(place / Step + 0.01f) + row) % 2 == 0 ? even : odd;

    private Mesh Build(
        float from,
        float to,
        Func<float, ProfilePoint[]> section,
        Func<float, ProfilePoint, Vector3> put
    )
    {
        var shape = new MeshBuilder();
        var near = Ring(from);
        AddEnd(shape, [.. near.Reverse()]);
        for (var place = from; place < to; place += Step)
        {
            var far = Ring(MathF.Min(place + Step, to));
            for (var i = 0; i + 1 < near.Length; i++)
            {
                AddFace(shape, near[i].Color, near[i].At, far[i].At, far[i + 1].At, near[i + 1].At);
            }

            near = far;
        }

        AddEnd(shape, near);
        return shape.ToMesh(name);

        (Vector3 At, Color Color)[] Ring(float place) =>
            Array.ConvertAll(section(place), point => (put(place, point), point.Color));
    }

    private void AddEnd(MeshBuilder shape, (Vector3 At, Color Color)[] ring)
    {
        for (var i = 2; HasEnds && i < ring.Length; i++)
        {
            AddFace(shape, ring[0].Color, ring[0].At, ring[i].At, ring[i - 1].At);
        }
    }

    private void AddFace(MeshBuilder shape, Color color, params ReadOnlySpan<Vector3> corners)
    {
        var normal = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]).NormalizedOrZero();
        var first = shape.VertexCount;
        foreach (var corner in corners)
        {
            shape.Add(corner, normal == default ? Vector3.UnitY : normal, default, color, paint);
        }

        for (var i = 2; i < corners.Length; i++)
        {
            shape.AddTriangle(first, first + i - 1, first + i);
        }
    }
}
