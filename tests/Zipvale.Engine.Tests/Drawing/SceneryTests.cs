/*
 * Draws small landscapes and checks shadows, repeatability, the cost of many copies, culling by
 * distance, and the facing of triangles. Landscape sets up the camera, air and sun, and has to
 * come before code that uses Light.Sun. Ball and SmallBall supply cheap objects with a known
 * number of triangles. After Frame has drawn, the tests read pixels or the counters of Graphics,
 * which describe the latest frame.
 */
using System.Numerics;

namespace Zipvale.Engine.Tests.Drawing;

public sealed class SceneryTests : DrawingTest
{
    [Fact]
    public void The_sun_throws_a_shadow_and_the_same_frame_gives_the_same_bytes()
    {
        Landscape();
        // Seen from 30 degrees above, a height of 6 appears about 6 * cos 30 = 5.2 units up in the
        // picture. The ball therefore does not cover its own shadow at the centre.
        Ball(new Vector3(0, 6, 0));
        // A step of zero seconds keeps time still, so the two frames have the same input.
        Frame(0);
        var first = Graphics.ReadPixels();
        Frame(0);

        Assert.Equal(first, Graphics.ReadPixels());
        // The light falls straight down: dark in the middle, bright beside it.
        Assert.True(At(first, 0, 0).G < At(first, 5, 0).G * 0.8f, $"{At(first, 0, 0)} {At(first, 5, 0)}");
    }

    [Fact]
    public void A_low_sun_throws_shadows_from_far_outside_the_picture()
    {
        Landscape();
        var sun = Light.Sun!;
        sun.ShadowDistance = 100;
        sun.Transform.EulerAngles = new Vector3(30, 90, 0);
        // The sun must be turned before its direction is read. At 30 degrees down and 90 to the
        // side, the direction is about (0.87, -0.5, 0), which puts the ball at (-43, 25, 0) with
        // its shadow on the origin. That is within the shadow distance of 100.
        Ball(sun.Direction * -50);
        Frame(0);

        Assert.True(At(0, 0).G < At(0, 3).G * 0.8f, $"{At(0, 0)} {At(0, 3)}");
    }

    [Fact]
    public void Thousands_of_copies_take_few_calls_and_no_memory()
    {
        Landscape();
        var ball = SmallBall();
        var scattered = new SceneObject("Flowers").AddComponent<ScatteredMeshes>(flowers =>
        {
            flowers.Mesh = ball;
            flowers.SharedMaterial = Material.Lit;
        });
        for (var i = 0; i < 4000; i++)
        {
            // Rows of 64 copies run from -32 to 31 in x. The cast to byte wraps after 255, so the
            // tints repeat every 256 copies.
            scattered.Add(new Vector3(i % 64 - 32, 0, i / 64 - 32), i, 0.5f, new Color32((byte)i, 255, 255));
        }

        for (var i = 0; i < 500; i++)
        {
            // Passing the mesh lets the 500 balls share it. Without the argument each would get a
            // mesh of its own.
            Ball(new Vector3(i % 25 - 12, 3, i / 25), ball);
        }

        // Memory that is set up in the first frames must not count, so measuring starts after five
        // of them.
        for (var i = 0; i < 5; i++)
        {
            Frame();
        }

        var before = GC.GetAllocatedBytesForCurrentThread();
        Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // 4000 copies and 500 separate balls have to fit into twelve calls, so one call must draw
        // many of them.
        Assert.InRange(Graphics.DrawCalls, 3, 12);
    }

    [Fact]
    public void Scattered_copies_end_at_their_distance()
    {
        Landscape(hasGround: false);
        var scattered = new SceneObject("Trees").AddComponent<ScatteredMeshes>(trees =>
        {
            trees.Mesh = SmallBall();
            trees.SharedMaterial = Material.Lit;
            trees.CastsShadow = false;
            trees.MaxDistance = 60;
        });
        scattered.Add(new Vector3(0, 0, 0));
        // The camera is 50 units from the origin and looks down at 30 degrees. This copy lies 30
        // units further along its view, so it is 80 away: beyond a limit of 60 and within one of
        // 100.
        scattered.Add(new Vector3(0, -15, 26));
        Frame();
        Assert.Equal(9, Graphics.Triangles);

        scattered.MaxDistance = 100;
        Frame();

        // Eight triangles for each ball, and one for the sky.
        Assert.Equal(17, Graphics.Triangles);
    }

    /// <summary>
    /// One negative scale mirrors the square and turns its winding round, while two cancel out. The
    /// front has to show in all four cases.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(-1, 1)]
    [InlineData(1, -1)]
    [InlineData(-1, -1)]
    public void Scattered_copies_show_their_front_where_they_are_now(float objectScale, float copyScale)
    {
        FlatCamera();
        var square = Square(Color.White, default).GetComponent<MeshFilter>()!;
        // The square lends its mesh and must not be drawn itself.
        square.SceneObject.SetActive(false);
        var signs = new SceneObject("Signs").AddComponent<ScatteredMeshes>(signs =>
            (signs.Mesh, signs.SharedMaterial) = (square.SharedMesh, Material.Bright)
        );
        signs.Transform.LocalScale = new Vector3(objectScale, 1, 1);
        signs.Add(new Vector3(0, 2, 0));
        Frame();

        // The placement is overwritten in place after a frame has been drawn. A stale copy would
        // still show at y = 2.
        signs.Placements[0] = new(new Vector3(0, -2, 0), Quaternion.Identity, new(copyScale, 1, 1), Color32.White);
        Frame();
        Assert.Equal((0, true), (At(0, 2).G, At(0, -2).G > 100));
    }

    [Fact]
    public void A_models_nose_points_along_z_and_its_parts_keep_their_names()
    {
        var train = SceneObject.Copy(Resources.Load<SceneObject>("Models/Trains/Voren")!);
        var body = train.Transform.Find("Body")!.SceneObject.GetComponent<MeshRenderer>()!;
        var mesh = Resources.Load<Mesh>("Models/Trains/Voren")!;

        Assert.True(body.Bounds.Size.Z > body.Bounds.Size.X);
        Assert.Contains(Surface.Metal, mesh.Surfaces.ToArray());
        Assert.Contains(Surface.Gloss, mesh.Surfaces.ToArray());
        // The same path loads as a tree of objects or as one mesh. The mesh covers more than the
        // body, so it has more vertices.
        Assert.True(mesh.Vertices.Length > body.SceneObject.GetComponent<MeshFilter>()!.SharedMesh!.Vertices.Length);
        var (a, b, c) = (mesh.Triangles[0], mesh.Triangles[1], mesh.Triangles[2]);
        var facing = Vector3.Cross(mesh.Vertices[b] - mesh.Vertices[a], mesh.Vertices[c] - mesh.Vertices[a]);
        // The winding and the stored normal must agree. A model mirrored without turning its
        // triangles round would give a negative product.
        Assert.True(Vector3.Dot(facing, mesh.Normals[a]) > 0);
    }

    /// <summary>A lawn in the sun at noon, seen from the front and a little above.</summary>
    private static void Landscape(bool hasGround = true)
    {
        var camera = FlatCamera("Camera", camera => camera.ClearMode = ClearMode.Sky);
        camera.Transform.EulerAngles = new Vector3(30, 0, 0);
        // Stepping back along its own view keeps the origin in the middle of the picture, so the
        // rotation has to be set first.
        camera.Transform.Position = camera.Transform.Forward * -50;
        new SceneObject("Air").AddComponent<Atmosphere>();
        new SceneObject("Sun").AddComponent<Light>().Transform.EulerAngles = new Vector3(90, 0, 0);
        if (hasGround)
        {
            var ground = Square(Color.FromHex("5FA548"), Vector3.Zero, 100, Material.Lit);
            ground.Transform.EulerAngles = new Vector3(90, 0, 0);
        }
    }

    private static void Ball(Vector3 position, Mesh? mesh = null)
    {
        var ball = new SceneObject("Ball");
        ball.Transform.Position = position;
        ball.AddComponent<MeshFilter>(filter => filter.SharedMesh = mesh ?? SmallBall());
        ball.AddComponent<MeshRenderer>(renderer => renderer.SharedMaterial = Material.Lit);
    }

    /// <summary>Creates a ball of eight triangles, two units wide.</summary>
    private static Mesh SmallBall()
    {
        var mesh = new Mesh
        {
            Vertices = [new(-1, 0, 0), new(1, 0, 0), new(0, -1, 0), new(0, 1, 0), new(0, 0, -1), new(0, 0, 1)],
            Triangles = [4, 0, 3, 4, 3, 1, 4, 1, 2, 4, 2, 0, 5, 3, 0, 5, 1, 3, 5, 2, 1, 5, 0, 2],
        };
        mesh.RecalculateNormals();
        return mesh;
    }
}
