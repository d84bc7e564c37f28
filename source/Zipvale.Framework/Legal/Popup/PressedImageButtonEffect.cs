using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows another picture while the button is pressed.</summary>
public sealed class PressedImageButtonEffect : TUIButtonEffect
{
    internal TUIImage? _image;
    internal Texture2D? _pressedImage;

    private Sprite? _pressedSprite;
    private Sprite? _originalSprite;

    protected override void OnCreate()
    {
        base.OnCreate();
        _originalSprite = _image.OrNull()?.Sprite;
        _pressedSprite = _pressedImage != null ? new Sprite(_pressedImage) : _originalSprite;
    }

    protected override void OnButtonPressed(ITUIButton button) => _image.OrNull()?.Sprite = _pressedSprite;

    protected override void OnButtonReleased(ITUIButton button) => _image.OrNull()?.Sprite = _originalSprite;

    protected override void OnButtonDeselected(ITUIButton button) => _image.OrNull()?.Sprite = _originalSprite;
}
