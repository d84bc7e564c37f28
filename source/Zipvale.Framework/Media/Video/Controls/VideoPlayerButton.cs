/*
 * Passes the releases of a UI button on as an event without arguments, and swaps the button's
 * sprites. The handler is attached in OnActivated and detached in OnDeactivated, so Released is
 * raised only while the component is active.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class VideoPlayerButton : VideoPlayerControl
{
    internal TUIButton? _button;

    public event Action? Released;

    public Sprite? IdleSprite
    {
        set => SetIdleSprite(value);
    }

    public Sprite? PressedSprite
    {
        set => SetPressedSprite(value);
    }

    /// <summary>Replaces the sprite of the button; null keeps the current one.</summary>
    public void SetIdleSprite(Sprite? sprite)
    {
        if (sprite != null && _button.OrNull()?.TargetGraphic is CanvasImage image)
        {
            image.Sprite = sprite;
        }
    }

    /// <inheritdoc cref="SetIdleSprite"/>
    public void SetPressedSprite(Sprite? sprite)
    {
        if (sprite != null && _button != null)
        {
            // Copies the set of sprites with one member changed and assigns it back, so the
            // sprites of the other states stay.
            _button.Sprites = _button.Sprites with { Pressed = sprite };
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _button.OrNull()?.Released += OnButtonReleased;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _button.OrNull()?.Released -= OnButtonReleased;
    }

    private void OnButtonReleased(ITUIButton button) => Released?.Invoke();
}
