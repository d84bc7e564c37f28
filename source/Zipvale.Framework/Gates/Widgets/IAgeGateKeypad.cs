namespace Zipvale.Framework;

/// <summary>The keypad of a gate, as its <see cref="AgeGate"/> uses it.</summary>
public interface IAgeGateKeypad
{
    /// <summary>Called with the key's value, and with the text to display for it if that differs.</summary>
    Action<string, string?>? ButtonReleased { get; set; }

    bool EnableOkButton { get; set; }

    bool EnableResetInputButton { get; set; }

    bool IsInteractable { get; set; }

    Action? OkButtonReleased { get; set; }

    Action? ResetInputButtonReleased { get; set; }

    /// <summary>Presses the button at an index, unless it is locked.</summary>
    void PressButton(int index);
}
