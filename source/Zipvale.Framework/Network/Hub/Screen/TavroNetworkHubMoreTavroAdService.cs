using Zipvale.Engine;
using static Zipvale.Framework.TavroNetworkHubAdService;

namespace Zipvale.Framework;

/// <summary>Owns the hub's screen: builds it for a cached ad, shows it, and turns its events into statuses.</summary>
public sealed class TavroNetworkHubMoreTavroAdService
{
    /// <summary>
    /// The listeners that were passed to the latest call of <see cref="Cache"/> or <see cref="Show"/>.
    /// </summary>
    private Action<AdvertisementServiceStatus>? _callback;

    public TavroNetworkHubMoreTavroAdService() => new LocalizedHeaderRequest().Init();

    public event Action? AdDismissed;

    public event Action<UIIcon.IconMetadata>? ButtonTapped;

    public static TavroNetworkHubLayoutConfiguration LayoutConfiguration { get; } = new();

    public bool MoreTavroIsShowing { get; private set; }

    public TavroNetworkHubMoreTavro? MoreTavroHub { get; private set; }

    public TavroNetworkHubLayoutConfiguration.Layout GetRandomLayout(AdConfig.AdEntry entry, AdConfig.AdType adType) =>
        LayoutConfiguration.GetRandomLayout(entry, adType);

    /// <summary>Replaces the screen, unless it is being shown.</summary>
    public void Cache(Action<AdvertisementServiceStatus>? callback, CachedAd cachedAd)
    {
        if (MoreTavroIsShowing)
        {
            return;
        }

        // Destroy the old screen immediately, because the next one registers its camera under the same name.
        EngineObject.DestroyNow(MoreTavroHub.OrNull()?.SceneObject);
        _callback = callback;
        SetupHubPopup(cachedAd).Cache(cachedAd);
    }

    public bool IsCached(CachedAd cachedAd) => MoreTavroHub != null && MoreTavroHub.IsCached(cachedAd);

    public void Show(Action<AdvertisementServiceStatus>? callback, CachedAd cachedAd)
    {
        _callback = callback;
        MoreTavroHub.OrNull()?.Show(cachedAd);
    }

    public void EnableTouches() => MoreTavroHub.OrNull()?.EnableTouches();

    public void DisableTouches() => MoreTavroHub.OrNull()?.DisableTouches();

    private TavroNetworkHubMoreTavro SetupHubPopup(CachedAd cachedAd)
    {
        var folder = $"Prefabs/Hub/{TavroNetworkHardwareSettings.OrientationFolder}";
        var name =
            TavroNetworkHardwareSettings.IsPortrait() || cachedAd.AdEntry.AdType() == AdConfig.AdType.HubButton
                ? "TavroNetworkHubMoreTavro"
                : "TavroNetworkHubMoreTavro_VideoAd";
        var template =
            Resources
                .Load<TavroNetworkHubMoreTavro>($"{folder}/{TavroNetworkHardwareSettings.PlayerAspect}/{name}")
                .OrNull()
            ?? Resources.Require<TavroNetworkHubMoreTavro>(
                $"{folder}/{TavroNetworkHardwareSettings.FallbackAspect}/{name}"
            );
        var hub = MoreTavroHub = SceneObject.Copy(template);
        hub.OnAdCacheSucceeded += () => Listeners.Notify(_callback, AdvertisementServiceStatus.AdCacheSucess);
        hub.OnAdCacheFailed += OnAdCacheFailed;
        hub.OnAdDisplayed += OnAdDisplayed;
        hub.OnDownloadTapped += OnDownloadTapped;
        hub.OnAdDismissed += OnAdDismissed;
        return hub;
    }

    /// <summary>Destroys the incomplete screen, and reports the failure.</summary>
    private void OnAdCacheFailed()
    {
        var callback = _callback;
        UnloadHubPopup();
        Listeners.Notify(callback, AdvertisementServiceStatus.AdCacheFailed);
    }

    private void OnAdDisplayed()
    {
        MoreTavroIsShowing = true;
        Listeners.Notify(_callback, AdvertisementServiceStatus.AdDisplayed);
    }

    private void OnDownloadTapped(UIIcon.IconMetadata icon)
    {
        DisableTouches();
        Listeners.Notify(ButtonTapped, icon);
    }

    private void OnAdDismissed()
    {
        if (!MoreTavroIsShowing)
        {
            // Report the failure, so that a request that waits for this hub does not run into its time-out.
            OnAdCacheFailed();
            return;
        }

        MoreTavroIsShowing = false;
        UnloadHubPopup();
        Listeners.Notify(AdDismissed);
    }

    private void UnloadHubPopup()
    {
        MoreTavroHub.OrNull()?.Unload();
        (MoreTavroHub, _callback) = (null, null);
    }
}
