using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// A text in a rectangle. In a layout it requests the width of its longest line, then the height of its lines.
/// </summary>
public class CanvasText : Graphic, ILayoutSource
{
    private readonly TextGenerator _generator = new();

    public string Text
    {
        get;
        set => SetForShape(ref field, value ?? "");
    } = "";

    public FontData FontData
    {
        get;
        set => SetForShape(ref field, value);
    } = FontData.Default;

    /// <summary>Links are underlined, and take this colour if it is set.</summary>
    public Color? LinkColor
    {
        get;
        set => SetForShape(ref field, value);
    }

    /// <summary>The text's font; the game's default font if none is set.</summary>
    public Font Font
    {
        get => FontData.Font != null ? FontData.Font : Font.Default;
        set => FontData = FontData with { Font = value };
    }

    /// <summary>The text as it is laid out in the rectangle now.</summary>
    public TextGenerator Generated
    {
        get
        {
            _generator.Generate(Text, SettingsFor(RectTransform.Size));
            return _generator;
        }
    }

    public TextGenerationSettings SettingsFor(Vector2 extents) => new(FontData, Color, extents, RectTransform.Pivot);

    /// <summary>The id of the link at a pixel of the screen, or null.</summary>
    public string? LinkAt(Vector2 pixel) =>
        Canvas.OrNull()?.ScreenToLocal(pixel, Transform) is { } point ? Generated.LinkAt(point) : null;

    public LayoutSize Measure(Axis axis)
    {
        if (axis == Axis.Horizontal)
        {
            return new LayoutSize(0, _generator.Measure(Text, FontData).X);
        }

        var height = _generator.Measure(Text, FontData, RectTransform.Size.X).Y;
        return new LayoutSize(FontData.Truncates ? 0 : height, height);
    }

    protected override void BuildQuads(List<Quad> quads) => Generated.AddQuads(quads, LinkColor);
}
