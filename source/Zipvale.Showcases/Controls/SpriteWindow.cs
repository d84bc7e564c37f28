/*
 * Builds a scrolling window by hand, with toggles and a flowing text inside. Add makes the window
 * and the taller content first, joins them through a ScrollableView, and then fills the content
 * from the top down. The text area gets its width from a collider and its letters from two Word
 * templates, one for each font.
 */
using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>A window of the sprite kit that scrolls and clips a flowing text and a row of radio buttons.</summary>
internal static class SpriteWindow
{
    private const float Width = 260;

    private const string Words =
        "This text is set @word @by @word and flows around its marks. / ^An indent, a picture #0 in the line, and a forced / break. "
        + "/ / Drag it up, or fling it: sprites and letters are cut off at the edges of the window, and it stops at both ends.";

    public static void Add(float x)
    {
        var window = ScreenParts.AddGroup(null, "SpriteWindow", x, 0, -5);
        window.AddComponent<BoxCollider>(static box => box.Size = new Vector3(Width, 560, 0));
        var content = ScreenParts.AddGroup(window, "Content");
        // The content hangs down from its origin: centred at -440 and 880 high, it reaches from 0
        // to -880. The window shows 560 of that, so 320 are left to scroll.
        content.AddComponent<BoxCollider>(static box =>
            (box.Center, box.Size) = (new Vector3(0, -440, 1), new Vector3(Width, 880, 0))
        );
        window.AddComponent<ScrollableView>(view => view.ScrollingObject = content.SceneObject);

        var group = content.AddComponent<ToggleButtonGroup>();
        for (var i = 0; i < 3; i++)
        {
            // The toggles stand at -86, 0 and 86, and their ids 0 to 2 match their order in the
            // group's list.
            var toggle = ScreenParts.AddToggle(content, "Back", "Confirm", 86 * (i - 1), -50, scale: 0.4f);
            toggle.UIButtonID = i;
            group.ToggleButtons.Add(toggle);
        }

        var text = ScreenParts.AddGroup(content, "Text", y: -130);
        var bounds = text.AddComponent<BoxCollider>(static box => box.Size = new Vector3(Width, 1, 0));
        // The box is only there to hand the text area its bounds, so it is switched off as a
        // collider.
        bounds.IsEnabled = false;
        var picture = ScreenParts.AddSprite(text, "Buttons", "Confirm_Up", scale: 0.16f);
        text.AddComponent<TextArea>(area =>
        {
            (area.DefaultText, area.TextBounds, area.TextObjects) = (Words, bounds, [picture.SceneObject]);
            (area.LineHeight, area.LetterColor) = (38, Paper.Ink);
            (area.NormalTextTemplate, area.BoldTextTemplate) = (
                new Word(Paper.Running.Font!).Make("Word"),
                new Word(Font.Default).Make("BoldWord")
            );
        });
    }

    /// <summary>
    /// The font comes in through the constructor, so normal and bold words share the same size and
    /// left anchor and line up.
    /// </summary>
    private sealed class Word(Font font) : Template
    {
        public override void Build(SceneObject root)
        {
            root.Layer = Layers.Find("GUI");
            root.AddComponent<TextMesh>(text =>
                (text.Font, text.CharacterSize, text.Anchor) = (font, 26, TextAnchor.MiddleLeft)
            );
        }
    }
}
