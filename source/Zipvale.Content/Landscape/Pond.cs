/*
 * Builds a pond's water as a flat fan of triangles at `Level`, which blends from `Deep` in the
 * middle to `Shallow` at the rim.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>A round pond: the ground sinks below its level.</summary>
public sealed record Pond(Vector2 Middle, float Radius, float Level)
{
    private const int Corners = 40;

    public Color Deep { get; init; } = Color.FromHex("3FBFE8");

    public Color Shallow { get; init; } = Color.FromHex("8FE6F5");

    public Mesh Water()
    {
        var surface = new MeshBuilder();
        var paint = new Surface(40);
        surface.Add(At(0, 0), Vector3.UnitY, default, Deep, paint);
        for (var i = 0; i <= Corners; i++)
        {
            // Reaches past `Radius` because the terrain's hollow climbs back until 1.3 radii; the
            // bank then hides the disc's edge.
            surface.Add(At(i, 1.25f), Vector3.UnitY, default, Shallow, paint);
            if (i > 0)
            {
                // Vertex 0 is the middle, so rim corner i is vertex i + 1.
                surface.AddTriangle(0, i, i + 1);
            }
        }

        return surface.ToMesh("Water");
    }

    private Vector3 At(int corner, float share)
    {
        var (x, z) = MathF.SinCos(MathF.Tau * corner / Corners);
        return new Vector3(Middle.X, Level, Middle.Y) + new Vector3(x, 0, z) * (Radius * share);
    }
}
