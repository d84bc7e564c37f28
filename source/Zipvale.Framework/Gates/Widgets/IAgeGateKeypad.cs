namespace Zipvale.Framework;

/// <summary>The keys of a gate, as its controller sees them.</summary>
public interface IAgeGateKeypad
{
    /// <summary>With the key's value, and what is shown for it if that differs.</summary>
    Action<string, string?>? ButtonReleased { get; set; }

    bool EnableOkButton { get; set; }

    bool EnableResetInputButton { get; set; }

    bool IsInteractable { get; set; }

    Action? OkButtonReleased { get; set; }

    Action? ResetInputButtonReleased { get; set; }
}
