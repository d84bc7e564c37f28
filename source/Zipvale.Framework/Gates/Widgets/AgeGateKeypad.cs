/*
 * Collects the releases of a gate's buttons and passes them on through three callbacks, which the
 * owner of the keypad sets. Physical digit keys take the same path: Update asks DigitKeys, which
 * calls PressButton, which submits the button as if it had been tapped. The buttons are listened
 * to only between OnActivated and OnDeactivated. Missing buttons are skipped throughout.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Turns presses into input: a number key gives its digit, any other button the text of its label.</summary>
public sealed class AgeGateKeypad : Component, IAgeGateKeypad
{
    /// <summary>The digits from 0 to 9 first, then the picture buttons.</summary>
    internal List<TUIButton> _buttons = [];
    internal List<TUIText> _buttonDigitTexts = [];
    internal TUIButton? _resetInputButton;
    internal TUIButton? _okButton;

    public IReadOnlyList<TUIButton> Buttons => _buttons;

    public IReadOnlyList<TUIText> ButtonDigitTexts => _buttonDigitTexts;

    public Action<string, string?>? ButtonReleased { get; set; }

    public Action? OkButtonReleased { get; set; }

    public Action? ResetInputButtonReleased { get; set; }

    public bool EnableOkButton
    {
        get;
        // The value is stored even if there is no button, so the getter returns what was last set
        // and not what the canvas shows. Until the first set it returns false.
        set => AgeGateViewUi.Show(field = value, _okButton);
    }

    public bool EnableResetInputButton
    {
        get;
        set => AgeGateViewUi.Show(field = value, _resetInputButton);
    }

    public bool IsInteractable
    {
        get;
        set => SetInteractable(field = value);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _buttons.ForEach(button => button.OrNull()?.Released += OnButtonReleased);
        _okButton.OrNull()?.Released += OnOkButtonReleased;
        _resetInputButton.OrNull()?.Released += OnResetInputButtonReleased;
    }

    protected override void Update()
    {
        base.Update();
        DigitKeys.Press(this);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        // Mirrors OnActivated handler for handler; one left out here would be added again on the
        // next activation and report each press twice.
        _buttons.ForEach(button => button.OrNull()?.Released -= OnButtonReleased);
        _okButton.OrNull()?.Released -= OnOkButtonReleased;
        _resetInputButton.OrNull()?.Released -= OnResetInputButtonReleased;
    }

    /// <summary>Presses the button at an index, unless it is hidden or locked.</summary>
    public void PressButton(int index)
    {
        // An index outside the list, negative ones included, yields null and does nothing.
        // DigitKeys passes 0 to 9 as the index, so the order of the list decides which digit is
        // pressed.
        if (_buttons.ElementAtOrDefault(index).OrNull() is { IsActiveAndEnabled: true, IsInteractable: true } button)
        {
            button.OnSubmit();
        }
    }

    private void SetInteractable(bool isInteractable)
    {
        // Locks the OK and reset buttons together with the keys; the appended entries may be null.
        foreach (var button in _buttons.Append(_okButton).Append(_resetInputButton))
        {
            button.OrNull()?.Interactable = isInteractable;
        }
    }

    private void OnButtonReleased(ITUIButton button)
    {
        var label = (button as TUIButton).OrNull()?.Text.OrNull()?.Value ?? "";
        // A number key with the number 7 and the label "VII" gives ("7", "VII"); a picture button
        // labelled "Star" gives ("Star", "").
        var (value, localized) = button is AgeGateKeypadButton key ? ($"{key.ButtonNumber}", label) : (label, "");
        ButtonReleased?.Invoke(value, localized);
    }

    private void OnOkButtonReleased(ITUIButton button) => OkButtonReleased?.Invoke();

    private void OnResetInputButtonReleased(ITUIButton button) => ResetInputButtonReleased?.Invoke();
}
