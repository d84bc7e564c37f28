/*
 * Keeps the colours of a toggle's background and label in step with its value and interaction
 * state. Style, value, selection and pointer changes end in SetColors, which fades only the parts
 * that the active style mask allows. RestingState links the value to the look, so that an idle
 * toggle still shows whether it is on. SetStyle needs the base call first, because that call
 * resolves the mask it then reads.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A toggle that looks like a button with a label, and like a pressed one while it is on.</summary>
public class TUIToggleButton : TUIToggle
{
    internal TUIText? _text;
    internal ColorBlock _textColors = ColorBlock.Default;

    [Stored]
    private ColorBlock _backgroundColors;

    public string Text
    {
        get => _text != null ? _text.Value : "";
        set => _text.OrNull()?.SetValue(value);
    }

    public Font? Font
    {
        get => _text.OrNull()?.Font;
        set => _text.OrNull()?.Font = value!;
    }

    public FontStyle FontStyle
    {
        get => _text != null ? _text.FontStyle : FontStyle.Normal;
        set => _text.OrNull()?.SetStyle(value);
    }

    private ControlState RestingState => IsOn ? ControlState.Pressed : ControlState.Normal;

    /// <summary>The authored colours apply until a screen sets its style.</summary>
    protected override void OnCreate()
    {
        // Read before the base call, which runs SetStyle and may fill the field. If the field was
        // still empty, the authored colours then replace what SetStyle put there; a stored block
        // that is already filled is kept.
        var wasStyled = _backgroundColors != default;
        base.OnCreate();
        if (!wasStyled)
        {
            _backgroundColors = Colors;
        }
    }

    public override void SetStyle(TUIStyleResource? style)
    {
        base.SetStyle(style);
        // A null style is still recorded and the mask resolved by the base call, but the colours
        // in use stay as they are.
        if (style == null)
        {
            return;
        }

        _backgroundColors = TUIStyleResource.ShouldStyleBackground(ActiveStyleMask)
            ? style.ToggleButtonColors
            : ColorBlock.Default;
        if (TUIStyleResource.ShouldStyleText(ActiveStyleMask))
        {
            _textColors = style.ToggleButtonTextColors;
        }

        // At once, so that a screen does not open with its toggles still fading.
        SetColors(RestingState, immediate: true);
    }

    /// <summary>
    /// Shows the given state whatever the value is, so an on toggle can look off until the next
    /// call that uses RestingState.
    /// </summary>
    public void SetNormalColors(bool immediate) => SetColors(ControlState.Normal, immediate);

    public void SetHighlightedColors(bool immediate) => SetColors(ControlState.Highlighted, immediate);

    public void SetPressedColors(bool immediate) => SetColors(ControlState.Pressed, immediate);

    public void InitializeColors() => SetColors(RestingState, immediate: false);

    public override void OnSelect()
    {
        base.OnSelect();
        ShowState(ControlState.Highlighted, isInstant: false);
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        SetColors(RestingState, immediate: true);
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        InitializeColors();
    }

    protected override void OnValueChanged(bool value)
    {
        base.OnValueChanged(value);
        InitializeColors();
    }

    protected override void ShowState(ControlState state, bool isInstant)
    {
        base.ShowState(state, isInstant);
        // Highlighted and Pressed show as themselves only while the toggle is off. An on toggle
        // that is highlighted stays Pressed, and an off one that gets another state, such as
        // Disabled, shows Normal.
        SetColors(
            !IsOn && state is (ControlState.Highlighted or ControlState.Pressed) ? state : RestingState,
            isInstant
        );
    }

    private void SetColors(ControlState state, bool immediate)
    {
        if (TargetGraphic != null && TUIStyleResource.ShouldStyleBackground(ActiveStyleMask))
        {
            TargetGraphic.CrossFade(_backgroundColors[state], immediate ? 0 : _backgroundColors.FadeDuration);
        }

        if (_text != null && TUIStyleResource.ShouldStyleText(ActiveStyleMask))
        {
            // Overwrites a colour that other code gave the label, on each styled change of state.
            _text.Color = Color.White;
            _text.CrossFade(_textColors[state], immediate ? 0 : _textColors.FadeDuration);
        }
    }
}
