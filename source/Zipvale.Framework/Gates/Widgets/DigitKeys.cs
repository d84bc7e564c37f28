using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The keyboard's digits, for the keypads.</summary>
internal static class DigitKeys
{
    /// <summary>Whether a digit went down in this frame, and the view that holds the keypad is open and on top.</summary>
    public static bool WentDownFor(Component keypad, int digit) =>
        Input.KeyWentDown(digit == 0 ? Key.Digit0 : Key.Digit1 + digit - 1)
        && keypad.SceneObject.GetComponentInParent<View>() is { State: ViewStateId.Opened };
}
