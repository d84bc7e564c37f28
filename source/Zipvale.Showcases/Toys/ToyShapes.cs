/*
 * Generates plate, wire and ball meshes point by point with a MeshBuilder, and places meshes in
 * the scene in one colour. The three generators share a scheme: they add rings or rows of equal
 * vertex count, so that a vertex's neighbours in the next ring are found by index arithmetic
 * alone. Changing how many vertices a ring has therefore means changing the quads that join them
 * too.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Simple bodies with round edges, for scenes that need no modelled ones. Fronts look towards -z.</summary>
internal static class ToyShapes
{
    private const int CornerSteps = 6;

    /// <summary>A board with round corners and a soft edge; its back lies at z 0.</summary>
    public static Mesh Plate(float width, float height, float thickness, float corner)
    {
        var builder = new MeshBuilder();
        var edge = thickness * 0.45f;
        // Each ring is given as inset, depth and outward lean of its normals. From back to front
        // the normals swing from straight sideways (1) to straight ahead (0), which makes the edge
        // look round.
        var back = Outline(0, 0, 1);
        var side = Outline(0, thickness - edge, 1);
        var slope = Outline(edge * 0.3f, thickness - edge * 0.3f, 0.7f);
        var front = Outline(edge, thickness, 0);
        var middle = builder.Add(new Vector3(0, 0, -thickness), -Vector3.UnitZ, default, null, Surface.Gloss);
        var behind = builder.Add(default, Vector3.UnitZ, default, null, Surface.Gloss);
        var count = 4 * (CornerSteps + 1);
        for (var i = 0; i < count; i++)
        {
            // Wraps to the ring's first vertex, so the last quad closes the outline.
            var next = (i + 1) % count;
            builder.AddQuad(back + i, back + next, side + next, side + i);
            builder.AddQuad(side + i, side + next, slope + next, slope + i);
            builder.AddQuad(slope + i, slope + next, front + next, front + i);
            builder.AddTriangle(front + i, front + next, middle);
            builder.AddTriangle(back + next, back + i, behind);
        }

        return builder.ToMesh("Plate");

        // Adds the corners of an outline, clockwise as seen from the front.
        int Outline(float inset, float depth, float outwards)
        {
            var first = builder.VertexCount;
            for (var i = 0; i < 4 * (CornerSteps + 1); i++)
            {
                var quarter = i / (CornerSteps + 1);
                // Each corner has 7 vertices, and dividing by 6 makes them cover both ends of its
                // 90 degrees. Vertices 6 and 7 share the angle of 90 degrees but belong to
                // different corners, so the quad between them forms a straight side.
                var angle = (quarter + (float)(i % (CornerSteps + 1)) / CornerSteps) * MathF.PI / 2;
                var direction = new Vector3(MathF.Sin(angle), MathF.Cos(angle), 0);
                var place = new Vector3(
                    (quarter is 0 or 1 ? 1 : -1) * (width / 2 - corner),
                    (quarter is 0 or 3 ? 1 : -1) * (height / 2 - corner),
                    -depth
                );
                var normal = Vector3.Normalize(direction * outwards - Vector3.UnitZ * (1 - outwards * outwards));
                // The corner must be no smaller than the largest inset, 0.45 of the thickness, or
                // the front ring's corners would turn inside out.
                builder.Add(place + direction * (corner - inset), normal, default, null, Surface.Gloss);
            }

            return first;
        }
    }

    /// <summary>A round wire through points that all lie in one plane facing -z.</summary>
    public static Mesh Wire(Vector3[] points, float radius)
    {
        const int Sides = 8;
        var builder = new MeshBuilder();
        for (var i = 0; i < points.Length; i++)
        {
            // Inner points take their direction from both neighbours, the ends from their only
            // one. Those points must differ, since normalising a zero vector gives NaN.
            var along = Vector3.Normalize(points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)]);
            var across = Vector3.Cross(Vector3.UnitZ, along);
            for (var side = 0; side < Sides; side++)
            {
                var (sine, cosine) = MathF.SinCos(side * MathF.Tau / Sides);
                var normal = across * cosine - Vector3.UnitZ * sine;
                builder.Add(points[i] + normal * radius, normal, default, null, Surface.Gloss);
                if (i > 0)
                {
                    var (a, b) = (i * Sides + side, i * Sides + (side + 1) % Sides);
                    // Joins this ring to the one before, whose indices are lower by Sides. Vertex
                    // b is often added only later in the loop, which works because the quad holds
                    // mere indices.
                    builder.AddQuad(a, b, b - Sides, a - Sides);
                }
            }
        }

        return builder.ToMesh("Wire");
    }

    public static Mesh Ball(float radius)
    {
        const int Around = 24;
        const int Down = 14;
        var builder = new MeshBuilder();
        for (var row = 0; row <= Down; row++)
        {
            var (ring, height) = MathF.SinCos(row * MathF.PI / Down);
            // Runs to Around inclusive, so a row has 25 vertices and its last repeats the place of
            // its first. That is why the vertex above is Around + 1 back.
            for (var i = 0; i <= Around; i++)
            {
                var (sine, cosine) = MathF.SinCos(i * MathF.Tau / Around);
                var normal = new Vector3(sine * ring, height, cosine * ring);
                var vertex = builder.Add(normal * radius, normal, default, null, Surface.Gloss);
                if (row > 0 && i > 0)
                {
                    builder.AddQuad(vertex, vertex - Around - 1, vertex - Around - 2, vertex - 1);
                }
            }
        }

        return builder.ToMesh("Ball");
    }

    /// <summary>Puts a body into the scene, painted in one colour.</summary>
    public static SceneObject Place(string name, Mesh mesh, string color, Vector3 place, Transform? parent = null)
    {
        var body = new SceneObject(name, parent);
        body.Transform.LocalPosition = place;
        body.AddComponent<MeshFilter>(filter => filter.SharedMesh = mesh);
        // The colour goes into the renderer's tint, so bodies of different colours can share one
        // mesh and one material.
        body.AddComponent<MeshRenderer>(renderer =>
            (renderer.SharedMaterial, renderer.Tint) = (Material.Lit, Color.FromHex(color))
        );
        return body;
    }
}
