/*
 * Wraps a UI slider as a video control: forwards its value changes and the start and end of a drag
 * as events, and passes sprites on to it. The handlers are attached in OnActivated and detached in
 * OnDeactivated, so an inactive component raises nothing.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class VideoPlayerSlider : VideoPlayerControl
{
    internal TUISlider? _slider;

    public event Action? DragEnded;

    public event Action? DragStarted;

    /// <summary>Also raised when code sets the value.</summary>
    public event Action<float>? ValueUpdated;

    /// <summary>
    /// Reads as 0 when there is no slider; setting it then does nothing.
    /// </summary>
    public float Value
    {
        get => _slider.OrNull()?.Value ?? 0;
        set => _slider.OrNull()?.Value = value;
    }

    public Sprite? HandleSprite
    {
        set => SetHandleSprite(value);
    }

    public Sprite? BackgroundSprite
    {
        set => SetBackgroundSprite(value);
    }

    public Sprite? FillSprite
    {
        set => SetFillSprite(value);
    }

    public void SetHandleSprite(Sprite? sprite) => _slider.OrNull()?.SetHandleImage(sprite);

    public void SetBackgroundSprite(Sprite? sprite) => _slider.OrNull()?.SetBackgroundImage(sprite);

    public void SetFillSprite(Sprite? sprite) => _slider.OrNull()?.SetFillImage(sprite);

    protected override void OnActivated()
    {
        base.OnActivated();
        _slider.OrNull()?.ValueChanged += OnValueChanged;
        _slider.OrNull()?.DragEnded += OnDragEnded;
        _slider.OrNull()?.DragStarted += OnDragStarted;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _slider.OrNull()?.ValueChanged -= OnValueChanged;
        _slider.OrNull()?.DragEnded -= OnDragEnded;
        _slider.OrNull()?.DragStarted -= OnDragStarted;
    }

    /// <summary>
    /// The lambda is static and gets this component as an argument, so it captures nothing and no
    /// closure is allocated for each change during a drag.
    /// </summary>
    private void OnValueChanged(float value) =>
        Listeners.NotifyOfChange(ValueUpdated, value, this, static slider => slider.Value);

    private void OnDragEnded(PointerEvent pointer) => DragEnded?.Invoke();

    private void OnDragStarted(PointerEvent pointer) => DragStarted?.Invoke();
}
