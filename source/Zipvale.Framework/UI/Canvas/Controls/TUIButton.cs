/*
 * Turns pointer, selection and submit input into the four kit events and matching colours.
 * Hovering and selection share one flag, _isPointerInside, which Enter sets and Leave clears. A
 * tap is released on pointer up if it passes the drag test, otherwise by the click, and a flag
 * keeps the two from both counting. Events pass through InvokeIfInteractable and colours through
 * ApplyColors, so a disabled button raises nothing and shows its disabled colours.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The canvas kit's push button. Subscribe to <see cref="Released"/> to react to it. It colours its label as well as
/// its background.
/// </summary>
public class TUIButton : CanvasButton, ITUIButton, ITUIElement
{
    internal TUIStyleMask DefaultStyleMask;
    internal PlatformStyleMaskDictionary PlatformSpecificStyleMasks = [];
    internal TUIText? _text;
    internal bool _isTextStyled = true;

    [Stored]
    private ColorBlock _textColors = ColorBlock.Default;
    /// <summary>
    /// Null until first resolved. Later changes to the default or platform masks have no effect on
    /// this button.
    /// </summary>
    private TUIStyleMask? _activeStyleMask;
    /// <summary>
    /// Tells the click that pointer up has already raised Released for the same tap.
    /// </summary>
    private bool _didPointerUpHandleReleasedAction;

    /// <summary>Also true while the button is selected.</summary>
    private bool _isPointerInside;
    private Vector2 _pointerDownPosition;

    public event Action<ITUIButton>? Deselected;

    public event Action<ITUIButton>? Pressed;

    public event Action<ITUIButton>? Released;

    public event Action<ITUIButton>? Selected;

    /// <summary>The label, if it has one.</summary>
    public TUIText? Text => _text;

    public override bool Interactable
    {
        get => base.Interactable;
        set => SetInteractable(value);
    }

    public ColorBlock BackgroundColors
    {
        get => Colors;
        set => Colors = value;
    }

    public ColorBlock ForegroundColors
    {
        get => _textColors;
        set => SetForegroundColors(value);
    }

    /// <summary>The style mask for this platform, resolved at its first use.</summary>
    public TUIStyleMask ActiveStyleMask
    {
        get
        {
            SetActiveStyleMask();
            return _activeStyleMask!.Value;
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        // Only the flag is cleared here; this override does not raise Deselected.
        _isPointerInside = false;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Drops the subscribers, so a destroyed button no longer refers to them.
        Deselected = Pressed = Released = Selected = null;
    }

    public void SetInteractable(bool isInteractable)
    {
        // Setting the same value again raises no event and leaves the colours alone.
        if (isInteractable != base.Interactable)
        {
            // Must run before the base value changes, because InvokeIfInteractable would drop the
            // event of a button that is already disabled.
            if (_isPointerInside)
            {
                // A disabled button reports no release, and its effects would keep showing the press.
                InvokeIfInteractable(Deselected);
            }

            base.Interactable = isInteractable;
            ApplyColors(ControlState.Normal);
        }
    }

    public void SetForegroundColors(ColorBlock colors)
    {
        _textColors = colors;
        ApplyColors(ControlState.Normal);
    }

    public void SetActiveStyleMask() => _activeStyleMask ??= PlatformSpecificStyleMasks.Resolve(DefaultStyleMask);

    public override void OnPointerEnter(PointerEvent pointer)
    {
        base.OnPointerEnter(pointer);
        Enter();
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        base.OnPointerExit(pointer);
        Leave();
        TUIEventSystem.SetSelectedObject(null);
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        (_pointerDownPosition, _didPointerUpHandleReleasedAction) = (pointer.Position, false);
        // The flag is normally set by an earlier enter or select; without it the press changes the
        // colours but raises no event.
        if (_isPointerInside)
        {
            InvokeIfInteractable(Pressed);
        }

        ApplyColors(ControlState.Pressed);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        // With a threshold of 10, a press at (100, 100) let go at (103, 104) moved 5 and is
        // released here. At (106, 108) it moved exactly 10, which is too far, so only a click can
        // still release it.
        if (_isPointerInside && !pointer.IsDragging && IsBelowDragThreshold(_pointerDownPosition, pointer.Position))
        {
            _didPointerUpHandleReleasedAction = true;
            ReleaseByPointer();
        }

        _pointerDownPosition = Vector2.Zero;
        ApplyColors(ControlState.Normal);
    }

    public override void OnPointerClick(PointerEvent pointer)
    {
        base.OnPointerClick(pointer);
        // Reached without a release when pointer up refused the tap, so the click raises Released
        // instead.
        if (!_didPointerUpHandleReleasedAction)
        {
            ReleaseByPointer();
        }

        _didPointerUpHandleReleasedAction = false;
    }

    public override void OnSelect()
    {
        base.OnSelect();
        Enter();
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        Leave();
    }

    public override void OnSubmit()
    {
        base.OnSubmit();
        // A submit counts as being inside, so disabling the button from a Released listener also
        // raises Deselected.
        _isPointerInside = true;
        if (IsEventSystemEnabled())
        {
            InvokeIfInteractable(Released);
            ApplyColors(ControlState.Pressed);
        }
    }

    public static bool IsEventSystemEnabled() => EventSystem.Current != null;

    /// <summary>
    /// Returns whether the pointer moved too little for a drag. Always false with an event system other than the kit's:
    /// then only the click counts as the release.
    /// </summary>
    public static bool IsBelowDragThreshold(Vector2 pointerDownPosition, Vector2 pointerUpPosition) =>
        EventSystem.Current is TUIEventSystem system
        && Vector2.Distance(pointerDownPosition, pointerUpPosition) < system.DragThreshold;

    protected void InvokeIfInteractable(Action<ITUIButton>? action)
    {
        // The action is null when the event has no subscribers.
        if (action is not null && IsInteractable)
        {
            Listeners.Notify(action, this);
        }
    }

    protected override void ShowState(ControlState state, bool isInstant)
    {
        base.ShowState(state, isInstant);
        // The selected state uses the normal colours; the highlight on selection comes from Enter.
        ApplyColors(state == ControlState.Selected ? ControlState.Normal : state, isInstant);
    }

    private void Enter()
    {
        // Set before Selected is raised, so a listener that disables the button at once still gets
        // Deselected.
        _isPointerInside = true;
        ApplyColors(ControlState.Highlighted);
        InvokeIfInteractable(Selected);
    }

    private void Leave()
    {
        // Cleared before Deselected is raised, so a listener that disables the button does not
        // trigger that event a second time.
        _isPointerInside = false;
        ApplyColors(ControlState.Normal);
        InvokeIfInteractable(Deselected);
    }

    private void ReleaseByPointer()
    {
        if (IsEventSystemEnabled())
        {
            // A listener may destroy this button or change the event system, so both are looked at
            // afresh afterwards.
            InvokeIfInteractable(Released);
            // If a listener has selected something else, that stays selected.
            if (this != null && EventSystem.Current.OrNull()?.Selected == SceneObject)
            {
                TUIEventSystem.SetSelectedObject(null);
            }
        }
    }

    /// <summary>Shows the colours of a state; a disabled button always keeps the disabled colours.</summary>
    private void ApplyColors(ControlState state, bool isInstant = false)
    {
        if (!IsActiveAndEnabled)
        {
            return;
        }

        // A press on a disabled button, for example, asks for Pressed but gets Disabled.
        state = IsInteractable ? state : ControlState.Disabled;
        var seconds = isInstant ? 0 : Colors.FadeDuration;
        // The style mask governs only the background; the label depends on _isTextStyled.
        if (TargetGraphic != null && TUIStyleResource.ShouldStyleBackground(ActiveStyleMask))
        {
            TargetGraphic.CrossFade(Colors[state], seconds);
        }

        if (_text != null && _isTextStyled)
        {
            // Overwrites any colour set directly on the label, so a lasting colour has to go
            // through ForegroundColors.
            _text.Color = Color.White;
            _text.CrossFade(_textColors[state], seconds);
        }
    }
}
