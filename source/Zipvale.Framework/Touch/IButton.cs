namespace Zipvale.Framework;

/// <summary>Receives presses and releases.</summary>
public interface IButton
{
    /// <summary>
    /// Called when a finger touches the button, and again whenever it moves there. Returning true accepts the press.
    /// </summary>
    bool OnButtonDown();

    /// <summary>Called when a finger moves off the button without being lifted.</summary>
    void OnButtonUp();

    /// <summary>Called when the finger is lifted on the button, which completes the press.</summary>
    void OnButtonFire();

    /// <summary>Called when the finger is lifted elsewhere, or the touch is cancelled.</summary>
    void OnButtonCancel();
}
