/*
 * Checks how cameras share the picture: their order, viewports, layers, targets, effects, hooks
 * and projections. Tests set up cameras and squares through the helpers of DrawingTest, run a
 * frame or call Draw, and then read pixels. Hooks and flags on Camera, Screen and Graphics are
 * static and outlast a test, so the tests that set them also take them back.
 */
using System.Numerics;

namespace Zipvale.Engine.Tests.Drawing;

public sealed class CameraTests : DrawingTest
{
    private static readonly Color32 s_red = new(255, 0, 0);
    private static readonly Color32 s_green = new(0, 255, 0);
    private static readonly Color32 s_blue = new(0, 0, 255);

    [Fact]
    public void Cameras_draw_by_depth_into_their_viewports_and_only_their_layers()
    {
        // Created first but drawn last because of its depth. Its viewport is the right half, 80
        // pixels or 8 units wide, so the world's origin appears at x = 4 in the picture.
        FlatCamera(
            "Above",
            camera =>
            {
                camera.Depth = 5;
                camera.Viewport = new Rect(0.5f, 0, 0.5f, 1);
                camera.BackgroundColor = s_blue;
                camera.LayerMask = 1 << 3;
            }
        );
        FlatCamera("Below", camera => camera.LayerMask = 1);
        Square(s_red, new Vector3(-4, 0, 0));
        Square(s_green, Vector3.Zero, 2).SceneObject.Layer = 3;

        Frame();

        AssertNear(s_red, At(-4, 0));
        // The green square reaches from -1 to 1 in the world, so it would show here if the lower
        // camera drew layer 3.
        AssertNear(new Color32(0, 0, 0), At(-0.5f, 0));
        // In the right half this pixel shows world x = -3, where the red square lies. Blue proves
        // that the layer mask leaves it out.
        AssertNear(s_blue, At(1, 0));
        AssertNear(s_green, At(4, 0));
    }

    [Fact]
    public void The_picture_stays_when_every_camera_is_off_and_a_disabled_one_draws_on_demand()
    {
        var camera = FlatCamera();
        var square = Square(s_red, Vector3.Zero);
        Frame();
        camera.IsEnabled = false;
        square.Tint = s_green;
        Frame();
        // The new tint is not visible yet, because no enabled camera has drawn since it was set.
        AssertNear(s_red, At(0, 0));

        camera.Draw();

        AssertNear(s_green, At(0, 0));
    }

    [Fact]
    public void A_viewport_may_stick_out_or_be_empty()
    {
        // The viewport runs from pixel 80 to 240 and keeps its full width of 16 units, so its
        // middle falls on pixel 160, the right edge of the picture.
        FlatCamera("Pushed out", camera => camera.Viewport = new Rect(0.5f, 0, 1, 1));
        FlatCamera("Empty", camera => camera.Viewport = new Rect(0, 0, 0, 1));
        Square(s_red, Vector3.Zero, 2);

        Frame();

        // What lies in the middle of the view slides to the right edge of the picture.
        AssertNear(s_red, At(7.8f, 0));
        AssertNear(new Color32(0, 0, 0), At(6, 0));
    }

    [Fact]
    public void Two_halves_of_an_odd_width_leave_no_gap()
    {
        // The viewports meet at pixel 80.5, so both have to round that edge the same way. A column
        // that neither covers would fail the check for green.
        var half = 80.5f / Width;
        FlatCamera("Left", camera => camera.Viewport = new Rect(0, 0, half, 1));
        FlatCamera("Right", camera => camera.Viewport = new Rect(half, 0, 1 - half, 1));
        Square(s_green, Vector3.Zero, 40);

        Frame();

        Assert.All(Graphics.ReadPixels(), static pixel => AssertNear(s_green, pixel));
    }

    [Fact]
    public void Another_camera_may_draw_into_a_texture_while_one_is_about_to()
    {
        var mirror = new RenderTexture(32, 32);
        var inner = FlatCamera(
            "Mirror",
            camera =>
            {
                camera.Target = mirror;
                camera.BackgroundColor = s_green;
                // With no layers the camera draws its background alone, which makes the texture
                // plain green.
                camera.LayerMask = 0;
            }
        );
        inner.IsEnabled = false;
        var main = FlatCamera();
        var square = Square(Color.White, Vector3.Zero);
        square.Material.MainTexture = mirror;
        // The texture is filled after the main camera has been chosen for drawing but before it
        // draws. The comparison keeps the inner camera's own drawing from starting another one.
        Action<Camera> hook = camera =>
        {
            if (ReferenceEquals(camera, main))
            {
                inner.Draw();
            }
        };
        Camera.BeforeDraw += hook;
        Frame();
        Camera.BeforeDraw -= hook;

        AssertNear(s_green, At(0, 0));
    }

    [Fact]
    public void An_effect_beside_a_camera_gets_the_picture_and_writes_another()
    {
        FlatCamera().AddComponent<HalfEffect>();
        Square(s_red, Vector3.Zero, 20);

        Frame();

        AssertNear(new Color32(127, 0, 0), At(0, 0));
    }

    [Fact]
    public void Points_go_from_the_world_to_the_screen_and_back()
    {
        var flat = FlatCamera();
        // One unit is ten pixels from the centre at (80, 45), and the depth is the distance of 50
        // from the camera. A screen depth of 0 below therefore leads back to z = -50.
        Assert.Equal(new Vector3(90, 45, 50), flat.WorldToScreen(new Vector3(1, 0, 0)));
        Assert.True(flat.ScreenToWorld(new Vector3(90, 45, 0)).IsNear(new Vector3(1, 0, -50)));

        var deep = new SceneObject("Deep").AddComponent<Camera>();
        deep.Transform.SetPositionAndRotation(new Vector3(3, 2, 1), Rotations.FromEuler(20, 130, 0));
        var point = deep.Transform.PointToWorld(new Vector3(1, -2, 12));
        var seen = deep.WorldToScreen(point);
        // The point was given 12 units ahead in the camera's own space, so its depth is 12 however
        // the camera is turned.
        Assert.Equal(12, seen.Z, 3);
        Assert.True(Vector3.Distance(point, deep.ScreenToWorld(seen)) < 0.001f);
        var ray = deep.ScreenToRay(seen.XY());
        Assert.True(Vector3.Distance(point, ray.At(Vector3.Distance(ray.Origin, point))) < 0.001f);
    }

    [Fact]
    public void A_mirrors_camera_sees_nothing_behind_the_mirror()
    {
        var camera = FlatCamera("Camera", camera => camera.IsOrthographic = false);
        // Cuts away what lies on the camera's side of the plane z = 0. The red square at z = -10
        // would otherwise cover the centre of the green one.
        camera.ProjectionMatrix = camera.ProjectionBehind(Vector3.Zero, Vector3.UnitZ);
        Square(s_red, new Vector3(0, 0, -10), 1);
        Square(s_green, new Vector3(0, 0, 10), 20);

        Frame();

        AssertNear(s_green, At(0, 0));
    }

    private sealed class HalfEffect : Component, IImageEffect
    {
        public void Apply(RenderTexture source, RenderTexture destination)
        {
            // White with an alpha of 0.5 over the cleared black halves the source, so red 255
            // becomes 127.
            var half = new Material(Sprites) { Color = new Color(1, 1, 1, 0.5f) };
            // Clear works on the current target, so the destination has to be set before it.
            Graphics.Target = destination;
            Graphics.Clear(Color.Black);
            Graphics.Target = null;
            Graphics.Copy(source, destination, half);
        }
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(4, true)]
    public void ShowingAFreshOrMultisampledTextureLeavesTheRestOfThePictureAlone(int samples, bool isDrawnInto)
    {
        // The single-sampled texture is never drawn into and must show as black. The multisampled
        // one is filled by a camera of depth -1, ahead of the main camera.
        var texture = new RenderTexture(16, 16, samples: samples);
        FlatCamera(
            "Inner",
            camera =>
            {
                (camera.Target, camera.Depth, camera.LayerMask) = (texture, -1, 0);
                (camera.BackgroundColor, camera.IsEnabled) = (Color.FromHex("00FF00"), isDrawnInto);
            }
        );
        FlatCamera();
        // Lies farther away than the red square and so is drawn before it, which lets the red
        // square reveal any state that showing the texture upset.
        Square(Color.White, new Vector3(-4, 0, 1), material: new Material(Sprites) { MainTexture = texture });
        Square(Color.FromHex("FF0000"), new Vector3(4, 0, 0));
        Frame();
        AssertNear(isDrawnInto ? Color.FromHex("00FF00") : Color.Black, At(-4, 0));
        AssertNear(Color.FromHex("FF0000"), At(4, 0));
    }

    [Fact]
    public void AResizedWindowKeepsItsPictureWithoutACameraAndWithAFailingListener()
    {
        var camera = FlatCamera(author: static camera => camera.BackgroundColor = Color.FromHex("FF0000"));
        Frame();
        camera.IsEnabled = false;
        Screen.Resized += Fail;
        Screen.Resize(Width * 2, Height * 2);
        Frame();
        // The picture is now 320 x 180, and this index is row 90, column 160, its centre.
        AssertNear(Color.FromHex("FF0000"), Graphics.ReadPixels()[Width * 2 * Height + Width]);

        static void Fail()
        {
            // Unsubscribes before it throws, or the static event would fail again at later
            // resizes.
            Screen.Resized -= Fail;
            throw new InvalidOperationException();
        }
    }

    [Fact]
    public void ASkippedFrameRaisesTheHooksAndLeavesThePicture()
    {
        var camera = FlatCamera();
        Frame();
        var hooks = 0;
        Action<Camera> count = _ => hooks++;
        Camera.BeforeDraw += count;
        (camera.BackgroundColor, Graphics.SkipsFrame) = (Color.FromHex("FF0000"), true);
        Frame();
        Graphics.SkipsFrame = false;
        Camera.BeforeDraw -= count;
        // The hook ran once for the one camera, though the red background never reached the
        // picture.
        Assert.Equal(1, hooks);
        AssertNear(Color.Black, At(0, 0));
    }
}
