using Zipvale.Content.Canvases;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Hub;

/// <summary>What the hub's screen and its sections share.</summary>
internal static class HubParts
{
    /// <summary>Lets a section's root fill the hub's panel.</summary>
    public static RectTransform AsSection(this SceneObject root)
    {
        root.Layer = GameLayers.Hub;
        return ((RectTransform)root.Transform).Inset(default);
    }

    /// <summary>Turns a rectangle into a button that makes a sound, and shrinks while it is pressed.</summary>
    public static TUIButton AsButton(this RectTransform rect, Action onRelease, float pressedScale = 0.92f)
    {
        var mark = rect.AddRect("Focus");
        mark.SiblingIndex = 0;
        mark.AddPlate(Paper.Blue.WithAlpha(0.45f), 28, inset: -6);
        mark.SceneObject.SetActive(false);
        var button = rect.AddComponent<TUIButton>(button => button.FocusMark = mark.SceneObject);
        rect.AddComponent<ScaleButtonEffect>(effect =>
            (effect._useScaleByFactor, effect._scaleByFactor) = (true, pressedScale)
        );
        rect.AddComponent<SoundButtonEffect>(static effect =>
            effect.ReleasedSoundEffect = ScreenParts.Sound("Button_Up")
        );
        return button.Calling(onRelease);
    }

    public static TUIButton Calling(this TUIButton button, Action onRelease)
    {
        button.AddComponent<CallButtonEffect>(effect => effect._calls = [onRelease]);
        return button;
    }

    /// <summary>One line of an app's name; it shrinks where it is too long.</summary>
    public static TUIText AddNameLine(this RectTransform parent, int size, TextAnchor alignment) =>
        parent.AddText(
            "Name",
            "",
            Paper.Label with
            {
                MinSize = 14,
                MaxSize = size,
                Alignment = alignment,
                IsRichText = false,
            }
        );
}
