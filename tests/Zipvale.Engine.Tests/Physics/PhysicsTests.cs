using System.Numerics;

namespace Zipvale.Engine.Tests.Queries;

public sealed class PhysicsTests : WorldTest
{
    private readonly List<RayHit> _hits = [];

    [Fact]
    public void A_ray_meets_every_box_in_its_way_the_nearest_first_even_flat_and_turned_ones()
    {
        Box("Far", new Vector3(0, 0, 30));
        Box("Flat", new Vector3(0, 0, 10), new Vector3(2, 2, 0));
        Box("Turned", new Vector3(0, 0, 20)).Transform.EulerAngles = new Vector3(0, 45, 0);
        Box("Squashed", new Vector3(0, 0, 15)).Transform.LocalScale = new Vector3(1, 1, 0);
        Box("Broken", new Vector3(0, 0, 5)).Transform.LocalScale = new Vector3(float.NaN);
        Box("Beside", new Vector3(3, 0, 5));
        Box("Off", new Vector3(0, 0, 5)).IsEnabled = false;
        Box("Hidden", new Vector3(0, 0, 5)).SceneObject.SetActive(false);
        Box("Other layer", new Vector3(0, 0, 5)).SceneObject.Layer = 4;

        Physics.CastAll(new Ray(Vector3.Zero, Vector3.UnitZ), _hits, layerMask: ~(1 << 4));

        Assert.Equal(["Flat", "Squashed", "Turned", "Far"], _hits.Select(hit => hit.Collider.Name));
        Assert.Equal(10, _hits[0].Distance);
        Assert.Equal(20 - MathF.Sqrt(0.5f), _hits[2].Distance, 4);
        Assert.Equal(-Vector3.UnitZ, _hits[3].Normal);
    }

    [Fact]
    public void Queries_see_an_object_where_it_is_now()
    {
        var box = Box("Box", new Vector3(0, 0, 10));
        var ray = new Ray(Vector3.Zero, Vector3.UnitZ);
        Assert.True(Physics.Cast(ray, out _));

        box.Transform.Position = new Vector3(0, 5, 10);

        Assert.False(Physics.Cast(ray, out _));
        Assert.Equal(new Vector3(0, 5, 10), box.Bounds.Center);
        box.Transform.Position = new Vector3(0, 0, 12);
        Assert.True(Physics.Cast(ray, out var hit));
        Assert.Equal(new Vector3(0, 0, 11.5f), hit.Point);
        Assert.False(Physics.Cast(ray, out _, maxDistance: 11));
    }

    [Fact]
    public void A_ray_meets_the_nearest_front_side_of_a_surface()
    {
        // Steps that climb along x. They have more triangles than one leaf of the collider's search tree holds.
        var steps = new MeshBuilder();
        for (var i = 0; i < 50; i++)
        {
            steps.AddQuad(
                steps.Add(new Vector3(i, i, -1)),
                steps.Add(new Vector3(i, i, 1)),
                steps.Add(new Vector3(i + 1, i, 1)),
                steps.Add(new Vector3(i + 1, i, -1))
            );
        }

        var stairs = new SceneObject("Stairs").AddComponent<MeshCollider>(stairs => stairs.Mesh = steps.ToMesh());
        stairs.Transform.Position = new Vector3(100, 0, 0);
        stairs.Transform.LocalScale = new Vector3(1, 2, 1);

        Assert.True(Physics.Cast(new Ray(new Vector3(137.5f, 200, 0.5f), -Vector3.UnitY), out var hit));
        Assert.Equal(126, hit.Distance, 3);
        Assert.True(hit.Normal.IsNear(Vector3.UnitY));
        Assert.False(Physics.Cast(new Ray(new Vector3(137.5f, -5, 0.5f), Vector3.UnitY), out _));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_ray_straight_down_finds_the_ground_everywhere_even_if_that_is_mirrored(float scale)
    {
        var squares = new MeshBuilder();
        for (var (x, z) = (0, 0); x < 6; (x, z) = z < 5 ? (x, z + 1) : (x + 1, 0))
        {
            squares.AddQuad(
                squares.Add(new Vector3(x, 0, z)),
                squares.Add(new Vector3(x, 0, z + 1)),
                squares.Add(new Vector3(x + 1, 0, z + 1)),
                squares.Add(new Vector3(x + 1, 0, z))
            );
        }

        var ground = new SceneObject("Ground").AddComponent<MeshCollider>(ground => ground.Mesh = squares.ToMesh());
        ground.Transform.LocalScale = new Vector3(scale, 1, 1);

        for (var i = 0; i < 7 * 7; i++)
        {
            var place = new Vector3(i / 7 * scale, 5, i % 7);
            Assert.True(Physics.Cast(new Ray(place, -Vector3.UnitY), out var hit), $"{place}");
            Assert.True(hit.Normal.IsNear(Vector3.UnitY));
        }
    }

    [Fact]
    public void Flat_colliders_are_found_at_a_point_whatever_their_depth()
    {
        var box = new SceneObject("Box").AddComponent<BoxCollider2D>(box => box.Offset = new Vector2(1, 0));
        box.Transform.Position = new Vector3(0, 0, 40);
        box.Transform.EulerAngles = new Vector3(0, 0, 90);
        new SceneObject("Arrow").AddComponent<PolygonCollider2D>(arrow =>
            arrow.Points = [new(0, 0), new(2, 2), new(4, 0), new(2, 1)]
        );

        Assert.Equal(["Box"], At(0, 1.4f));
        Assert.Equal(["Box", "Arrow"], At(0.4f, 0.5f).Concat(At(2, 1.5f)));
        Assert.Empty(At(2, 0.5f));

        static IEnumerable<string> At(float x, float y)
        {
            var found = new List<Collider2D>();
            Physics.FindAt(new Vector2(x, y), found);
            return found.Select(collider => collider.Name);
        }
    }

    [Fact]
    public void A_volume_tells_who_comes_and_goes()
    {
        var volume = Box("Volume", Vector3.Zero, new Vector3(4));
        volume.IsTrigger = true;
        var diary = volume.AddComponent<Diary>();
        var train = Box("Train", new Vector3(10, 0, 0));
        var ball = new SceneObject("Ball").AddComponent<SphereCollider>();
        ball.Transform.Position = new Vector3(2.3f, 2.3f, 2.3f);
        Frame();
        Assert.Empty(diary.Lines);

        train.Transform.Position = new Vector3(2.6f, 0, 0);
        // Only because it is turned, the train reaches into the volume with one edge.
        train.Transform.EulerAngles = new Vector3(0, 45, 0);
        Frame();
        Frame();
        ball.Transform.Position = new Vector3(2.2f, 2.2f, 2.2f);
        train.Transform.Position = new Vector3(2.8f, 0, 0);
        Frame();
        ball.SceneObject.SetActive(false);
        Frame();

        Assert.Equal(["+Train", "-Train", "+Ball", "-Ball"], diary.Lines);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void A_flat_volume_is_entered_only_by_what_touches_it(float size, float scale)
    {
        var volume = Box("Volume", Vector3.Zero, new Vector3(10, size, 10));
        volume.IsTrigger = true;
        volume.Transform.LocalScale = new Vector3(1, scale, 1);
        volume.Transform.EulerAngles = new Vector3(35, 20, 30);
        var diary = volume.AddComponent<Diary>();
        Box("Above", volume.Transform.Up * 2);
        Box("Within", volume.Transform.Up * 0.4f + volume.Transform.Right * 3);
        Frame();
        Assert.Equal(["+Within"], diary.Lines);
    }

    [Fact]
    public void A_listener_may_destroy_any_volume()
    {
        var guests = new[] { Box("Guest", Vector3.Zero), Box("Guest", Vector3.Zero) };
        var volumes = new[] { Box("First", Vector3.Zero), Box("Second", Vector3.Zero), Box("Third", Vector3.Zero) };
        var diaries = Array.ConvertAll(volumes, static volume => volume.AddComponent<Diary>());
        Array.ForEach(volumes, static volume => volume.IsTrigger = true);
        Frame();

        diaries[0].Left = () => EngineObject.DestroyNow(volumes[1]);
        diaries[2].Left = () => EngineObject.DestroyNow(volumes[2]);
        Array.ForEach(guests, static guest => guest.Transform.Position = new Vector3(9));
        Frame();
        Assert.Equal([4, 2, 3], diaries.Select(static diary => diary.Lines.Count));
        Assert.Empty(Logged);
    }

    private static BoxCollider Box(string name, Vector3 position, Vector3? size = null)
    {
        var box = new SceneObject(name).AddComponent<BoxCollider>(box => box.Size = size ?? Vector3.One);
        box.Transform.Position = position;
        return box;
    }

    private sealed class Diary : Component, ITriggerListener
    {
        public List<string> Lines { get; } = [];

        public Action? Left { get; set; }

        public void OnTriggerEntered(Collider other) => Lines.Add("+" + other.Name);

        public void OnTriggerLeft(Collider other)
        {
            Lines.Add("-" + other.Name);
            Left?.Invoke();
        }
    }
}
