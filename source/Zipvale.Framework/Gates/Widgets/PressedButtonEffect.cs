using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lightens a black picture while it is pressed, which no tint could.</summary>
public sealed class PressedButtonEffect : TUIButtonEffect
{
    internal TUIImage? _image;
    internal Color32 HighlightedColor = new(53, 53, 53);

    protected override void OnButtonDeselected(ITUIButton button) => Replace(HighlightedColor, Color.Black);

    protected override void OnButtonPressed(ITUIButton button) => Replace(Color.Black, HighlightedColor);

    protected override void OnButtonReleased(ITUIButton button) => Replace(HighlightedColor, Color.Black);

    /// <summary>A colour that a later question has given the picture stays.</summary>
    private void Replace(Color from, Color to)
    {
        if (_image != null && _image.Color == from)
        {
            _image.Color = to;
        }
    }
}
