/*
 * Draws a region's border as a flat ribbon that follows a closed curve, textured with dashes. Add
 * puts the mesh and its material on a child of the region, and Ribbon computes the mesh from half
 * the region's size. At gives the points of the curve, which Flatten pushes out from an oval
 * toward the corners of a box.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;

namespace Zipvale.Content.Missions;

/// <summary>The dashed line around a region of the map: something between an oval and a box.</summary>
internal static class RegionBorder
{
    private const int Points = 160;
    private const float HalfWidth = 9;
    private const float DashAndGap = 56;

    /// <summary>1 gives an oval, 0 a box.</summary>
    private const float Roundness = 0.6f;

    public static MeshRenderer Add(Transform region, Vector2 size)
    {
        var border = ScreenParts.AddGroup(region, "Border");
        border.AddComponent<MeshFilter>(filter => filter.SharedMesh = Ribbon(size / 2));
        return border.AddComponent<MeshRenderer>(static renderer =>
        {
            renderer.SharedMaterial = new Material("Zipvale/Map/ZoneBorder")
            {
                MainTexture = Resources.Load<Texture2D>("Textures/MapSelection/ZoneSelection"),
            };
            renderer.CastsShadow = false;
        });
    }

    private static Mesh Ribbon(Vector2 half)
    {
        var (vertices, uv, triangles) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        var length = 0f;
        // Runs to Points inclusive, so the last pair of vertices repeats the first place. It needs
        // its own texture position, the full length, or the last piece would run the dashes
        // backwards to 0.
        for (var i = 0; i <= Points; i++)
        {
            // The direction comes from both neighbours, which keeps the joints smooth. Points -1
            // and 161 are valid, because the curve is periodic.
            var along = Vector3.Normalize(At(i + 1) - At(i - 1));
            var across = new Vector3(-along.Y, along.X, 0) * HalfWidth;
            length += i == 0 ? 0 : Vector3.Distance(At(i - 1), At(i));
            vertices.AddRange(At(i) - across, At(i) + across);
            uv.AddRange(new Vector2(length, 0), new Vector2(length, 1));
            if (i < Points)
            {
                // Pair i holds vertices 2i and 2i + 1, so these two triangles fill the piece up to
                // the next pair. The last pair starts no piece.
                triangles.AddRange(2 * i, 2 * i + 1, 2 * i + 3, 2 * i, 2 * i + 3, 2 * i + 2);
            }
        }

        // Whole dashes, so that the end meets the beginning.
        var dashesAUnit = new Vector2(MathF.Round(length / DashAndGap) / length, 1);
        // A length of 1300 holds 23.2 dashes, which rounds to 23, so the texture runs from 0 to
        // exactly 23 and each dash is stretched a little.
        return new Mesh
        {
            Name = "Border",
            Vertices = [.. vertices],
            Uv = [.. uv.Select(place => place * dashesAUnit)],
            Triangles = [.. triangles],
        };

        Vector3 At(int point)
        {
            var (sine, cosine) = MathF.SinCos(point * MathF.Tau / Points);
            return new Vector3(Flatten(cosine) * half.X, Flatten(sine) * half.Y, 0);
        }

        // The sign is put back afterwards, because a fractional power of a negative number is NaN.
        // At 45 degrees 0.71 becomes 0.81, which is nearer to the corner; 0 and 1 stay as they
        // are.
        static float Flatten(float value) => MathF.CopySign(MathF.Pow(MathF.Abs(value), Roundness), value);
    }
}
