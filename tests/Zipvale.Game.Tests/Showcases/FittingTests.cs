/*
 * Loads the fitting showcase at several window widths and checks it in two passes. First the
 * plates of the buttons must lie on the screen, then the texts must fit their colliders in each
 * supported locale. The texts seen are gathered over the locales, to prove that switching really
 * changes them.
 */
using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Showcases;

/// <summary>One screen on windows of all shapes, in all languages of the game.</summary>
public sealed class FittingTests : WorldTest
{
    [Theory]
    [InlineData(1024)]
    [InlineData(1365)]
    [InlineData(1706)]
    public void ButtonsStayOnTheScreenAndTextsInTheirBoxes(int width)
    {
        GameLayers.Name();
        Screen.Resize(width, 768);
        Scenes.Load("Showcase/Fitting");
        Frames(3);
        foreach (var button in Scenes.FindComponents<UIButton>())
        {
            var plate = button.GetComponentInChildren<MeshRenderer>()!.Bounds;
            // The two opposite corners of the bounds are enough to show that the whole plate is on
            // the screen.
            Assert.True(ScreenUtility.IsPointOnScreen(plate.Min, 0), button.Name);
            Assert.True(ScreenUtility.IsPointOnScreen(plate.Max, 0), button.Name);
        }

        var localization = CoreServices.Get<ILocalizationService>()!;
        var seen = new HashSet<string>();
        foreach (var locale in localization.SupportedLocales!)
        {
            localization.Locale = locale;
            // The texts get a frame to take up the new locale before they are measured.
            Frame();
            foreach (var text in Scenes.FindComponents<LocalizedText>())
            {
                var size = text.GetComponent<TextMesh>()!.LocalBounds.Size;
                var box = text.GetComponent<BoxCollider>()!.Size;
                // A text may exceed its box by less than one unit, but one without width fails.
                Assert.True(size.X > 0 && size.X < box.X + 1 && size.Y < box.Y + 1, $"{locale.ID}: {text.CurrentText}");
                seen.Add(text.CurrentText);
            }
        }

        // Simplified and traditional Chinese share some texts.
        Assert.InRange(seen.Count, 40, 4 * localization.SupportedLocales.Count);
    }
}
