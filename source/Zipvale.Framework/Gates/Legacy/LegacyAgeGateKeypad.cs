/*
 * Turns the events of sprite buttons into key presses for a gate. The keypad registers itself as
 * an observer of its buttons, and a fired button is passed on through `ButtonReleased` with its id
 * as text. `PressButton` drives a button from code through the same steps as a touch.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A keypad of sprite buttons; a key's value is its id.</summary>
public sealed class LegacyAgeGateKeypad : SubjectObserver, IAgeGateKeypad
{
    private UIButton[] _uiButtons = [];

    public UIButton[] Buttons
    {
        get => _uiButtons;
        set => SetButtons(value);
    }

    public Action<string, string?>? ButtonReleased { get; set; }

    public Action? OkButtonReleased { get; set; }

    public Action? ResetInputButtonReleased { get; set; }

    public bool EnableResetInputButton { get; set; }

    public bool EnableOkButton { get; set; }

    public bool IsInteractable
    {
        get;
        set
        {
            field = value;
            Array.ForEach(_uiButtons, button => button.OrNull()?.SetEnabled(value));
        }
    }

    protected override void Update()
    {
        base.Update();
        DigitKeys.Press(this);
    }

    public void SetButtons(UIButton[] buttons)
    {
        // The old buttons are released before the array is replaced; otherwise they would go on
        // reporting to this keypad.
        Array.ForEach(_uiButtons, button => button.OrNull()?.UnregisterObserver(this));
        _uiButtons = buttons;
        Array.ForEach(_uiButtons, button => button.OrNull()?.RegisterObserver(this));
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        // A disabled keypad ignores its buttons even though it stays registered with them.
        if (IsActiveAndEnabled && subject is UIButton button && button.IsFired(subject, args))
        {
            ButtonReleased?.Invoke($"{button.UIButtonID}", null);
        }
    }

    /// <summary>Presses the button at an index, unless it is locked.</summary>
    public void PressButton(int index)
    {
        // A missing index, a destroyed button or a refused `OnButtonDown` ends the press here, so
        // up and fire only follow an accepted down.
        if (_uiButtons.ElementAtOrDefault(index).OrNull() is { } button && button.OnButtonDown())
        {
            button.OnButtonUp();
            button.OnButtonFire();
        }
    }
}
