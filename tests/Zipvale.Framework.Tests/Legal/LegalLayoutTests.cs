/*
 * Checks the components that fit rectangles, text sizes and underlines to their container, screen
 * or language. Each test builds boxes on a canvas, attaches the component, then changes a size or
 * has set the screen beforehand, and compares the resulting sizes. The components react by
 * themselves, so no test calls a layout step.
 */
using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Framework.AdjustTextBasedOnLocale;

namespace Zipvale.Framework.Tests.Legal;

public sealed class LegalLayoutTests : CanvasTest
{
    [Fact]
    public void HeightsFollowTheContainerWhenTheRectangleChanges()
    {
        var container = Box(height: 200);
        var share = Box(height: 50).AddComponent<RelativeHeightScaler>(scaler => scaler._containerRect = container);
        var whole = Box(parent: container).AddComponent<UIScaleToParent>();
        // Records the share of the container's height, 50 / 200 = 0.25, and so must run before the
        // container grows; 0.25 * 400 then gives 100.
        share.CacheCurrentValues();
        container.SizeDelta = new Vector2(100, 400);
        // The height of 1 is overwritten in both boxes, while the width of 70 stays.
        share.RectTransform.SizeDelta = whole.RectTransform.SizeDelta = new Vector2(70, 1);

        Assert.Equal(new Vector2(70, 100), share.RectTransform.Size);
        Assert.Equal(new Vector2(70, 400), whole.RectTransform.Size);
    }

    /// <summary>
    /// An upright screen multiplies the height by its own proportions, 90 * 1280 / 720 = 160, and
    /// sets the width to 0; a wide one leaves the box as it was.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 100, 90)]
    [InlineData(720, 1280, 0, 160)]
    public void OnlyAnUprightScreenStretchesTheHeight(int screenWidth, int screenHeight, float width, float height)
    {
        Screen.Resize(screenWidth, screenHeight);

        var scaler = Box(height: 90).AddComponent<AspectRatioHeightScaler>();

        Assert.Equal(new Vector2(width, height), scaler.RectTransform.SizeDelta);
    }

    /// <summary>
    /// Two entries fit German on a wide screen, and the earlier one wins with 20. French has no
    /// entry, and a null locale registers no service here; both keep the text's own 50.
    /// </summary>
    [Theory]
    [InlineData("de", 1280, 20)]
    [InlineData("de", 400, 30)]
    [InlineData("fr", 1280, 50)]
    [InlineData(null, 1280, 50)]
    public void ATextTakesTheFirstSizesForItsLanguageAndOrientation(string? locale, int screenWidth, int size)
    {
        Screen.Resize(screenWidth, 720);
        if (locale != null)
        {
            SaveManager.PrewarmInstance();
            CoreServices.Set<ILocalizationService>(new LocalizationService(null) { Locale = Locale.Parse(locale) });
        }

        var text = Box().AddComponent<CanvasText>();
        text.FontData = text.FontData with { Size = 50, MinSize = 45, MaxSize = 55 };

        text.AddComponent<AdjustTextBasedOnLocale>(adjuster =>
        {
            adjuster._textToAdjust = text;
            adjuster._overrideData =
            [
                new(30, 25, 35, TextOrientationOptions.Portrait, "de"),
                new(20, 15, 25, TextOrientationOptions.Landscape, "de"),
                new(10, 5, 15, TextOrientationOptions.Landscape, "de"),
            ];
        });

        Assert.Equal((size, size - 5, size + 5), (text.FontData.Size, text.FontData.MinSize, text.FontData.MaxSize));
    }

    [Fact]
    public void AnUnderlineIsALittleLongerThanItsWordsButStaysWithinTheLabel()
    {
        var label = Box().AddComponent<TUIText>(static text => text.Text = "Terms of use");
        var line = Box(height: 2, parent: label).AddComponent<TUIImage>();
        var resizer = label.AddComponent<UnderlineResizer>(resizer =>
            (resizer._text, resizer._underlineRenderer) = (label, line)
        );

        label.RectTransform.SizeDelta = new Vector2(900, 40);
        Assert.Equal(1.15f * resizer.CalculateWidth(), line.RectTransform.Size.X, 0.01f);
        // 20 is less than 1.15 times the width of the words, so the label's width becomes the
        // limit; the line keeps its height of 2.
        label.RectTransform.SizeDelta = new Vector2(20, 40);
        Assert.Equal(new Vector2(20, 2), line.RectTransform.Size);
    }
}
