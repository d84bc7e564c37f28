using System.Numerics;

namespace Zipvale.Engine;

/// <summary>How a development display looks. A style never changes: others are made from it with `with`.</summary>
public sealed record GuiStyle
{
    /// <summary>In pixels.</summary>
    public int FontSize { get; init; } = 16;

    public bool IsBold { get; init; }

    /// <summary>Whether the tags b and color=red, green or cyan format the text instead of being shown.</summary>
    public bool IsRichText { get; init; }

    public Color Color { get; init; } = Color.White;

    /// <summary>The colour of the area behind the text.</summary>
    public Color Background { get; init; } = Color.Clear;

    /// <summary>
    /// The alignment of the text in its area: (0, 0) is the upper left, (0.5, 1) the middle of the lower edge.
    /// </summary>
    public Vector2 Alignment { get; init; }

    /// <summary>Pixels between the area's edges and the text.</summary>
    public int Padding { get; init; }
}
