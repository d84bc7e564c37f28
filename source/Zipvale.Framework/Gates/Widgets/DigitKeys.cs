using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The keyboard's digits, for the keypads.</summary>
internal static class DigitKeys
{
    /// <summary>The digit that went down in this frame, if the view that holds the keypad is open and on top.</summary>
    public static int? PressedFor(Component keypad)
    {
        for (var key = Key.Digit1; key <= Key.Digit0; key++)
        {
            if (
                Input.KeyWentDown(key)
                && keypad.SceneObject.GetComponentInParent<View>() is { State: ViewStateId.Opened }
            )
            {
                return (key - Key.Digit1 + 1) % 10;
            }
        }

        return null;
    }
}
