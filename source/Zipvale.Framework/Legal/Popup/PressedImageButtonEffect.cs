using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows another picture while the button is pressed.</summary>
public sealed class PressedImageButtonEffect : TUIButtonEffect
{
    internal TUIImage? _image;
    internal Texture2D? _pressedImage;

    // Stored, so that the copy of a pressed button finds the original picture.
    [Stored]
    private Sprite? _pressedSprite;

    [Stored]
    private Sprite? _originalSprite;

    protected override void OnCreate()
    {
        base.OnCreate();
        EndPress();
        _originalSprite = _image.OrNull()?.Sprite;
        _pressedSprite = _pressedImage != null ? new Sprite(_pressedImage) : _originalSprite;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        // A button that is hidden while it is pressed reports no release.
        EndPress();
    }

    protected override void OnButtonPressed(ITUIButton button) => _image.OrNull()?.Sprite = _pressedSprite;

    protected override void OnButtonReleased(ITUIButton button) => _image.OrNull()?.Sprite = _originalSprite;

    protected override void OnButtonDeselected(ITUIButton button) => _image.OrNull()?.Sprite = _originalSprite;

    /// <summary>Keeps a picture that other code has set during the press.</summary>
    private void EndPress()
    {
        if (_image != null && _image.Sprite == _pressedSprite)
        {
            _image.Sprite = _originalSprite;
        }
    }
}
