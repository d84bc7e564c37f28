using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lightens a black picture while its button is pressed; a tint cannot lighten black.</summary>
public sealed class PressedButtonEffect : TUIButtonEffect
{
    internal TUIImage? _image;
    internal Color32 HighlightedColor = new(53, 53, 53);

    protected override void OnCreate()
    {
        base.OnCreate();
        // A copy of a pressed button is not pressed.
        Replace(HighlightedColor, Color.Black);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        // A button that is hidden while it is pressed reports no release.
        Replace(HighlightedColor, Color.Black);
    }

    protected override void OnButtonDeselected(ITUIButton button) => Replace(HighlightedColor, Color.Black);

    protected override void OnButtonPressed(ITUIButton button) => Replace(Color.Black, HighlightedColor);

    protected override void OnButtonReleased(ITUIButton button) => Replace(HighlightedColor, Color.Black);

    /// <summary>Replaces only the expected colour, so that a colour set by a new question is kept.</summary>
    private void Replace(Color from, Color to)
    {
        if (_image != null && _image.Color == from)
        {
            _image.Color = to;
        }
    }
}
