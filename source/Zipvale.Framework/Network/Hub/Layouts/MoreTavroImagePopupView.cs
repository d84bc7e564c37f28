/*
 * Supplies the poster's part of the base class's sequence, in which the icon is fetched first,
 * then the creative. The fetched picture goes into the cached ad, and OnLoaded reports the
 * outcome.
 */
namespace Zipvale.Framework;

/// <summary>One app's poster.</summary>
public class MoreTavroImagePopupView : MoreTavroPopupView
{
    internal TUIButton _imageTapableButton = null!;

    protected override TappableHubAsset.eType AssetType => TappableHubAsset.eType.Img;

    protected override ConfigURIs? Variants => App?.ImageURIInfo;

    protected override TUIButton TapableButton => _imageTapableButton;

    protected override void OnDownloadCompleted(CachedDownloadRequest request)
    {
        var poster = LoadPicture(request.RemoteUri.AbsoluteUri);
        // A picture that cannot be decoded leaves IsReady false, which makes OnLoaded take the
        // failure path.
        CachedAdvertisement!.Image = new(request.LocalUri.LocalPath, poster, IsReady: poster != null);
        OnLoaded(request);
    }
}

/// <summary>The poster on an upright screen.</summary>
public sealed class MoreTavroPortraitImagePopupView : MoreTavroImagePopupView
{
    public override void CreateLayout(TavroNetworkHubAdService.CachedAd cachedAd)
    {
        ShrinkPanel(308);
        base.CreateLayout(cachedAd);
    }
}
