namespace Zipvale.Engine;

public enum FontStyle
{
    Normal = 0,
    Bold = 1,
    Italic = 2,
    BoldAndItalic = 3,
}

/// <summary>How a text is laid out in a rectangle.</summary>
public sealed record FontData
{
    public static readonly FontData Default = new();

    /// <summary>Null stands for the game's own font.</summary>
    public Font? Font { get; init; }

    public int Size { get; init; } = 28;

    public FontStyle Style { get; init; }

    public TextAnchor Alignment { get; init; } = TextAnchor.UpperLeft;

    /// <summary>Aligns by the glyphs' outlines, not by the line boxes.</summary>
    public bool AlignsByGeometry { get; init; }

    public float LineSpacing { get; init; } = 1;

    /// <summary>Replaces <see cref="Size"/> by the largest size between the limits at which the text fits.</summary>
    public bool IsBestFit { get; init; }

    public int MinSize { get; init; } = 10;

    public int MaxSize { get; init; } = 40;

    /// <summary>Reads the tags b, i, color, size and link instead of showing them.</summary>
    public bool IsRichText { get; init; } = true;

    /// <summary>Breaks lines at the rectangle's width; otherwise they overflow.</summary>
    public bool Wraps { get; init; } = true;

    /// <summary>Leaves out the last lines if the rectangle is not high enough; otherwise they overflow.</summary>
    public bool Truncates { get; init; }
}
