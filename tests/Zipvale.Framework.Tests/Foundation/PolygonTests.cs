/*
 * Checks how a polygon component turns an outline into triangles, a visible mesh, a collider and
 * point queries. The static triangulation and area functions are tested directly on 2D corners,
 * the component through a scene object that the helper builds. Expected indices and areas rest on
 * one convention: a counterclockwise outline has positive area, while the triangles come out
 * clockwise. Tests that alter a finished polygon show what has to follow, such as a refresh after
 * moving it or switching its rendering on.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class PolygonTests : WorldTest
{
    private static readonly Vector2[] s_square = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];

    /// <summary>
    /// The settings in author are already part of the mesh when AddComponent returns, so tests can
    /// read the mesh without a call to Refresh.
    /// </summary>
    private static Polygon MakePolygon(Action<Polygon>? author = null) =>
        new SceneObject("polygon").AddComponent(author);

    private static List<Vector3> Rectangle(float width, float height) =>
        [new(0, 0, 0), new(width, 0, 0), new(width, height, 0), new(0, height, 0)];

    [Fact]
    public void FillsOutlinesOfBothDirections()
    {
        // Both index lists describe clockwise triangles. Here 3, 2, 1 runs (0,1), (1,1), (1,0),
        // against the direction of the outline.
        Assert.Equal([3, 2, 1, 1, 0, 3], Polygon.Triangulate(s_square)!);
        Vector2[] clockwise = [s_square[0], s_square[3], s_square[2], s_square[1]];
        Assert.Equal([0, 1, 2, 2, 3, 0], Polygon.Triangulate(clockwise)!);
        Assert.Equal((1, -1), (Polygon.ComputeArea(s_square), Polygon.ComputeArea(clockwise)));
    }

    [Fact]
    public void FillsAStarWithTheAreaOfItsOutline()
    {
        // Corners with an even index move out to radius 3 and the others stay at 1, so ten corners
        // are concave and a simple fan from one corner would not do.
        Vector2[] star = [.. Polygon.GenerateUnitCircle(20).Select((corner, i) => corner.XY() * (i % 2 == 0 ? 3 : 1))];

        var indices = Polygon.Triangulate(star)!;

        // A simple outline of n corners splits into n - 2 triangles, so 20 corners give 18.
        Assert.Equal(18 * 3, indices.Length);
        // The filled triangles are clockwise and have negative area, so the sign is turned before
        // they are summed.
        var area = indices.Chunk(3).Sum(corners => -Polygon.ComputeArea([.. corners.Select(index => star[index])]));
        Assert.Equal(Polygon.ComputeArea(star), area, 1e-4f);
    }

    [Fact]
    public void WhatCannotBeFilledHoldsNothing()
    {
        Assert.Null(Polygon.Triangulate(s_square[..2]));
        // The edges (0,0)-(1,1) and (1,0)-(0,1) cross at (0.5, 0.5), which makes the outline a
        // figure of eight. It is refused as a whole: even (0.1, 0.5), which lies within its left
        // half, does not count as inside.
        var eight = MakePolygon(polygon => polygon.Vertices = [new(0, 0, 0), new(1, 1, 0), new(1, 0, 0), new(0, 1, 0)]);

        Assert.False(eight.IsValid);
        Assert.False(eight.IsInside(new(0.1f, 0.5f, 0)));
        Assert.True(float.IsNaN(eight.GetRandomPoint().X));
        Assert.Null(eight.GetComponent<MeshFilter>()!.SharedMesh);
    }

    [Fact]
    public void TrianglesHoldTheirEdges()
    {
        var (a, b, c) = (new Vector2(0, 0), new Vector2(1, 0), new Vector2(0, 1));
        // The point lies exactly on the edge from b to c, where x + y = 1, and still counts as
        // inside. At 0.51 + 0.5 the sum is 1.01 and the point is out.
        Assert.True(Triangle.IsInside(a, b, c, new(0.5f, 0.5f)));
        Assert.False(Triangle.IsInside(a, b, c, new(0.51f, 0.5f)));
        // The same triangle with its corners in clockwise order rejects even an inner point, so
        // callers have to pass them counterclockwise.
        Assert.False(Triangle.IsInside(a, c, b, new(0.2f, 0.2f)));
    }

    [Theory]
    [InlineData(false, false, 2, 1)]
    [InlineData(true, false, 1, 1)]
    [InlineData(true, true, 0, 0)]
    public void TheTextureSpansTheShape(bool isStretched, bool isInverted, float u, float v)
    {
        var polygon = MakePolygon(polygon =>
        {
            polygon.Vertices = Rectangle(2, 1);
            polygon.StretchUV = isStretched;
            polygon.InvertU = polygon.InvertV = isInverted;
        });

        // Entry 2 belongs to the corner (2, 1). Unstretched it keeps (2, 1), stretching brings it
        // to (1, 1), and inverting turns that into 1 - 1 = 0 on both axes.
        Assert.Equal(new Vector2(u, v), polygon.GetComponent<MeshFilter>()!.SharedMesh!.Uv[2]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AThickColliderIsClosedAndFacesOutwards(bool isClockwise)
    {
        var polygon = MakePolygon(polygon =>
        {
            polygon.UseColliderDepth = true;
            if (isClockwise)
            {
                polygon.Vertices.Reverse();
            }
        });
        var mesh = polygon.GetComponent<MeshCollider>()!.Mesh!;

        // The default outline has three corners. Front and back need 2 * 3 = 6 vertices and one
        // triangle each, and the three sides take two triangles each, which makes 8.
        Assert.Equal((6, 8 * 3), (mesh.Vertices.Length, mesh.Triangles.Length));
        Assert.Equal($"{polygon.InstanceId} (Collider)", mesh.Name);
        Assert.Equal(1, mesh.Bounds.Size.Z);
        // In a closed mesh, every edge occurs in both directions.
        var triangles = mesh.Triangles.ToArray().Chunk(3);
        // Neighbouring triangles of equal winding run along their shared edge in opposite
        // directions, so a missing or flipped triangle leaves an edge without its counterpart.
        var edges = triangles.SelectMany(t => new[] { (t[0], t[1]), (t[1], t[2]), (t[2], t[0]) }).ToHashSet();
        Assert.All(edges, edge => Assert.Contains((edge.Item2, edge.Item1), edges));
    }

    [Fact]
    public void PointsAreComparedInTheWorld()
    {
        var polygon = MakePolygon(polygon => polygon.Vertices = Rectangle(2, 1));
        polygon.Transform.Position = new(10, 0, 5);

        // With the polygon at x = 10 the rectangle covers 10 to 12, so 11.9 is inside while the
        // local point (1, 0.5) is not. Depth plays no part, as z = -100 shows.
        Assert.True(polygon.IsInside(new(11.9f, 0.9f, -100)));
        Assert.False(polygon.IsInside(new(1, 0.5f, 0)));
        Assert.Equal(5, polygon.Length);

        // The random points are drawn after a refresh, so they are taken from the outline at its
        // new position.
        polygon.Refresh();
        for (var i = 0; i < 100; i++)
        {
            Assert.True(polygon.IsInside(new(polygon.GetRandomPoint(), 0)));
        }
    }

    [Fact]
    public void SwitchingItOnShowsTheOutlineAsItIsNow()
    {
        var polygon = MakePolygon();
        var renderer = polygon.GetComponent<MeshRenderer>()!;
        Assert.False(renderer.IsEnabled);

        polygon.SetVertice(0, new Vector3(5, 0, 7));
        // Index 3 is one past the three default corners, and the call has to get through without
        // an exception.
        polygon.SetVertice(3, Vector3.Zero);
        polygon.Render = true;

        Assert.True(renderer.IsEnabled);
        // The corner was changed while rendering was off, yet the mesh has it once rendering is
        // on. Its depth of 7 is flattened to 0.
        Assert.Equal(new(5, 0, 0), polygon.GetComponent<MeshFilter>()!.SharedMesh!.Vertices[0]);
    }
}
