using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Everything besides the text that affects its layout.</summary>
/// <param name="Extents">Size of the rectangle.</param>
/// <param name="Pivot">The point of the rectangle, in normalised coordinates, that lies at the origin.</param>
public readonly record struct TextGenerationSettings(FontData FontData, Color Color, Vector2 Extents, Vector2 Pivot);

/// <summary>Lays out a text in a rectangle: wrapped, aligned, and at the size that fits best.</summary>
public sealed class TextGenerator
{
    private const float Slant = 0.2f;

    // A link's underline, relative to the font size.
    private const float UnderlineDrop = 0.18f;
    private const float UnderlineWidth = 0.06f;

    private readonly List<int> _lineStarts = [];
    private TextLayout _layout = null!;
    private (Font? Font, string? Text, bool IsRich, FontStyle Style, int Revision) _shaped;
    private Vector2 _origin;

    /// <summary>For each line, the index in the text of its first character.</summary>
    public IReadOnlyList<int> LineStarts => _lineStarts;

    public int CharacterCount => _shaped.Text?.Length ?? 0;

    public int VisibleCharacterCount => _shaped.Text is null ? 0 : _layout.Glyphs.Count;

    /// <summary>The font size of the generated text, which best fit may have reduced.</summary>
    public int FontSize { get; private set; }

    /// <summary>The bounds of the lines, relative to the rectangle's pivot.</summary>
    public Rect Area { get; private set; }

    /// <summary>True when lines were left out, or a word had to be split.</summary>
    public bool IsCut { get; private set; }

    /// <summary>Incremented when all texts must be laid out again.</summary>
    internal static int Revision => Font.Changes + GlyphAtlas.Restarts;

    /// <summary>Returns the size of a text that is wrapped at a width. Best fit does not shrink it here.</summary>
    public Vector2 Measure(string text, FontData data, float width = float.PositiveInfinity)
    {
        Shape(text, data);
        Break(data, data.IsBestFit ? data.MaxSize : data.Size, width);
        return new Vector2(_layout.Width, _layout.Height);
    }

    public void Generate(string text, TextGenerationSettings settings)
    {
        var (data, _, extents, pivot) = settings;
        Shape(text, data);
        FontSize = data.IsBestFit ? data.MaxSize : data.Size;
        Break(data, FontSize, extents.X);
        while (data.IsBestFit && FontSize > data.MinSize && !Fits(extents))
        {
            Break(data, --FontSize, extents.X);
        }

        var (lineCount, height) = (_layout.LineCount, _layout.Height);
        while (data.Truncates && lineCount > 0 && height > extents.Y + 0.01f)
        {
            (lineCount, height) = (lineCount - 1, height - _layout.LineHeight);
        }

        IsCut = _layout.HasSplitWord || lineCount < _layout.LineCount;
        _lineStarts.Clear();
        for (var line = 0; line < lineCount; line++)
        {
            _lineStarts.Add(_layout.StartOf(line));
        }

        var share = new Vector2((int)data.Alignment % 3 / 2f, 1 - (int)data.Alignment / 3 / 2f);
        _layout.Place(share.X, lineCount);
        var box = data.AlignsByGeometry ? InkBox() : new Rect(0, _layout.Ascent - height, _layout.Width, height);
        var corner = (extents - box.Size) * share - extents * pivot;
        _origin = corner - box.Min;
        Area = new Rect(corner.X, corner.Y, box.Width, box.Height);
    }

    /// <summary>The id of the link at a point of the generated text, or null.</summary>
    public string? LinkAt(Vector2 point)
    {
        foreach (var letter in _layout.Glyphs)
        {
            var pen = _origin + letter.Position;
            var cell = new Rect(pen.X, pen.Y - _layout.Descent, letter.Advance, _layout.Ascent + _layout.Descent);
            if (letter.Marks.Link is { } link && cell.Contains(point))
            {
                return link;
            }
        }

        return null;
    }

    /// <summary>Adds quads for the glyphs of the generated text, then for the underlines of its links.</summary>
    internal void AddQuads(List<Quad> quads, Color? linkColor)
    {
        foreach (var (glyph, position, size, _, marks) in _layout.Glyphs)
        {
            if (glyph.IsEmpty)
            {
                continue;
            }

            var pen = _origin + position;
            var quad = new Quad(
                pen + glyph.Min * size,
                pen + glyph.Max * size,
                _layout.AtlasOf(marks),
                glyph.UvMin,
                glyph.UvMax,
                ColorOf(marks)
            );
            quads.Add(
                marks.IsItalic
                    ? quad.Moved(
                        pen.Y,
                        static (point, baseline) => point with { X = point.X + (point.Y - baseline) * Slant }
                    )
                    : quad
            );
        }

        foreach (var (_, position, size, advance, marks) in _layout.Glyphs)
        {
            if (marks.Link is not null)
            {
                var start = _origin + position - new Vector2(0, UnderlineDrop * size);
                quads.Add(new Quad(start, start + new Vector2(advance, UnderlineWidth * size), Color: ColorOf(marks)));
            }
        }

        Color? ColorOf(in TextMarks marks) => marks.Color ?? (marks.Link is null ? null : linkColor);
    }

    private void Shape(string text, FontData data)
    {
        var font = data.Font != null ? data.Font : Font.Default;
        if (!ReferenceEquals(font, _shaped.Font))
        {
            _layout = new TextLayout(font, font.Bold);
        }

        // If the atlas fills up in the middle of the text, it is cleared, and all glyphs must be looked up again.
        for (var tries = 0; tries < 2 && _shaped != (font, text, data.IsRichText, data.Style, Revision); tries++)
        {
            _shaped = (font, text, data.IsRichText, data.Style, Revision);
            _layout.Shape(text, data.IsRichText, data.Style);
        }
    }

    private void Break(FontData data, float size, float width) =>
        _layout.Break(size, data.LineSpacing, data.Wraps ? width : float.PositiveInfinity);

    private bool Fits(Vector2 extents) =>
        !_layout.HasSplitWord && _layout.Width <= extents.X + 0.01f && _layout.Height <= extents.Y + 0.01f;

    private Rect InkBox()
    {
        var (min, max) = (Vector2.PositiveInfinity, Vector2.NegativeInfinity);
        var margin = new Vector2(GlyphAtlas.Spread / Typeface.Em);
        foreach (var (glyph, position, size, _, _) in _layout.Glyphs)
        {
            if (!glyph.IsEmpty)
            {
                min = Vector2.Min(min, position + (glyph.Min + margin) * size);
                max = Vector2.Max(max, position + (glyph.Max - margin) * size);
            }
        }

        return min.X <= max.X ? Rect.FromMinMax(min, max) : default;
    }
}
