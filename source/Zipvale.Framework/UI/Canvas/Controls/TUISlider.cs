using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A slider that also reports when a drag begins and ends, and whose pictures can be replaced.</summary>
public class TUISlider : CanvasSlider
{
    internal CanvasImage? _background;
    internal CanvasImage? _handle;
    internal CanvasImage? _fill;

    public event Action<PointerEvent>? DragEnded;

    public event Action<PointerEvent>? DragStarted;

    /// <summary>Also raised when code sets the value, as long as the slider is active.</summary>
    public event Action<float>? ValueUpdated;

    protected override void OnActivated()
    {
        base.OnActivated();
        ValueChanged += OnValueChanged;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        ValueChanged -= OnValueChanged;
    }

    public void SetHandleImage(Sprite? sprite) => SetImage(_handle, sprite);

    public void SetBackgroundImage(Sprite? sprite) => SetImage(_background, sprite);

    public void SetFillImage(Sprite? sprite) => SetImage(_fill, sprite);

    public override void OnBeginDrag(PointerEvent pointer)
    {
        base.OnBeginDrag(pointer);
        Listeners.Notify(DragStarted, pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        base.OnEndDrag(pointer);
        Listeners.Notify(DragEnded, pointer);
    }

    private static void SetImage(CanvasImage? destination, Sprite? sprite)
    {
        if (destination != null && sprite != null)
        {
            destination.Sprite = sprite;
        }
    }

    private void OnValueChanged(float value) =>
        Listeners.NotifyOfChange(ValueUpdated, value, this, static slider => slider.Value);
}

/// <summary>Marks the image of a slider's handle. Kept for other games.</summary>
public sealed class TUISliderHandle : TUIImage;
