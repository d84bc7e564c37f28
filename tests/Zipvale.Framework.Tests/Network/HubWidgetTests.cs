/*
 * Runs two hub widgets and a scroll area resizer in a simulated scene and checks what they show,
 * report and destroy. The component under test sits on the shared widget object or on an image
 * below it, and taps reach the shared list through ButtonTapped. xUnit builds a new instance for
 * each case, so textures, list and widget start fresh.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Network;

public sealed class HubWidgetTests : WorldTest
{
    private readonly Texture2D _icon = new(4, 4);
    private readonly Texture2D _picture = new(8, 4);
    private readonly List<UIIcon.IconMetadata> _tapped = [];
    private readonly SceneObject _widget;

    public HubWidgetTests() => _widget = new SceneObject("Widget", typeof(RectTransform));

    [Theory]
    [InlineData("com.tavro.dragonpost", 1)]
    [InlineData("", 0)]
    public void ALogoCarriesTheIconInItsTapsAndDestroysOnlyItsOwnPictures(string storeKey, int taps)
    {
        var image = AddImage();
        var logo = _widget.AddComponent<UILogo>(logo =>
            (logo._iconImage, logo._assetType) = (image, TappableHubAsset.eType.Log)
        );
        var replaced = new Texture2D(2, 2);
        logo.ButtonTapped += _tapped.Add;
        // Clicked before any setup: the exact tap count checked below leaves no room for an entry
        // from here.
        logo.OnIconClicked();

        logo.SetupIcon(_icon, replaced, storeKey, "SUB", "SUB_Logo.png");
        // This second setup displaces the first picture, which must be destroyed too, while the
        // icon stays the caller's and survives the widget.
        logo.SetupIcon(_icon, _picture, storeKey, "DRG", "DRG_Logo.png");
        logo.OnIconClicked();
        Assert.Same(_picture, image.Sprite!.Texture);
        // With an empty store key Repeat yields nothing, so no tap may be reported; otherwise the
        // single entry carries the names of the second setup.
        Assert.Equal(Enumerable.Repeat(new UIIcon.IconMetadata(_icon, storeKey, "DRG", "DRG_Logo.png"), taps), _tapped);
        Assert.Equal(taps > 0 ? "Log" : "Unknown", UserActivity.GetValueForKey("cross_promo_type"));

        EngineObject.Destroy(_widget);
        Frames(2);
        Assert.Equal((false, true, true), (_icon.IsDestroyed, replaced.IsDestroyed, _picture.IsDestroyed));
    }

    [Fact]
    public void ABannerShowsBothPicturesReportsItsTapAndDestroysOnlyTheBanner()
    {
        var (iconImage, bannerImage) = (AddImage(), AddImage());
        var banner = _widget.AddComponent<UIBanner>(banner =>
            (banner._iconImage, banner._bannerImage, banner._assetType) = (
                iconImage,
                bannerImage,
                TappableHubAsset.eType.Ban
            )
        );
        banner.ButtonTapped += _tapped.Add;

        banner.SetupBanner(_icon, _picture, "key", "DRG", "DRG_Banner.png");
        banner.OnIconClicked();
        Assert.Equal([_icon, _picture], [iconImage.Sprite!.Texture, bannerImage.Sprite!.Texture]);
        Assert.Equal([new(_icon, "key", "DRG", "DRG_Banner.png")], _tapped);
        Assert.Equal(
            ("Ban", "DRG"),
            (UserActivity.GetValueForKey("cross_promo_type"), UserActivity.GetValueForKey("app_name"))
        );

        EngineObject.Destroy(_widget);
        Frames(2);
        Assert.Equal((false, true), (_icon.IsDestroyed, _picture.IsDestroyed));
    }

    [Theory]
    [InlineData(1, 20)]
    [InlineData(2, -275)]
    public void AScrollAreaMovesItsLowerEdgeOnlyBesideAnotherSection(int sections, float bottom)
    {
        // ToList creates the images now, before the resizer is added; a lazy query would make new
        // ones at each enumeration.
        var areas = Enumerable.Range(0, sections).Select(_ => AddImage().RectTransform).ToList();
        areas[0].SetOffsets(new Vector2(10, 20), new Vector2(300, 400));
        areas[0].AddComponent<UIResizeScrollRect>(resize => resize._scrollRect = areas[0]);

        Frame();

        // Alone, the area keeps its lower offset of 20. Beside a second section only that value
        // changes, to -275.
        Assert.Equal((new Vector2(10, bottom), new Vector2(300, 400)), (areas[0].OffsetMin, areas[0].OffsetMax));
    }

    private CanvasImage AddImage()
    {
        var image = new SceneObject("Image", typeof(RectTransform)).AddComponent<CanvasImage>();
        image.Transform.SetParent(_widget.Transform);
        return image;
    }
}
