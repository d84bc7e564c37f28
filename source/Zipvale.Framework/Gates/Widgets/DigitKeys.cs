using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The keyboard's digits, for the keypads.</summary>
internal static class DigitKeys
{
    /// <summary>
    /// Presses the buttons of all digits that went down in this frame, if the view that holds the keypad is open and on
    /// top.
    /// </summary>
    public static void Press<T>(T keypad)
        where T : Component, IAgeGateKeypad
    {
        for (var key = Key.Digit1; key <= Key.Digit0; key++)
        {
            if (
                Input.KeyWentDown(key)
                && keypad.SceneObject.GetComponentInParent<View>() is { State: ViewStateId.Opened }
            )
            {
                keypad.PressButton((key - Key.Digit1 + 1) % 10);
            }
        }
    }
}
