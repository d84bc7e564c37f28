/*
 * Checks extrusion and the placing of props without the renderer component. The first test follows
 * a section from its outline edges to the finished surface. The second carries the spacing of
 * props from one path to the next.
 */
using System.Numerics;
using Xunit;
using Zipvale.Engine;
using Zipvale.Tests;

namespace Zipvale.Game.Tests.Tracks;

public sealed class MeshExtrusionTests : WorldTest
{
    /// <summary>4 wide and 1 high, of two triangles that share the edge between the corners 0 and 2.</summary>
    private static readonly Mesh s_plank = new()
    {
        Vertices = [new(-2, 0, 0), new(-2, 1, 0), new(2, 1, 0), new(2, 0, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };

    [Fact]
    public void Only_the_outline_of_a_section_is_drawn_and_it_faces_outwards()
    {
        // The edge between 0 and 2 belongs to both triangles and drops out. The four edges that
        // occur once remain, in order round the section.
        Assert.Equal([(0, 1), (1, 2), (2, 3), (3, 0)], MeshExtrusion.ProcessSilhouetteShape(s_plank.Triangles));

        var surface = new MeshBuilder();
        var path = TrackGraph.Straight("path", new(0, 0, 100), new(0, 0, 200));
        new MeshExtrusion(path, s_plank).AddTo(surface, 0, 0.5f);
        var plank = surface.ToMesh();

        // The section keeps its full size here, and half of the path from z 100 to z 200 ends at
        // 150.
        Assert.Equal(new Vector3(-2, 0, 100), plank.Bounds.Min);
        Assert.Equal(new Vector3(2, 1, 150), plank.Bounds.Max);
        var middle = plank.Bounds.Center;
        for (var i = 0; i < plank.Vertices.Length; i++)
        {
            Assert.True(Vector3.Dot(plank.Normals[i], plank.Vertices[i] - middle) > 0);
        }
    }

    [Fact]
    public void Props_go_on_over_a_joint_and_leave_gaps_free()
    {
        var prop = new SceneObject("Sleepers").AddComponent<TrackProp>(static prop => prop._spacingOnTrack = 30);
        var first = TrackGraph.Straight("first", Vector3.Zero, new(0, 0, 100));
        var second = TrackGraph.Straight("second", new(0, 0, 100), new(0, 0, 200));

        // The free stretches are 0 to 25 and 50 to 100. Of the places 0, 30, 60 and 90, the one at
        // 30 falls into the gap. The next would be 120, so 20 is carried into the second path.
        var carried = prop.PlaceAlong(first, [(0, 0.25f), (0.5f, 1)], 0);
        carried = prop.PlaceAlong(second, [(0, 1)], carried);

        var places = prop.GetComponent<ScatteredMeshes>()!
            .Placements.Select(static copy => MathF.Round(copy.Position.Z));
        Assert.Equal([0, 60, 90, 120, 150, 180], places);
        // After 180 the next prop would stand at 210, which is 10 beyond the end of the second
        // path.
        Assert.Equal(10, carried, 0.01f);
    }
}
