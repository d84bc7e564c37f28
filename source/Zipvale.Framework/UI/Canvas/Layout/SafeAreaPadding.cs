using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Anchors its rectangle, once, to the safe area of the screen, which no notch or system bar covers.
/// Kept for other games.
/// </summary>
public sealed class SafeAreaPadding : Component
{
    protected override void OnCreate()
    {
        base.OnCreate();
        ApplySafeArea(Transform as RectTransform);
    }

    public static void ApplySafeArea(RectTransform? rectTransform)
    {
        if (rectTransform != null && RepositionToResizeCam.FindDisplay() is { } display)
        {
            var screen = new Vector2(Screen.Width, Screen.Height);
            rectTransform.SetAnchors(display.SafeArea.Min / screen, display.SafeArea.Max / screen);
        }
    }
}
