/*
 * Tests separate helpers of the hub: the names for a screen's shape, the choice of an advert's
 * layout, the fade of the close button and the opening of outside addresses. The tests share no
 * state of their own and use the simulated screen, frames and list of opened addresses from the
 * base class.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Network;

public sealed class HubPartsTests : WorldTest
{
    /// <summary>
    /// Folder and label are chosen separately: 1920 by 1200 uses the 4:3 folder but is labelled
    /// 16:10. Upright screens get folders of their own, while the label stays that of the turned
    /// screen.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, "_16x9", "16:9")]
    [InlineData(2048, 1536, "_4x3", "4:3")]
    [InlineData(1920, 1200, "_4x3", "16:10")]
    [InlineData(1000, 1000, "_4x3", "Others")]
    [InlineData(2000, 1000, "_2x1", "2:1")]
    [InlineData(768, 1024, "_3x4", "4:3")]
    [InlineData(1080, 1920, "_9x16", "16:9")]
    [InlineData(1080, 2400, "_1x2", "Others")]
    public void AScreenHasItsFolderAndItsLabel(int width, int height, string folder, string label)
    {
        Screen.Resize(width, height);

        Assert.Equal(folder, TavroNetworkHardwareSettings.PlayerAspect.ToString());
        Assert.Equal(label, TavroNetworkHardwareSettings.GetAspectRatio());
    }

    /// <summary>
    /// The later of two targets for "Twice" wins. "Empty" names its layout in the wrong case, so
    /// none is recognised and the result is VideoPopup, not the ImagePopup its type would give.
    /// </summary>
    [Theory]
    [InlineData("Other", AdConfig.AdType.Interstitial, eLayout.ImagePopup)]
    [InlineData("Other", AdConfig.AdType.HubButton, eLayout.LargeIcons)]
    [InlineData("Other", AdConfig.AdType.Video, eLayout.VideoPopup)]
    [InlineData("Twice", AdConfig.AdType.Interstitial, eLayout.LargeIcons)]
    [InlineData("Empty", AdConfig.AdType.Interstitial, eLayout.VideoPopup)]
    public void TheTypeChoosesTheLayoutUnlessTheLocationIsTargeted(
        string location,
        AdConfig.AdType type,
        eLayout layout
    )
    {
        var layouts = new TavroNetworkHubLayoutConfiguration
        {
            TargetedLocations =
            {
                Target("Twice", "ImagePopup"),
                Target("Twice", "LargeIcons"),
                Target("Empty", "largeicons"),
            },
        };

        Assert.Equal(layout, layouts.GetRandomLayout(new() { Location = location }, type).Name);

        static TavroNetworkHubLayoutConfiguration.TargetedLocation Target(string location, string layout) =>
            TavroNetworkHubLayoutConfiguration.TargetedLocation.FromHashTable(
                new()
                {
                    ["Location"] = location,
                    ["SupportedLayouts"] = new ArrayList { layout },
                }
            );
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void TheCloseButtonHasFadedInAfterASecondAndAHalf(int framesPerSecond)
    {
        var image = new SceneObject("Cross", typeof(RectTransform)).AddComponent<CanvasImage>();
        // The image is assigned before the fade starts, since the fade works on it.
        image.AddComponent<UIImageAlpha>(fade => fade._targetImage = image).StartFadeIn();

        Frame(1f / framesPerSecond);
        Assert.InRange(image.Color.A, 0.001f, 0.02f);
        // One and a half seconds at either rate: 45 frames at 30 per second or 90 at 60. The fade
        // must therefore follow time, not the number of frames.
        Frames(framesPerSecond * 3 / 2, 1f / framesPerSecond);
        Assert.Equal(1, image.Color.A, 0.001f);
    }

    [Theory]
    [InlineData("https://example.com/game", true)]
    [InlineData("mailto:someone@example.com", false)]
    [InlineData("file:///etc/passwd", false)]
    public void AnAppsOwnAddressMustBeAWebPage(string address, bool opens)
    {
        TavroNetworkHubAdService.OpenExternalURL(address);

        // A refused address must leave the list of opened addresses empty, without an exception.
        Assert.Equal(opens, Opened.Count > 0);
    }
}
