namespace Zipvale.Framework;

/// <summary>Receives presses and releases.</summary>
public interface IButton
{
    /// <summary>At the touch, and again whenever a finger moves on the button. True accepts the press.</summary>
    bool OnButtonDown();

    /// <summary>A finger that still holds on has left the button.</summary>
    void OnButtonUp();

    /// <summary>Released on the button: the press counts.</summary>
    void OnButtonFire();

    /// <summary>Released elsewhere, or taken away.</summary>
    void OnButtonCancel();
}
