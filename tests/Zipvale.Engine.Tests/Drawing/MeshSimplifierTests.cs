/*
 * Checks how far a flat grid of triangles can be thinned out before its area, outline or colour
 * border suffers, and when a changing mesh stops getting new levels. Sheet builds the grid, the
 * simplifier returns levels from fine to coarse, and AreaOf measures a level's triangles, whose
 * indices still point into the sheet's own vertices.
 */
using System.Numerics;

namespace Zipvale.Engine.Tests.Drawing;

public sealed class MeshSimplifierTests : WorldTest
{
    private const int Side = 20;

    /// <summary>
    /// The outline has 4 * 20 = 80 points, and a polygon of 80 points takes at least 80 - 2 = 78
    /// triangles. Without it, two triangles can cover a side.
    /// </summary>
    [Theory]
    [InlineData(1, false, 2, 12)]
    [InlineData(1, true, 4 * Side - 2, 6 * Side)]
    [InlineData(2, false, 4, 24)]
    public void AFlatSheetKeepsItsAreaAndIfAskedEveryPointOfItsOutline(
        int sides,
        bool keepsOutline,
        int least,
        int most
    )
    {
        var sheet = Sheet(static x => x, static _ => Color.White, sides);
        sheet.KeepsOutline = keepsOutline;
        var coarsest = new MeshSimplifier().Simplify(sheet)[^1].Triangles;
        Assert.InRange(coarsest.Length / 3, least, most);
        // The back of a two-sided sheet winds the other way, so without Abs its area would cancel
        // the front's.
        Assert.Equal(sides * Side * Side, coarsest.Chunk(3).Sum(triangle => MathF.Abs(AreaOf(sheet, triangle))), 2);
    }

    [Fact]
    public void ASharpLineBetweenTwoColoursStaysSharp()
    {
        // Two rows of vertices lie close together, as at the rim of an iris.
        var sheet = Sheet(static x => x == 11 ? 10.02f : x, static x => x <= 10 ? Color.White : Color.Black);
        var level = new MeshSimplifier().Simplify(sheet).Last(static level => level.Error < 0.2f);
        var blurred = level.Triangles.Chunk(3).Where(triangle => triangle.DistinctBy(i => sheet.Colors[i]).Count() > 1);
        Assert.InRange(level.Triangles.Length, 3, sheet.Triangles.Length / 5);
        // The strip between the colours starts with an area of 0.02 * 20 = 0.4. Mixed triangles
        // may grow to 4, a blur 0.2 wide on average.
        Assert.InRange(blurred.Sum(triangle => AreaOf(sheet, triangle)), 0, 0.2f * Side);
    }

    [Fact]
    public void AMeshThatKeepsChangingIsLeftAlone()
    {
        var sheet = Sheet(static x => x, static _ => Color.White);
        var seen = new List<bool>();
        for (var i = 0; i < 3; i++)
        {
            seen.Add(sheet.Levels.Update());
            sheet.RecalculateNormals();
        }

        Assert.Equal([true, true, false], seen);
    }

    /// <summary>
    /// The result is signed: positive if the triangle winds to face up, negative if it faces down.
    /// It holds for meshes in the XZ plane.
    /// </summary>
    private static float AreaOf(Mesh mesh, int[] triangle)
    {
        var first = mesh.Vertices[triangle[0]];
        return Vector3.Cross(mesh.Vertices[triangle[1]] - first, mesh.Vertices[triangle[2]] - first).Y / 2;
    }

    private static Mesh Sheet(Func<int, float> place, Func<int, Color> color, int sides = 1)
    {
        var sheet = new MeshBuilder();
        for (var x = 0; x <= Side; x++)
        {
            for (var z = 0; z <= Side; z++)
            {
                var corner = sheet.Add(new Vector3(place(x), 0, z), Vector3.UnitY, default, color(x), Surface.Chalk);
                if (x > 0 && z > 0)
                {
                    // A column has Side + 1 = 21 vertices, so the neighbour at x - 1 lies 21
                    // indices back. Corner 22 gives the quad 0, 1, 22, 21.
                    sheet.AddQuad(corner - Side - 2, corner - Side - 1, corner, corner - 1);
                    if (sides == 2)
                    {
                        sheet.AddQuad(corner, corner - Side - 1, corner - Side - 2, corner - 1);
                    }
                }
            }
        }

        return sheet.ToMesh();
    }
}
