/*
 * Rasterises a list of GUI items on the CPU with Skia, uploads the pixels to a screen-sized
 * texture and lays it over the frame. Show compares the items with those already in the texture,
 * repaints on a difference, and copies the texture either way. SizeOf and Wrap only measure text
 * and touch no instance state; SizeOf shares fonts, tag runs and line spacing with the painting,
 * so the two must change together.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace Zipvale.Engine;

/// <summary>
/// Draws the development displays over the game's picture. They are redrawn only when something changes.
/// </summary>
internal sealed class GuiPicture
{
    private static readonly SKTypeface s_plain = SKTypeface.Default;
    /// <summary>
    /// Must stay below s_plain: static fields are initialised in written order, and the fallback
    /// reads it.
    /// </summary>
    private static readonly SKTypeface s_bold = SKTypeface.FromFamilyName(null, SKFontStyle.Bold) ?? s_plain;

    private readonly List<GuiItem> _painted = [];
    private Color32[] _pixels = [];
    private Texture2D? _texture;
    private Material? _material;

    public static Vector2 SizeOf(string text, GuiStyle style)
    {
        using var font = FontOf(style);
        var lines = text.Split('\n');
        var current = style;
        // `current` carries an open tag from one line into the next, so the lines must be measured
        // in order.
        var width = lines.Max(line => GuiTags.Split(line, style, ref current).Sum(WidthOf));
        return new Vector2(MathF.Ceiling(width), lines.Length * font.Spacing) + new Vector2(2 * style.Padding);
    }

    /// <summary>Breaks lines that are wider than `width` between words.</summary>
    public static string Wrap(string text, GuiStyle style, float width)
    {
        using var font = FontOf(style);
        var wrapped = new StringBuilder();
        foreach (var line in text.Split('\n'))
        {
            var start = wrapped.Length;
            var left = width;
            foreach (var word in line.Split(' '))
            {
                var needed = font.MeasureText(word + " ");
                // A line's first word gets no break before it, even if it is wider than `width`.
                // With width 100, words needing 60 and 50 are split, as only 40 are left after the
                // first.
                if (needed > left && wrapped.Length > start)
                {
                    // Replaces the space after the previous word, so wrapping keeps the text's
                    // length.
                    wrapped[^1] = '\n';
                    left = width;
                }

                wrapped.Append(word).Append(' ');
                left -= needed;
            }

            wrapped[^1] = '\n';
        }

        return wrapped.ToString(0, wrapped.Length - 1);
    }

    public void Show(List<GuiItem> items)
    {
        if (!Graphics.IsStarted || Graphics.SkipsFrame || items.Count == 0)
        {
            return;
        }

        if (_texture == null || (_texture.Width, _texture.Height) != (Screen.Width, Screen.Height))
        {
            EngineObject.DestroyNow(_texture);
            _texture = new Texture2D(Screen.Width, Screen.Height) { Name = "Gui" };
            _pixels = new Color32[Screen.Width * Screen.Height];
            // `items` is not empty here, so the comparison below must fail and the new texture
            // gets painted.
            _painted.Clear();
        }

        if (!CollectionsMarshal.AsSpan(items).SequenceEqual(CollectionsMarshal.AsSpan(_painted)))
        {
            _painted.Clear();
            // Copies the items, because a kept reference to the caller's list would later be
            // compared with itself.
            _painted.AddRange(items);
            Paint(_texture.Width, _texture.Height);
            _texture.Take(new PixelData(_texture.Width, _texture.Height, _pixels, IsPremultiplied: true));
        }

        Graphics.Copy(_texture, null, _material ??= new Material("Zipvale/Overlay"));
    }

    private unsafe void Paint(int width, int height)
    {
        // Skia writes through this raw address, so the array stays pinned until the surface is
        // disposed at the block's end.
        fixed (Color32* first = _pixels)
        {
            var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var surface = SKSurface.Create(info, (nint)first);
            surface.Canvas.Clear();
            // Textures begin with their lowest row.
            surface.Canvas.Scale(1, -1, 0, height / 2f);
            foreach (var item in _painted)
            {
                surface.Canvas.Save();
                if (item.Clip is { } clip)
                {
                    surface.Canvas.ClipRect(new SKRect(clip.X, clip.Y, clip.XMax, clip.YMax));
                }

                if (!surface.Canvas.QuickReject(new SKRect(item.Area.X, item.Area.Y, item.Area.XMax, item.Area.YMax)))
                {
                    Paint(surface.Canvas, item);
                }

                surface.Canvas.Restore();
            }
        }
    }

    private static void Paint(SKCanvas canvas, in GuiItem item)
    {
        var (area, style) = (item.Area, item.Style);
        using var paint = new SKPaint { IsAntialias = true, Color = Convert(style.Background) };
        canvas.DrawRect(area.X, area.Y, area.Width, area.Height, paint);

        using var font = FontOf(style);
        var current = style;
        var lines = item.Text.Split('\n');
        // Alignment shares out the spare height. With height 100, padding 10 and two lines of 20,
        // 40 are spare, so alignment 0.5 starts the text 30 below the area's top.
        var top =
            area.Y
            + style.Padding
            + (area.Height - 2 * style.Padding - lines.Length * font.Spacing) * style.Alignment.Y;
        foreach (var line in lines)
        {
            var stretches = GuiTags.Split(line, style, ref current);
            var spare = area.Width - 2 * style.Padding - stretches.Sum(WidthOf);
            var left = area.X + style.Padding + spare * style.Alignment.X;
            foreach (var (text, look) in stretches)
            {
                using var letters = FontOf(look);
                paint.Color = Convert(look.Color);
                // DrawText expects the baseline, and Skia's ascent is negative, so subtracting it
                // moves down from the line's top. The base font's ascent keeps bold and plain runs
                // on one baseline.
                canvas.DrawText(text, left, top - font.Metrics.Ascent, SKTextAlign.Left, letters, paint);
                left += letters.MeasureText(text);
            }

            top += font.Spacing;
        }
    }

    private static float WidthOf((string Text, GuiStyle Style) stretch)
    {
        using var font = FontOf(stretch.Style);
        return font.MeasureText(stretch.Text);
    }

    private static SKFont FontOf(GuiStyle style) => new(style.IsBold ? s_bold : s_plain, style.FontSize);

    private static SKColor Convert(Color color)
    {
        Color32 bytes = color;
        return new SKColor(bytes.R, bytes.G, bytes.B, bytes.A);
    }
}
