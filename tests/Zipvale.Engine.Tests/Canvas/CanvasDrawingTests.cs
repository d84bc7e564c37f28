using System.Numerics;

namespace Zipvale.Engine.Tests.Canvases;

public sealed class CanvasDrawingTests : CanvasTest
{
    private static readonly Color32 s_red = new(255, 0, 0);
    private static readonly Color32 s_blue = new(0, 0, 255);
    private static readonly Color32 s_black = new(0, 0, 0);

    private readonly Camera _camera;

    public CanvasDrawingTests()
    {
        UseGraphics();
        _camera = new SceneObject("Camera").AddComponent<Camera>(static camera =>
            (camera.IsOrthographic, camera.OrthographicSize, camera.ClearMode, camera.BackgroundColor) = (
                true,
                90,
                ClearMode.Color,
                Color.Black
            )
        );
        _camera.Transform.Position = new Vector3(0, 0, -500);
    }

    [Theory]
    [InlineData(CanvasRenderMode.ScreenSpaceOverlay)]
    [InlineData(CanvasRenderMode.ScreenSpaceCamera)]
    [InlineData(CanvasRenderMode.WorldSpace)]
    public void LaterGraphicsAreDrawnAndHitAboveEarlierOnesInOneCall(CanvasRenderMode mode)
    {
        Root.AddComponent<CanvasScaler>(static scaler => scaler.Height = 180);
        Root.GetComponent<Canvas>()!.RenderMode = mode;
        var (below, above) = (Fill(Box(), s_red), Fill(Box(50, 0), s_blue));

        Assert.Equal([s_red, s_blue, s_black], Pixels((25, 50), (75, 50), (200, 50)));
        Assert.Equal(1, Graphics.DrawCalls);
        Assert.Same(above, Canvas.HitAt(new Vector2(75, 50)));

        below.Transform.SiblingIndex = 1;
        Assert.Equal([s_red], Pixels((75, 50)));
        Assert.Same(below, Canvas.HitAt(new Vector2(75, 50)));
    }

    [Fact]
    public void MasksNestAndCutPicturesAndTouches()
    {
        var disc = Box(0, 0, 160, 160).AddComponent<CanvasImage>(static image => image.Sprite = Disc());
        disc.AddComponent<ShapeMask>(static mask => mask.ShowsGraphic = false);
        var window = Box(0, 0, 100, 300, disc).AddComponent<RectMask>();
        var fill = Fill(Box(0, 0, 300, 300, window), s_red);
        Fill(Box(200, 0), s_blue);

        Assert.Equal([s_red, s_black, s_black, s_blue], Pixels((80, 80), (120, 80), (8, 8), (250, 50)));
        Assert.Same(fill, Canvas.HitAt(new Vector2(80, 80)));
        Assert.Same(disc, Canvas.HitAt(new Vector2(120, 80)));
        Assert.Null(Canvas.HitAt(new Vector2(80, 170)));
    }

    [Fact]
    public void ColourTintAndGroupMultiply()
    {
        var image = Fill(Box(), new Color(1, 1, 0));
        image.CrossFade(new Color(1, 0, 1), 0.05f);
        Root.AddComponent<CanvasGroup>().Alpha = 0.5f;
        Frames(2);

        var pixel = Pixels((50, 50))[0];
        Assert.InRange(pixel.R, 126, 129);
        Assert.Equal((0, 0), (pixel.G, pixel.B));
    }

    [Fact]
    public void ACanvasAllocatesNothingWhetherItRestsOrMoves()
    {
        Box().AddComponent<CanvasText>().Text = "still";
        var mover = Fill(Box(), s_red).RectTransform;
        new SceneObject("Events", typeof(EventSystem));
        Frames(5);

        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(5);
        mover.AnchoredPosition += Vector2.One;
        Frame();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private static CanvasImage Fill(RectTransform box, Color color) =>
        box.AddComponent<CanvasImage>(image => image.Color = color);

    private static Sprite Disc()
    {
        var texture = new Texture2D(32, 32);
        texture.SetPixels([
            .. Enumerable
                .Range(0, 1024)
                .Select(static i => float.Hypot(i % 32 - 15.5f, i / 32 - 15.5f) < 16 ? Color32.White : default),
        ]);
        return new Sprite(texture);
    }

    private static Color32[] Pixels(params (int X, int Y)[] places)
    {
        Frame();
        var pixels = Graphics.ReadPixels();
        return [.. places.Select(place => pixels[place.Y * Screen.Width + place.X] with { A = 255 })];
    }
}
