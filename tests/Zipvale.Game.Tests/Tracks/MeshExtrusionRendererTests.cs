/*
 * Checks the component that draws a track section along a path, both with the mesh it builds
 * itself and with a ready one from the resources. Draw puts the renderer on a new object and hands
 * it a path and a section, mostly Plank, and the tests then read the resulting mesh. The test of
 * the ready mesh also sets the device scores, starts the services and lets frames pass before it
 * looks.
 */
using System.Numerics;
using Xunit;
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Tracks;

public sealed class MeshExtrusionRendererTests : GameTest
{
    /// <summary>
    /// The placeholder takes the name of the path's scene, and the last part matches the _meshName
    /// that Draw sets.
    /// </summary>
    private const string FineMesh = "Meshes/Tracks/{0}/HD/Rails";

    private static readonly Color32 s_blue = new(0, 0, 255);

    /// <summary>A section, 3 wide and 1 high. Its two triangles share the edge between the corners 0 and 2.</summary>
    private static Mesh Plank =>
        new()
        {
            Vertices = [new(-1.5f, 0, 0), new(-1.5f, 1, 0), new(1.5f, 1, 0), new(1.5f, 0, 0)],
            Colors = [Color32.White, s_blue, s_blue, Color32.White],
            Triangles = [0, 2, 1, 0, 3, 2],
        };

    [Fact]
    public void OnlyTheOutlineIsDrawnAndItFacesOutwardsWithItsOwnColours()
    {
        // The path runs along x, so that no result is right by chance.
        var path = TrackGraph.Straight("path", new(100, 0, 0), new(200, 0, 0));
        // Half of a path from x 100 to x 200 ends at x 150, the far bound expected below.
        var renderer = Draw(path, Plank, endRatio: 0.5f);

        var mesh = renderer.Mesh!;
        // Three rings of four corners, each corner once for either face beside it. Four faces join neighbouring rings.
        Assert.Equal(3 * 4 * 2, mesh.Vertices.Length);
        Assert.Equal(2 * 4 * 6, mesh.Triangles.Length);
        // The section comes out at half its size: 1.5 to either side becomes 0.75, and a height of
        // 1 becomes 0.5.
        Assert.True(mesh.Bounds.Min.IsNear(new(100, 0, -0.75f)));
        Assert.True(mesh.Bounds.Max.IsNear(new(150, 0.5f, 0.75f)));
        for (var i = 0; i < mesh.Vertices.Length; i++)
        {
            Assert.True(Vector3.Dot(mesh.Normals[i], mesh.Vertices[i] - mesh.Bounds.Center) > 0);
            // 0.25 is the middle of the drawn height, so it parts the blue upper corners from the
            // white lower ones.
            Assert.Equal(mesh.Vertices[i].Y > 0.25f ? s_blue : Color32.White, mesh.Colors[i]);
        }

        Assert.Equal([0, 1, 2, 3, 4, 5, 6, 7], renderer.GetBorderVertices(false, true).Select(static v => v.Index));
        // A ring takes 8 vertices, so the third and last one begins at 2 * 8 = 16.
        Assert.Equal(16, renderer.GetBorderVertices(false, false)[0].Index);
    }

    [Fact]
    public void NormalsOfTheSectionTurnWithTheTrack()
    {
        // Plank makes a new mesh at each read, so the normals must go onto one kept copy.
        var section = Plank;
        section.Normals = Enumerable.Repeat(Vector3.UnitX, 4).ToArray();
        var renderer = Draw(TrackGraph.Straight("path", Vector3.Zero, new(100, 0, 0)), section);
        Assert.All(renderer.Mesh!.Normals.ToArray(), static normal => Assert.True(normal.IsNear(-Vector3.UnitZ)));
    }

    [Theory]
    [InlineData(60, true)]
    [InlineData(7, false)]
    public void FastDevicesTakeTheFineMeshThatLiesReady(int renderScore, bool isTaken)
    {
        (BenchmarkStatistics.LoadScore, BenchmarkStatistics.RenderScore) = (100, renderScore);
        StartServices();
        var path = TrackGraph.Straight("path", Vector3.Zero, new(100, 0, 0));
        var fine = new Mesh { Vertices = [Vector3.Zero] };
        var resource = string.Format(FineMesh, path.SceneObject.Scene.Name);
        Resources.Register(resource, () => fine);

        var renderer = Draw(path, Plank);
        // Kept before the frames run, because the ready mesh may take its place during them.
        var built = renderer.Mesh;
        Frames(2);

        Assert.Equal(isTaken ? fine : built, renderer.Filter.SharedMesh);
        // UpdateMesh keeps an existing mesh until it is cleared.
        renderer.UpdateMesh();
        Assert.Equal(isTaken ? fine : built, renderer.Mesh);
        renderer.ClearMesh();
        renderer.UpdateMesh();
        // The fine mesh has a single vertex, so an equal count shows that the section was extruded
        // anew.
        Assert.Equal(built!.Vertices.Length, renderer.Mesh!.Vertices.Length);
        Resources.Withdraw(resource);
    }

    private static ZVLMeshExtrusionRenderer Draw(TrackPath path, Mesh section, float endRatio = 1) =>
        new SceneObject("Track").AddComponent<ZVLMeshExtrusionRenderer>(renderer =>
        {
            (renderer._silhouetteShape, renderer._path) = (section, path);
            renderer._endRatio = endRatio;
            renderer._trackDefinition = 0.04f;
            renderer._meshName = "Rails";
        });
}
