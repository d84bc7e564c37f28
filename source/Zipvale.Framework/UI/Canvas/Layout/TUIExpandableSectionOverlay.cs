using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Gives images one colour, the style's background colour unless another is set. Kept for other games.
/// </summary>
public sealed class TUIExpandableSectionOverlay : Component, ITUIStylable
{
    internal TUIImage?[] _images = [];
    internal TUIStyleResource? _style;
    internal Color _color;

    public TUIStyleResource? Style
    {
        set => SetStyle(value);
    }

    public Color Color
    {
        get => _color;
        set => SetColor(value);
    }

    public void SetStyle(TUIStyleResource? style)
    {
        if (style != null)
        {
            _style = style;
            SetColor(style.BackgroundColor);
        }
    }

    public void SetColor(Color color)
    {
        _color = color;
        foreach (var image in _images)
        {
            image.OrNull()?.Color = color;
        }
    }
}
