/*
 * Keeps up to two prepared hubs in static slots and takes each from caching through display to
 * dismissal. An instance must be constructed before anything is cached or played, because the
 * constructor creates the screen service and loads the campaigns. Cache picks the campaign for a
 * location and hands the new hub to the screen; Play shows it and connects its taps and its
 * dismissal. Dismissal reports to the status listeners, then empties the slot and drops those
 * listeners. The slots, the events and the open gate are static, so they are shared by all
 * instances.
 */
using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>
/// Prepares and opens hubs. It caches one for the current location and one for the hub button, but both use the same
/// screen: caching one invalidates the other.
/// </summary>
public sealed partial class TavroNetworkHubAdService
{
    internal const string Automatic = "Automatic";
    internal const string HubButtonLocation = TavroNetworkHubButtonManager.HubButtonLocationName;

    private static CachedAd? s_cachedInterstitialAd;
    private static CachedAd? s_cachedHubButtonAd;

    /// <summary>
    /// A static constructor runs once, so ForgetRun is subscribed once however many instances are
    /// created.
    /// </summary>
    static TavroNetworkHubAdService() => Application.WorldEmptied += ForgetRun;

    public TavroNetworkHubAdService()
    {
        MediaProvider?.RequiresCachedAssetCleanup();
        // The configuration is kept from one instance to the next and loaded by the first; the
        // screen service below is replaced each time.
        if (Configuration == null)
        {
            Configuration = DynamicConfiguration.Create<TavroNetworkHubCampaignConfiguration>();
            // Subscribed before Load, so that even an immediate response is handled.
            Configuration.ServerResponseReceived += OnServerResponseReceived;
            Configuration.Load();
        }

        MoreTavroAdService = new TavroNetworkHubMoreTavroAdService();
    }

    /// <summary>Raised with each status of a hub. All listeners are removed whenever a cached hub is cleared.</summary>
    public static event Action<AdvertisementServiceStatus>? HubAdStatusUpdated;

    /// <summary>Raised whenever the download of a promoted app's icon has succeeded or failed.</summary>
    public static event Action? OnIntialized;

    public static TavroNetworkHubCampaignConfiguration? Configuration { get; private set; }

    public static TavroNetworkHubMoreTavroAdService? MoreTavroAdService { get; private set; }

    internal static ContentProvider? MediaProvider => CoreServices.Get<ICrossPromotionService>()?.MediaProvider;

    public static bool MoreTavroHubIsShowing() => MoreTavroAdService is { MoreTavroIsShowing: true };

    public static void CacheInterstitialAd(AdConfig.AdEntry entry)
    {
        if (TavroNetworkHubWrapper.HubTrigger != TavroNetworkHubWrapper.eHubTrigger.HUB_BUTTON_TAPPED)
        {
            UserActivity.AddToHubTelemery(UserActivity.ButtonAnimation, Automatic);
        }

        Cache(ref s_cachedInterstitialAd, entry);
    }

    public static void CacheHubButtonAd(AdConfig.AdEntry entry) => Cache(ref s_cachedHubButtonAd, entry);

    /// <summary>
    /// Returns whether a hub for this kind of ad is cached. If so, the hub will be shown for this entry.
    /// </summary>
    public static bool IsInterstitialAdCached(AdConfig.AdEntry entry) => IsCached(ref s_cachedInterstitialAd, entry);

    /// <inheritdoc cref="IsInterstitialAdCached"/>
    public static bool IsHubButtonAdCached(AdConfig.AdEntry entry) => IsCached(ref s_cachedHubButtonAd, entry);

    public static void PlayInterstitialAd()
    {
        if (s_cachedInterstitialAd is { } ad)
        {
            // Rebuild the screen, because it may have been built for another ad entry.
            MoreTavroAdService!.Cache(HubAdStatusUpdated, ad);
            Play(ad, OnInterstitialAdTapped, OnInterstitialAdDismissed);
        }
    }

    /// <summary>
    /// Does not rebuild the screen as PlayInterstitialAd does. If the screen has since been
    /// prepared for another hub, Play reports AdCacheFailed.
    /// </summary>
    public static void PlayHubButtonAd()
    {
        if (s_cachedHubButtonAd is { } ad)
        {
            Play(ad, OnHubButtonAdTapped, OnHubButtonAdDismissed);
        }
    }

    public static void EnabledHubTouches() => MoreTavroAdService?.EnableTouches();

    public static void DisableTouches() => MoreTavroAdService?.DisableTouches();

    public static void ClearInterstitialAdCache() => Clear(ref s_cachedInterstitialAd);

    public static void ClearHubButtonAdCache() => Clear(ref s_cachedHubButtonAd);

    private static void OnServerResponseReceived(DynamicConfiguration configuration)
    {
        // The configuration of the creatives may arrive after this one.
        TavroNetworkCreativesConfiguration.AppsLoaded -= DownloadCreatives;
        TavroNetworkCreativesConfiguration.AppsLoaded += DownloadCreatives;
        // Covers the case in which the creatives' configuration came first. Apps whose metadata is
        // still unknown are skipped now and handled when AppsLoaded is raised.
        DownloadCreatives();
    }

    /// <summary>Fetches the icons. Posters and films are fetched when a hub needs them.</summary>
    private static void DownloadCreatives()
    {
        if (MediaProvider is not { } provider || TavroNetworkSettings.ContentAddress.Length == 0)
        {
            return;
        }

        List<string> icons = [];
        List<string> others = [];
        // An app promoted at several locations is handled once: lists of A, B and B, C give A, B,
        // C.
        foreach (var code in Configuration!.Locations.SelectMany(static entry => entry.Apps).Distinct())
        {
            if (TavroNetworkCreativesConfiguration.GetAppMetadata(code) is { } app)
            {
                app.IconURIInfo.BuildAssetUri(ref icons);
                app.VideoURIInfo.BuildAssetUri(ref others);
                app.ImageURIInfo.BuildAssetUri(ref others);
            }
        }

        // Icons, films and posters are all queued here, before the downloads start, but the icons
        // alone are downloaded below.
        foreach (var address in icons.Concat(others))
        {
            provider.QueueCachedAssetsCleanup(new(TavroNetworkService.Uri) { Uri = address });
        }

        icons.ForEach(address => provider.Download(address, OnDownloadComplete));
    }

    private static void OnDownloadComplete() => Listeners.Notify(OnIntialized);

    /// <summary>
    /// Replaces the hub in the slot. The old creatives are destroyed first, so the slot stays empty
    /// if no campaign or no app is found.
    /// </summary>
    private static void Cache(ref CachedAd? slot, AdConfig.AdEntry entry)
    {
        slot?.DestroyCreatives();
        slot = null;
        // A location that merely contains the hub button's name is reduced to that name, so one
        // campaign serves the button wherever it appears. Find then takes the first campaign that
        // lists the key.
        var key = entry.Location?.Contains(HubButtonLocation) == true ? HubButtonLocation : entry.Location ?? "";
        if (Configuration.OrNull()?.Locations.Find(campaign => campaign.Locations.Contains(key)) is not { } serving)
        {
            LogMessage(eLevel.ERROR, "Request ad was not processed..");
            return;
        }

        if (serving.Apps.Count == 0)
        {
            LogMessage(eLevel.ERROR, "App list for current location is empty");
            Listeners.Notify(HubAdStatusUpdated, AdvertisementServiceStatus.AdCacheFailed);
            return;
        }

        slot = new CachedAd
        {
            App = TavroNetworkCreativesConfiguration.GetAppMetadata(serving.GetApp()),
            AdEntry = entry,
            CurrentServingRequest = serving,
            Layout = MoreTavroAdService!.GetRandomLayout(entry, entry.AdType()),
        };
        // The screen gets the listeners subscribed at this moment. Later changes to the event do
        // not alter that delegate, so a handler must subscribe before it asks for caching.
        MoreTavroAdService.Cache(HubAdStatusUpdated, slot);
    }

    /// <summary>
    /// Also changes the slot: it is emptied if the screen no longer holds this hub. If only the
    /// layout does not suit the ad type, the hub stays for a later request that it does suit.
    /// </summary>
    private static bool IsCached(ref CachedAd? slot, AdConfig.AdEntry entry)
    {
        if (slot is null || !MoreTavroAdService!.IsCached(slot))
        {
            slot = null;
            return false;
        }

        if (!TavroNetworkHubLayoutConfiguration.IsValidLayout(slot.Layout.Name, entry.AdType()))
        {
            return false;
        }

        // From here the exit gate setting and the entry point in the store token come from the
        // entry to be shown, not from the one that was cached.
        slot.AdEntry = entry;
        return true;
    }

    private static void Play(CachedAd ad, Action<UIIcon.IconMetadata> onTapped, Action onDismissed)
    {
        var screen = MoreTavroAdService!;
        if (!screen.IsCached(ad))
        {
            Listeners.Notify(HubAdStatusUpdated, AdvertisementServiceStatus.AdCacheFailed);
            return;
        }

        UserActivity.AddToHubTelemery(UserActivity.HubType, ad.Layout.Name.ToString());
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.HubType, ad.Layout.Name.ToString());
        // Connected only after the check above, so a failed play leaves nothing behind. The
        // matching dismissal method must remove both, or a tap in the next hub would be handled
        // twice.
        screen.ButtonTapped += onTapped;
        screen.AdDismissed += onDismissed;
        screen.Show(HubAdStatusUpdated, ad);
    }

    private static void OnInterstitialAdDismissed()
    {
        MoreTavroAdService!.ButtonTapped -= OnInterstitialAdTapped;
        MoreTavroAdService.AdDismissed -= OnInterstitialAdDismissed;
        // Set before Dismiss, whose AdDismissed status makes the handler close the interstitial's
        // session.
        UserActivity.SetCDNAnalytics(MoreTavroView.LastDownloadRequest);
        Dismiss(ref s_cachedInterstitialAd);
    }

    private static void OnHubButtonAdDismissed()
    {
        MoreTavroAdService!.ButtonTapped -= OnHubButtonAdTapped;
        MoreTavroAdService.AdDismissed -= OnHubButtonAdDismissed;
        Dismiss(ref s_cachedHubButtonAd);
        if (TavroNetworkHubWrapper.HubTrigger == TavroNetworkHubWrapper.eHubTrigger.HUB_BUTTON_TAPPED)
        {
            TavroNetworkHubWrapper.HubTrigger = TavroNetworkHubWrapper.eHubTrigger.NONE;
            TavroNetworkHubButtonManager.Instance.OnTavroNetworkHubButtonFinished();
        }
    }

    /// <summary>
    /// The order matters. The tap count is recorded before AdDismissed, because the handler closes
    /// the session on that status, and Clear comes after it, because Clear removes the listeners.
    /// CancelAgeGate only asks the gate to close; AgeGateClosed runs later and resets the gate's
    /// state. Unused resources are released last, when the slot no longer refers to the hub.
    /// </summary>
    private static void Dismiss(ref CachedAd? slot)
    {
        SuppressExitGate = false;
        if (slot is not null)
        {
            UserActivity.AddToHubTelemery(UserActivity.NBDownloadTapped, $"{slot.NbDownloadTapped}");
        }

        CancelAgeGate();
        Listeners.Notify(HubAdStatusUpdated, AdvertisementServiceStatus.AdDismissed);
        Clear(ref slot);
        Resources.ReleaseUnused();
    }

    /// <summary>
    /// Removes the listeners even if the slot is already empty, and those interested in the other
    /// slot go too.
    /// </summary>
    private static void Clear(ref CachedAd? slot)
    {
        slot?.DestroyCreatives();
        (slot, HubAdStatusUpdated) = (null, null);
    }

    /// <summary>
    /// Static state would outlive the world and keep references to its objects. With Configuration
    /// and MoreTavroAdService null, a new instance must be constructed, which loads the campaigns
    /// again.
    /// </summary>
    private static void ForgetRun()
    {
        s_cachedInterstitialAd = s_cachedHubButtonAd = s_currentCachedAd = null;
        OnIntialized = OnAgeGateClosed = OnAgeGateSuccess = null;
        (HubAdStatusUpdated, Configuration, MoreTavroAdService) = (null, null, null);
        (s_ageGate, SuppressExitGate) = (null, false);
    }
}
