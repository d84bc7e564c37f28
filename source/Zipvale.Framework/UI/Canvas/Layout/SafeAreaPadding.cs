using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Anchors its rectangle, once, to the part of the screen on which nothing of the device is in the way.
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
