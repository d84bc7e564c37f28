using Zipvale.Engine;
using AppMetadata = Zipvale.Framework.TavroNetworkCreativesConfiguration.AppMetadata;

namespace Zipvale.Framework;

/// <summary>
/// Base class for poster and film: one app with its icon, its name and a button to its store page. Unless both the icon
/// and the creative arrive whole, there is no ad.
/// </summary>
public abstract class MoreTavroPopupView : MoreTavroView
{
    internal UIIcon _uiIcon = null!;
    internal UILogo? _appLogo;
    internal SceneObject _downloadButton = null!;

    /// <summary>Shows the poster, or the film's first picture until the film runs.</summary>
    internal CanvasImage _staticImage = null!;

    private ContentProvider? _provider;
    private string _awaitedAddress = "";
    private Action<CachedDownloadRequest>? _onDownloaded;

    protected abstract TappableHubAsset.eType AssetType { get; }

    protected abstract ConfigURIs? Variants { get; }

    /// <summary>The button on the poster or film itself.</summary>
    protected abstract TUIButton TapableButton { get; }

    protected AppMetadata? App => CachedAdvertisement?.App;

    private string CreativeName => Variants?.WeightSelectedURI ?? "";

    public override void CachedAd(TavroNetworkHubAdService.CachedAd cachedAd)
    {
        base.CachedAd(cachedAd);
        if (cachedAd.Image.IsReady)
        {
            // The creatives are already loaded: the screen is only rebuilt before it is shown.
            CacheSuccess();
        }
        else
        {
            Download(PickAddress(App?.IconURIInfo), OnIconDownloaded);
        }
    }

    public override void CreateLayout(TavroNetworkHubAdService.CachedAd cachedAd)
    {
        var app = cachedAd.App!;
        var hasOwnAddress = app.Url.Length > 0;
        _uiIcon.ButtonTapped += OnButtonClicked;
        _appLogo.OrNull()?.ButtonTapped += OnButtonClicked;
        _uiIcon.SetupIcon(
            cachedAd.Icon.Texture,
            app.StoreKey,
            app.AppNameLine1,
            app.AppNameLine2,
            app.Name,
            app.IconURI ?? "",
            1
        );
        _uiIcon.ToggleTouch(hasOwnAddress);
        if (hasOwnAddress)
        {
            _uiIcon.DisableUI();
        }

        cachedAd.CurrentServingRequest.SaveAppCyclePosition();
        SetDownloadButtonStatus(_downloadButton);
        TapableButton.IsEnabled = _downloadButton.IsActiveSelf || hasOwnAddress;
        _staticImage.Sprite = cachedAd.Image.Texture!.SpriteFromTexture();
        UserActivity.CreativesDisplayed(
            app.Name,
            CreativeName,
            clearCreativesList: AssetType == TappableHubAsset.eType.Vid
        );
    }

    public override bool ShouldTurnOffTavroBranding() => App is { HizaZorivBranding: true };

    public override void OnButtonClicked(UIIcon.IconMetadata tappedApp)
    {
        if (App is { } app)
        {
            TappableHubAsset.NoteTap(AssetType, app.Name, CreativeName);
        }

        base.OnButtonClicked(tappedApp);
    }

    internal override void Release()
    {
        base.Release();
        StopWaiting();
    }

    /// <summary>
    /// Stores the fetched creative in the cached ad unless it is damaged, then calls <see cref="OnLoaded"/>.
    /// </summary>
    protected abstract void OnDownloadCompleted(CachedDownloadRequest request);

    protected void OnLoaded(CachedDownloadRequest request)
    {
        if (!CachedAdvertisement!.Image.IsReady)
        {
            OnDownloadFailed();
            return;
        }

        LastDownloadRequest = request.LoadedFromCache ? LastDownloadRequest : request;
        CacheSuccess();
    }

    /// <summary>Reports the failure, and moves on to the next app for the next attempt.</summary>
    protected virtual void OnDownloadFailed()
    {
        var campaign = CachedAdvertisement?.CurrentServingRequest;
        campaign?.SaveAppCyclePosition();
        if (campaign is { AppIndex: INITIAL_APP_INDEX })
        {
            NoMoreAppsToCache();
        }
        else
        {
            CacheFailed();
        }
    }

    /// <summary>Reduces the height of the screen's panel, which in portrait is high enough for many icons.</summary>
    protected void ShrinkPanel(float height)
    {
        if (Transform.Parent!.GetComponent<UIContentContainer>() is { } container)
        {
            container.AdjustPanelHeight(-height);
            container.AdjustBlurbPosition(-height);
        }
    }

    private void OnIconDownloaded(CachedDownloadRequest request)
    {
        if (LoadPicture(request.RemoteUri.AbsoluteUri).OrNull() is not { } icon)
        {
            OnDownloadFailed();
            return;
        }

        CachedAdvertisement!.Icon = new(request.LocalUri.LocalPath, icon, IsReady: true);
        Download(PickAddress(Variants), OnDownloadCompleted);
    }

    private void Download(string address, Action<CachedDownloadRequest> onDownloaded)
    {
        _provider = TavroNetworkHubAdService.MediaProvider;
        if (_provider is null || !Uri.TryCreate(address, UriKind.Absolute, out var uri))
        {
            OnDownloadFailed();
            return;
        }

        (_awaitedAddress, _onDownloaded) = (uri.AbsoluteUri, onDownloaded);
        _provider.DownloadCompleted += OnAnyDownloadCompleted;
        _provider.DownloadFailed += OnAnyDownloadFailed;
        _provider.Download(address);
    }

    private void OnAnyDownloadCompleted(CachedDownloadRequest request)
    {
        if (request.RemoteUri.AbsoluteUri == _awaitedAddress)
        {
            StopWaiting();
            _onDownloaded!(request);
        }
    }

    private void OnAnyDownloadFailed(CachedDownloadRequest request)
    {
        if (request.RemoteUri.AbsoluteUri == _awaitedAddress)
        {
            StopWaiting();
            OnDownloadFailed();
        }
    }

    private void StopWaiting()
    {
        _awaitedAddress = "";
        _provider?.DownloadCompleted -= OnAnyDownloadCompleted;
        _provider?.DownloadFailed -= OnAnyDownloadFailed;
    }
}
