/*
 * Turns pointer, selection and key input of the engine's toggle into the events of ITUIButton, so
 * that a TUIButtonEffect can treat the toggle like a button. Those events go through Raise, which
 * drops them while the toggle is not interactable. Value changes take another path: Toggled is
 * listened to only between activation and deactivation, and reaches ValueChanged through
 * OnValueChanged. Setting a style also resolves the style mask again, which subclasses read when
 * they apply colours.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The canvas kit's toggle. A tap raises <see cref="Released"/> before the value changes, a key press after it.
/// </summary>
public class TUIToggle : CanvasToggle, ITUIButton, ITUIStylable, ITUIElement
{
    internal TUIStyleMask DefaultStyleMask = TUIStyleMask.Default;
    internal PlatformStyleMaskDictionary PlatformSpecificStyleMasks = [];
    internal TUIStyleResource? _style;

    private bool _isPointerInside;

    public event Action<ITUIButton>? Deselected;

    public event Action<ITUIButton>? Pressed;

    public event Action<ITUIButton>? Released;

    public event Action<ITUIButton>? Selected;

    /// <summary>Also raised when code sets the value, as long as the toggle is active.</summary>
    public event Action<bool>? ValueChanged;

    public TUIStyleMask ActiveStyleMask { get; private set; } = TUIStyleMask.Default;

    /// <summary>Whether a key press is being reported, so that the value has already changed.</summary>
    internal bool IsSubmitting { get; private set; }

    public virtual TUIStyleResource? Style
    {
        get => _style;
        set => SetStyle(value);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The call is virtual, so a subclass applies its colours here too. It also runs with a
        // null style, so that the mask is resolved in either case.
        SetStyle(_style);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        Toggled += OnValueChanged;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Toggled -= OnValueChanged;
        // Cleared so that, after reactivation, a release counts only once the pointer has entered
        // again.
        _isPointerInside = false;
    }

    public virtual void SetStyle(TUIStyleResource? style)
    {
        _style = style;
        SetActiveStyleMask();
    }

    public void SetActiveStyleMask() => ActiveStyleMask = PlatformSpecificStyleMasks.Resolve(DefaultStyleMask);

    public override void OnPointerEnter(PointerEvent pointer)
    {
        base.OnPointerEnter(pointer);
        _isPointerInside = true;
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        base.OnPointerExit(pointer);
        _isPointerInside = false;
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Raise(Pressed);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        // A release outside the toggle or during a drag raises nothing, even if Pressed was raised
        // before it.
        if (_isPointerInside && !pointer.IsDragging)
        {
            Raise(Released);
        }
    }

    public override void OnSelect()
    {
        base.OnSelect();
        Raise(Selected);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        Raise(Deselected);
    }

    public override void OnSubmit()
    {
        base.OnSubmit();
        // Listeners of Released can read IsOn directly while this is set; during a tap they must
        // invert it, as TelemetryButtonEffect does.
        IsSubmitting = true;
        Raise(Released);
        IsSubmitting = false;
    }

    protected virtual void OnValueChanged(bool value) =>
        Listeners.NotifyOfChange(ValueChanged, value, this, static toggle => toggle.IsOn);

    private void Raise(Action<ITUIButton>? listeners)
    {
        if (this != null && IsInteractable)
        {
            Listeners.Notify(listeners, this);
        }
    }
}
