using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A section of the hub. It fetches its creative while the screen is inactive, reports success or failure once, and
/// builds its content when the screen is shown.
/// </summary>
public abstract class MoreTavroView : SubjectObserver
{
    public const int INITIAL_APP_INDEX = 0;

    static MoreTavroView() => Application.WorldEmptied += static () => LastDownloadRequest = null;

    public event Action<UIIcon.IconMetadata>? ButtonTapped;
    public event Action? OnCachedAdSuccess;
    public event Action? OnCachedAdFailed;

    /// <summary>Raised when no app is left to try.</summary>
    public event Action? ClearCache;

    /// <summary>The last creative that did not come from the cache.</summary>
    public static CachedDownloadRequest? LastDownloadRequest { get; protected set; }

    /// <summary>Null before the caching, and after the release.</summary>
    public TavroNetworkHubAdService.CachedAd? CachedAdvertisement { get; private set; }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Release();
    }

    public virtual void CachedAd(TavroNetworkHubAdService.CachedAd cachedAd) => CachedAdvertisement = cachedAd;

    public abstract void CreateLayout(TavroNetworkHubAdService.CachedAd cachedAd);

    /// <summary>Seconds until the hub can be closed.</summary>
    public virtual int CloseButtonTimer() => 0;

    public virtual bool ShouldTurnOffInGameCameras() => false;

    public virtual bool ShouldTurnOffTavroBranding() => false;

    public virtual bool ShouldCheckForAspect() => true;

    public virtual void SetDownloadButtonStatus(SceneObject downloadButton)
    {
        if (string.IsNullOrEmpty(CachedAdvertisement?.App?.StoreKey))
        {
            downloadButton.SetActive(false);
        }
    }

    public virtual void OnButtonClicked(UIIcon.IconMetadata tappedApp) => ButtonTapped?.Invoke(tappedApp);

    /// <summary>
    /// Releases listeners and resources. The screen calls this method, because OnDestroyed is not called on a view that
    /// was never active.
    /// </summary>
    internal virtual void Release()
    {
        OnCachedAdSuccess = OnCachedAdFailed = ClearCache = null;
        (ButtonTapped, CachedAdvertisement) = (null, null);
    }

    protected void CacheSuccess() => OnCachedAdSuccess?.Invoke();

    protected void CacheFailed() => OnCachedAdFailed?.Invoke();

    protected void NoMoreAppsToCache() => ClearCache?.Invoke();

    /// <summary>The address of one of the variants, picked by weight; empty when there is none.</summary>
    protected static string PickAddress(ConfigURIs? variants) =>
        TavroNetworkCreativesConfiguration.AppMetadata.SetWeightSelectedURI(variants) is { Length: > 0 } name
            ? UriExtensions.BuildAssetUri(name)
            : "";

    /// <summary>Loads a downloaded picture. Returns null if it is missing or damaged.</summary>
    protected static Texture2D? LoadPicture(string address) =>
        address.Length > 0
        && TavroNetworkHubAdService.MediaProvider?.GetTextureForUri(address).OrNull() is { Width: > 0 } texture
            ? texture
            : null;
}
