using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Gives a text and its background the style's text colour and neutral colour. Kept for other games.</summary>
public sealed class TextFieldStyler : Component, ITUIStylable
{
    internal TUIImage? _background;
    internal TUIText? _text;

    public TUIStyleResource? Style
    {
        set => SetStyle(value);
    }

    public void SetStyle(TUIStyleResource? style)
    {
        if (style != null)
        {
            _background.OrNull()?.Color = style.NeutralColor;
            _text.OrNull()?.Color = style.TextColor;
        }
    }
}
