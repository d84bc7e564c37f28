using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// An overlay of the system, drawn above all cameras, which takes every touch and key while it is open. It needs no
/// scene, camera or event system, and outlives scene loads.
/// </summary>
internal abstract class SystemOverlay : Component
{
    protected static readonly Color Sheet = Color.FromHex("F7FAFF");
    protected static readonly Color Ink = Color.FromHex("26345E");
    protected static readonly Color Ground = Color.FromHex("DCE9F7");
    protected static readonly Color Edge = Color.FromHex("A9BFDA");
    protected static readonly Color Blue = Color.FromHex("1C62C4");

    private const float LayoutHeight = 768;
    private const int DiscSize = 64;
    private const int RingDots = 10;
    private const float RingTurnsASecond = 1.2f;

    private static readonly List<SystemOverlay> s_open = [];

    protected RectTransform Root => (RectTransform)Transform;

    private static Texture2D Disc => field != null ? field : field = DrawDisc();

    public static T Open<T>(Action<T> author)
        where T : SystemOverlay, new()
    {
        var holder = new SceneObject(typeof(T).Name, typeof(RectTransform));
        holder.KeepAcrossScenes();
        holder.AddComponent<CanvasScaler>(static scaler => scaler.Height = LayoutHeight);
        holder.GetOrAddComponent<Canvas>().RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        return holder.AddComponent(author);
    }

    /// <summary>
    /// Sends input to the topmost overlay, if any. Returns whether the game must not receive the input.
    /// </summary>
    public static bool Takes(in InputEvent happened)
    {
        if (s_open.Count == 0)
        {
            return false;
        }

        var point = (happened.Position - new Vector2(Screen.Width, Screen.Height) / 2) / Screen.Scale;
        s_open[^1].OnInput(happened.Kind == InputKind.Wheel ? happened : happened with { Position = point });
        return happened.Kind != InputKind.ReleaseAll;
    }

    public void Close() => DestroyNow(SceneObject);

    protected override void OnActivated()
    {
        base.OnActivated();
        // The game will not receive the release of what is held now, so everything is released here.
        Input.Post(new InputEvent(InputKind.ReleaseAll));
        s_open.Add(this);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        s_open.Remove(this);
    }

    /// <param name="happened">Its position, like all areas here, is in layout units from the screen's middle.</param>
    protected virtual void OnInput(in InputEvent happened) { }

    protected static Rect Around(Vector2 center, Vector2 size) =>
        new(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);

    protected static Rect Grown(Rect area, float by) => Around(area.Center, area.Size + new Vector2(2 * by));

    protected void AddShade()
    {
        var shade = AddRect(Root, default)
            .AddComponent<CanvasImage>(static image => image.Color = Color.Black.WithAlpha(0.55f));
        shade.RectTransform.SetAnchors(Vector2.Zero, Vector2.One);
        shade.RectTransform.SetOffsets(Vector2.Zero, Vector2.Zero);
    }

    protected static CanvasImage AddPlate(Transform parent, Rect area, Color color, float radius)
    {
        const float Half = DiscSize / 2f;
        var sprite = new Sprite(Disc, new Rect(0, 0, DiscSize, DiscSize), new Vector2(0.5f), Half / radius)
        {
            Border = new Insets(Half),
        };
        return AddRect(parent, area).AddComponent<CanvasImage>(image => (image.Sprite, image.Color) = (sprite, color));
    }

    /// <summary>A busy indicator: a ring of dots in the middle of the screen.</summary>
    protected RectTransform AddRing(Color tail, Color head)
    {
        var ring = AddRect(Root, default);
        for (var i = 0; i < RingDots; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / RingDots);
            var color = Color.Lerp(tail, head, (i + 1f) / RingDots);
            AddPlate(ring, Around(new Vector2(sin, cos) * 36, new Vector2(16)), color, 8);
        }

        return ring;
    }

    protected static void TurnRing(RectTransform ring)
    {
        var step = MathF.Floor(Time.UnscaledNow * RingTurnsASecond % 1 * RingDots);
        ring.LocalEulerAngles = new Vector3(0, 0, -360 * step / RingDots);
    }

    internal static RectTransform AddRect(Transform parent, Rect area)
    {
        var rect = (RectTransform)new SceneObject("Part", parent, typeof(RectTransform)).Transform;
        rect.SetAnchors(new Vector2(0.5f), new Vector2(0.5f));
        (rect.AnchoredPosition, rect.Size) = (area.Center, area.Size);
        return rect;
    }

    private static Texture2D DrawDisc()
    {
        const float Middle = (DiscSize - 1) / 2f;
        var disc = new Texture2D(DiscSize, DiscSize, hasMipmaps: true) { Name = "Disc", IsAlwaysSharp = true };
        for (var i = 0; i < DiscSize * DiscSize; i++)
        {
            var (column, row) = (i % DiscSize, i / DiscSize);
            var inside = DiscSize / 2f - Vector2.Distance(new Vector2(column, row), new Vector2(Middle));
            disc.SetPixel(column, row, Color.White.WithAlpha(Math.Clamp(inside, 0, 1)));
        }

        return disc;
    }
}
