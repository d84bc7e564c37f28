using System.Numerics;

namespace Zipvale.Engine.Tests.Drawing;

/// <summary>A test that draws small scenes without a window and looks at their pixels.</summary>
public abstract class DrawingTest : WorldTest, IClassFixture<DrawingTest.Picture>
{
    protected const int Width = 160;
    protected const int Height = 90;

    protected DrawingTest() => Screen.Resize(Width, Height);

    /// <summary>One graphics context for all tests of a class.</summary>
    public sealed class Picture : IDisposable
    {
        private readonly Window _window = new(Options.Parse(["--offscreen", "--size", $"{Width}x{Height}"]));

        public void Dispose() => _window.Dispose();
    }

    protected static Shader Sprites => Shader.Find("Zipvale/SpriteBlendColor")!;

    /// <summary>Creates a camera that looks along z and shows 16 x 9 units of the world, ten pixels each.</summary>
    protected static Camera FlatCamera(string name = "Camera", Action<Camera>? author = null)
    {
        var camera = new SceneObject(name).AddComponent<Camera>(camera =>
        {
            camera.IsOrthographic = true;
            camera.OrthographicSize = 4.5f;
            camera.ClearMode = ClearMode.Color;
            camera.BackgroundColor = Color.Black;
            author?.Invoke(camera);
        });
        camera.Transform.Position = new Vector3(0, 0, -50);
        return camera;
    }

    /// <summary>A square of one colour that faces the camera.</summary>
    protected static MeshRenderer Square(Color color, Vector3 position, float size = 4, Material? material = null)
    {
        var half = size / 2;
        var square = new SceneObject("Square");
        square.Transform.Position = position;
        square.AddComponent<MeshFilter>(filter =>
            filter.SharedMesh = new Mesh
            {
                Vertices = [new(-half, -half, 0), new(-half, half, 0), new(half, half, 0), new(half, -half, 0)],
                Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
                Triangles = [0, 1, 2, 0, 2, 3],
            }
        );
        return square.AddComponent<MeshRenderer>(renderer =>
        {
            renderer.SharedMaterial = material ?? new Material(Sprites);
            renderer.Tint = color;
        });
    }

    /// <summary>The colour in the picture at a point of the flat camera's world.</summary>
    protected static Color32 At(float x, float y) => At(Graphics.ReadPixels(), x, y);

    protected static Color32 At(Color32[] pixels, float x, float y) =>
        pixels[(int)(Width / 2 + x * 10) + (int)(Height / 2 + y * 10) * Width];

    protected static void AssertNear(Color32 expected, Color32 actual, int tolerance = 2) =>
        Assert.True(
            Math.Abs(expected.R - actual.R) <= tolerance
                && Math.Abs(expected.G - actual.G) <= tolerance
                && Math.Abs(expected.B - actual.B) <= tolerance,
            $"expected {expected}, found {actual}"
        );
}
