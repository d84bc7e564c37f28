using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// The blocks of a page, one below the other in a rectangle that scrolls. Only those in view exist as objects, and none is
/// measured before it comes into view: a page may be a megabyte long.
/// </summary>
internal sealed class PageColumn(Page page, RectTransform view, Color ink, Color linkColor)
{
    private const float Margin = 18;
    private const float IndentWidth = 48;
    private const int DeepestIndent = 6;

    private readonly TextGenerator _ruler = new();
    private readonly List<(float Top, float Height)> _places = [];
    private readonly Dictionary<int, CanvasText> _shown = [];
    private readonly long _length = page.Blocks.Sum(static block => (long)block.Text.Length);
    private long _measuredLength;

    /// <summary>How much of the page lies above the view.</summary>
    public float Scrolled { get; private set; }

    /// <summary>The height of the whole page; an estimate until the last block has been in view.</summary>
    public float Height => _measuredLength == 0 ? 0 : Bottom * ((float)_length / _measuredLength) + Margin;

    private float Bottom => _places.Count == 0 ? 0 : _places[^1].Top + _places[^1].Height;

    public void ScrollTo(float scrolled)
    {
        while (_places.Count < page.Blocks.Count && Bottom < MathF.Max(scrolled, 0) + view.Size.Y)
        {
            Measure(page.Blocks[_places.Count]);
        }

        Scrolled = Math.Clamp(scrolled, 0, MathF.Max(Bottom + Margin - view.Size.Y, 0));
        for (var i = 0; i < _places.Count; i++)
        {
            var (top, height) = (_places[i].Top - Scrolled, _places[i].Height);
            if (top < view.Size.Y && top + height > 0)
            {
                var rect = (_shown.GetValueOrDefault(i) ?? Show(i)).RectTransform;
                rect.AnchoredPosition = rect.AnchoredPosition with { Y = (view.Size.Y - height) / 2 - top };
            }
            else if (_shown.Remove(i, out var gone))
            {
                EngineObject.DestroyNow(gone.SceneObject);
            }
        }
    }

    /// <summary>The address of the link at a pixel of the screen, or null.</summary>
    public Uri? LinkAt(Vector2 pixel) =>
        _shown.Values.Select(text => text.LinkAt(pixel)).FirstOrDefault(static id => id is not null) is { } id
            ? page.Links[int.Parse(id)]
            : null;

    private static FontData FontOf(PageBlock block) =>
        new()
        {
            Font = block.Heading > 0 ? null : Resources.Load<Font>("Fonts/Running"),
            Size = block.Heading switch
            {
                1 => 38,
                2 => 30,
                _ => 26,
            },
        };

    private float WidthOf(PageBlock block) => view.Size.X - Math.Min(block.Indent, DeepestIndent) * IndentWidth;

    private void Measure(PageBlock block)
    {
        var gap =
            _places.Count == 0 ? Margin
            : block.Heading > 0 ? 26
            : block.Marker.Length > 0 ? 8
            : 12;
        _places.Add((Bottom + gap, _ruler.Measure(block.Text, FontOf(block), WidthOf(block)).Y));
        _measuredLength += block.Text.Length;
    }

    private CanvasText Show(int index)
    {
        var (block, height) = (page.Blocks[index], _places[index].Height);
        var (font, width) = (FontOf(block), WidthOf(block));
        var text = AddText(view, new Rect(view.Size.X / 2 - width, 0, width, height), block.Text, font);
        if (block.Marker.Length > 0)
        {
            var beside = new Rect(-width / 2 - IndentWidth, -height / 2, IndentWidth - 12, height);
            AddText(
                text.Transform,
                beside,
                block.Marker,
                font with
                {
                    Alignment = TextAnchor.UpperRight,
                    Wraps = false,
                }
            );
        }

        return _shown[index] = text;
    }

    private CanvasText AddText(Transform parent, Rect area, string words, FontData font) =>
        SystemOverlay
            .AddRect(parent, area)
            .AddComponent<CanvasText>(text =>
                (text.Text, text.FontData, text.Color, text.LinkColor) = (words, font, ink, linkColor)
            );
}
