/*
 * Copies a style's button and button text colours into a button each time a style is set, for
 * instance by TUIView on its controls.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Gives a button the style's colours.</summary>
public sealed class ButtonStyler : Component, ITUIStylable
{
    /// <summary>The button to style; by default the one on this object.</summary>
    internal TUIButton? _button;
    internal bool _isBackgroundStyled = true;
    internal bool _isForegroundStyled = true;

    public TUIStyleResource? Style
    {
        set => SetStyle(value);
    }

    public void SetStyle(TUIStyleResource? style)
    {
        var button = _button != null ? _button : GetComponent<TUIButton>();
        // Without the Background bit in the button's active mask neither block is copied, the text
        // colours included.
        if (button == null || style == null || !TUIStyleResource.ShouldStyleBackground(button.ActiveStyleMask))
        {
            return;
        }

        if (_isBackgroundStyled)
        {
            button.BackgroundColors = style.ButtonColors;
        }

        if (_isForegroundStyled)
        {
            button.ForegroundColors = style.ButtonTextColors;
        }
    }
}
