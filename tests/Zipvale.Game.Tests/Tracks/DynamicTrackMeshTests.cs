/*
 * Bakes rails and props along two joined paths and checks where the results lie. The first path
 * runs straight for 100 units and the second leaves its end at 45 degrees, so the joint shows
 * whether borders and spacing carry over. Sweep adds rails and MeshOf supplies the track mesh of a
 * path, which keeps the rails and the props. Rails appear with RefreshMesh and props with
 * BakeProps or BakeVisual, so the tests configure first and build afterwards.
 */
using System.Numerics;
using Xunit;
using Zipvale.Engine;
using Zipvale.Tests;

namespace Zipvale.Game.Tests.Tracks;

public sealed class DynamicTrackMeshTests : WorldTest
{
    private static readonly Vector3 s_joint = new(0, 0, 100);

    /// <summary>
    /// An open profile, 2 units wide and 1 high, centred on the path.
    /// </summary>
    private readonly Mesh _section = new()
    {
        Vertices = [new(-1, 0, 0), new(-1, 1, 0), new(1, 1, 0), new(1, 0, 0)],
        Triangles = [0, 2, 1, 0, 3, 2],
    };

    private readonly DynamicMeshTrackPath _first;
    private readonly DynamicMeshTrackPath _second;

    public DynamicTrackMeshTests()
    {
        _first = TrackGraph.Straight("first", Vector3.Zero, s_joint, "second");
        _second = TrackGraph.Straight("second", s_joint, new(100, 0, 200), "first");
    }

    [Fact]
    public void MeshesOfOneSectionMeetWhereTheirPathsDo()
    {
        var before = Sweep(_first, _section);
        var after = Sweep(_second, _section);
        // The clone has the same shape but is another object, so these rails do not count as a
        // continuation of the first path's rails and keep a border of their own.
        var other = Sweep(_second, (Mesh)_section.Clone());
        _first.RefreshMesh();
        _second.RefreshMesh();

        var ends = before.GetBorderVertices(true, startBorder: false).Select(static vertex => vertex.Position);
        var starts = after.GetBorderVertices(true, startBorder: true).Select(static vertex => vertex.Position);
        Assert.All(ends.Zip(starts), static pair => Assert.True(pair.First.IsNear(pair.Second)));
        // The shared border lies halfway between the directions of the two paths.
        Assert.Equal(0.64f, ends.Max(static end => end.X), 0.01f);
        Assert.Equal(0.53f, other.GetBorderVertices(true, true).Max(static vertex => vertex.Position.X), 0.01f);
    }

    [Fact]
    public void PropsGoOnOverAJointAndLeaveGapsFree()
    {
        var post = Prop();
        // A post is 2 units long and 28 apart from the next, so one is due every 30 units. The one
        // at 30 falls into the gap between 25 and 50 and is left out, while 60 and 90 keep their
        // places.
        MeshOf(_first)._trackProps = [new(post, 28, EndRatio: 0.25f), new(post, 28, StartRatio: 0.5f)];
        MeshOf(_second)._trackProps = [new(post, 28)];
        // The second bake must replace the props of the first, or each place would appear twice
        // below.
        for (var bakes = 0; bakes < 2; bakes++)
        {
            foreach (var _ in RaceLane.BakeVisual([_first, _second])) { }
        }

        Assert.Equal([0, 60, 90], Batches(_first).SelectMany(static batch => batch.Placements).Select(Place));
        // The next post stands 20 units beyond the joint, on a path that runs diagonally.
        Assert.Equal(100 + 20 / MathF.Sqrt(2), Batches(_second)[0].Placements[0].Position.Z, 0.01f);
    }

    [Fact]
    public void PropsAreDrawnInBatchesUnlessEachIsToBeAnObject()
    {
        // The prop's own offset is switched on and must win over the offset of (9, 9, 9) given
        // with the track.
        var post = Prop();
        (post._overrideTrackOffset, post._trackOffsetOverride) = (true, new Vector3(5, 1, 0));
        var mesh = MeshOf(_first);
        mesh._trackProps = [new(post, 0.25f, TrackOffset: new Vector3(9, 9, 9))];

        mesh.BakeProps([]);
        // With a length of 2 and a distance of 0.25 there is a post every 2.25 units. The last
        // that fits into 100 stands at 44 * 2.25 = 99, which makes 45 posts, in batches of at most
        // 20.
        Assert.Equal([20, 20, 5], Batches(_first).Select(static batch => batch.Placements.Count));
        Assert.True(Batches(_first)[0].Placements[0].Position.IsNear(new(5, 1, 0)));

        // Baking again without combining must remove the batches and create one object for each of
        // the same 45 places.
        mesh._combineProps = false;
        mesh.BakeProps([]);
        Assert.Empty(Batches(_first));
        var copies = mesh.SceneObject.GetComponentsInChildren<TrackProp>();
        Assert.Equal(45, copies.Count);
        Assert.Equal(99, copies[^1].Transform.Position.Z, 0.01f);
    }

    [Fact]
    public void ACopiedPieceBendsItsOwnRailsAndReplacesItsOwnProps()
    {
        var post = Prop();
        post._tints = [Color32.White, default];
        Sweep(_first, _section);
        MeshOf(_first)._trackProps = [new(post, 31)];
        MeshOf(_first).BakeProps([]);
        _first.RefreshMesh();
        var before = EndOf(_first);

        // The copy is made after rails and props were built, so it begins with copies of both. If
        // it still shared a mesh with its source, the changes below would bend the source too.
        var copy = SceneObject.Copy(_first);
        copy.EndAnchor!.Transform.Position = new Vector3(50, 0, 100);
        // Moving the anchor alone is not enough: the path takes over its new end here, before the
        // mesh is rebuilt.
        copy.AssignAnchorsToPath();
        MeshOf(copy)
            .MeshExtrusionRenderers.ForEach(static data =>
                ((ZVLMeshExtrusionRenderer)data.MeshExtrusionRenderer).ClearMesh()
            );
        copy.RefreshMesh();
        MeshOf(copy).BakeProps([]);

        Assert.Equal(before, EndOf(_first));
        // The measured vertex lies at the edge of the profile, up to 1 unit from the middle of the
        // path, hence the tolerance.
        Assert.Equal(50, EndOf(copy), 2f);
        // Posts stand every 33 units, at 0, 33, 66 and 99. The copy is about 112 units long, so
        // there are still four, and the two tints alternate. A batch left over from the source
        // would make a second one.
        var props = Assert.Single(Batches(copy)).Placements;
        Assert.Equal([Color32.White, default, Color32.White, default], props.Select(static at => at.Tint));

        static float EndOf(DynamicMeshTrackPath path) =>
            MeshOf(path).MeshExtrusionRenderers[0].MeshExtrusionRenderer.GetBorderVertices(true, false)[0].Position.X;
    }

    /// <summary>
    /// Rounds to whole units, so that places can be compared exactly.
    /// </summary>
    private static float Place(ScatteredMesh copy) => MathF.Round(copy.Position.Z);

    private static List<ScatteredMeshes> Batches(TrackPath path) =>
        path.SceneObject.GetComponentsInChildren<ScatteredMeshes>();

    /// <summary>
    /// Adds the track mesh on the first call and links it with the path in both directions. Later
    /// calls return the same component, so the tests can set its fields step by step.
    /// </summary>
    private static DynamicTrackMesh MeshOf(DynamicMeshTrackPath path)
    {
        if (path.PathRenderer == null)
        {
            path._pathRenderer = path.AddComponent<DynamicTrackMesh>(mesh => mesh._path = path);
        }

        return (DynamicTrackMesh)path.PathRenderer!;
    }

    private static MeshExtrusionRenderer Sweep(DynamicMeshTrackPath path, Mesh section)
    {
        var renderer = new SceneObject("Rails", path.Transform).AddComponent<ZVLMeshExtrusionRenderer>(renderer =>
            renderer._silhouetteShape = section
        );
        MeshOf(path)._meshExtrusionRenderers.Add(new TrackMeshData(renderer));
        return renderer;
    }

    /// <summary>Creates a prop that is 2 units long.</summary>
    private TrackProp Prop()
    {
        var post = new SceneObject("Post");
        post.SetActive(false);
        post.AddComponent<MeshFilter>(filter => filter.SharedMesh = _section);
        post.AddComponent<MeshRenderer>(static renderer => renderer.SharedMaterial = Material.Lit);
        // The distance between the two anchors is the length of the prop: Back stays at the origin
        // and Front moves 2 units ahead.
        var (back, front) = (new SceneObject("Back", post.Transform), new SceneObject("Front", post.Transform));
        front.Transform.LocalPosition = new Vector3(0, 0, 2);
        return post.AddComponent<TrackProp>(prop =>
            (prop._lenghtAnchorA, prop._lenghtAnchorB) = (back.Transform, front.Transform)
        );
    }
}
