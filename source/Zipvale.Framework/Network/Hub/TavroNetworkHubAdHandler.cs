/*
 * Passes a request for a hub to the static TavroNetworkHubAdService and waits for its statuses on
 * HubAdStatusUpdated. The ad type decides which of the service's two caches is filled, played and
 * cleared. Activation and preloading subscribe to the event; deactivation, clean-up and
 * destruction unsubscribe. A cache status becomes the result of the load, while a displayed or
 * dismissed hub pauses or resumes the audio and opens or closes the analytics session.
 */
using System.Globalization;
using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>Carries out one request for a hub, and turns the hub's reports into results and analytics.</summary>
public sealed class TavroNetworkHubAdHandler : AdHandler
{
    /// <summary>
    /// True for the hub button's own cache; other ad types use the interstitial's cache, video
    /// included.
    /// </summary>
    private bool IsHubButton => AdType == AdConfig.AdType.HubButton;

    protected override void OnActivated()
    {
        base.OnActivated();
        LogMessage(eLevel.SUCCESS, "Hub OnEnable");
        Listen();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        LogMessage(eLevel.SUCCESS, "Hub OnDisable");
        StopListening();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopListening();
    }

    protected override void PreLoadAdService(string? id)
    {
        // If an earlier entry has timed out, all listeners were removed, including this one.
        Listen();
        base.PreLoadAdService(id);
    }

    /// <summary>
    /// The id is not used: the service finds the campaign by the location in the entry.
    /// </summary>
    protected override void LoadInterstitialAd(string? id) =>
        TavroNetworkHubAdService.CacheInterstitialAd(_adBeingProcessed);

    protected override void LoadVideoAd(string? id) => TavroNetworkHubAdService.CacheInterstitialAd(_adBeingProcessed);

    protected override void LoadHubButtonAd(string? id) => TavroNetworkHubAdService.CacheHubButtonAd(_adBeingProcessed);

    protected override void CallService()
    {
        base.CallService();
        if (IsHubButton)
        {
            // The trigger was already set at the tap, but another ad may have changed it since.
            TavroNetworkHubWrapper.HubTrigger = TavroNetworkHubWrapper.eHubTrigger.HUB_BUTTON_TAPPED;
            UserActivity.AddToHubTelemery(UserActivity.OpenReason, "Player");
            TavroNetworkHubAdService.PlayHubButtonAd();
            return;
        }

        TavroNetworkHubWrapper.HubTrigger = TavroNetworkHubWrapper.eHubTrigger.AUTOMATIC;
        UserActivity.AddToHubTelemery(UserActivity.OpenReason, TavroNetworkHubAdService.Automatic);
        UserActivity.AddToHubTelemery(UserActivity.IconButtonTapped, TavroNetworkHubAdService.Automatic);
        TavroNetworkHubAdService.PlayInterstitialAd();
    }

    protected override void CleanUpHandler()
    {
        base.CleanUpHandler();
        StopListening();
    }

    /// <summary>
    /// After a cache timeout, empties the cache that this ad type uses. That also removes the
    /// service's status listeners, so the next preload has to subscribe again.
    /// </summary>
    protected override void OnCallbackReceived(AdStatusListener listener)
    {
        base.OnCallbackReceived(listener);
        if (listener.Status != AdvertisementServiceStatus.AdCacheTimedOut)
        {
            return;
        }

        if (IsHubButton)
        {
            TavroNetworkHubAdService.ClearHubButtonAdCache();
        }
        else
        {
            TavroNetworkHubAdService.ClearInterstitialAdCache();
        }
    }

    private void OnAdStatusReceived(AdvertisementServiceStatus status)
    {
        // A cached hub keeps reporting to the handler that requested it.
        if (_callback is null || IsDestroyed)
        {
            return;
        }

        // A preload reacts to the cache results alone; its displayed and dismissed statuses match
        // no case and are dropped.
        switch (status)
        {
            case AdvertisementServiceStatus.AdDisplayed when !_isPreloadAction:
                OnDisplayed();
                break;
            case AdvertisementServiceStatus.AdDismissed when !_isPreloadAction:
                OnDismissed();
                break;
            case AdvertisementServiceStatus.AdCacheSucess:
                CacheSuccess("");
                break;
            case AdvertisementServiceStatus.AdCacheFailed:
                CacheFailed("");
                break;
        }
    }

    private void OnDisplayed()
    {
        var (entryPoint, details) = TavroNetworkHubAgeGate.NoteEntryPoint(_adBeingProcessed);
        UserActivity.AddToHubTelemery(UserActivity.EntryPoint, entryPoint);
        UserActivity.AddToHubTelemery(UserActivity.EntryPointDetails, details);
        PauseAudio();
        _listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayed, sender: this);
        if (IsHubButton)
        {
            UserActivity.OpenHub();
            return;
        }

        UserActivity.OpenInterstitial();
        // For a hub button this property is set at the tap instead, from the position of the
        // tapped icon.
        AgeGateTelemetry.AddProperty(
            AgeGateTelemetry.ParentPositionNumber,
            UserActivity.GetCurrentSessionInterstitialCount()
        );
    }

    /// <summary>
    /// Completes the telemetry before the session is closed. The service has already added the
    /// number of download taps, because it does so before it raises AdDismissed.
    /// </summary>
    private void OnDismissed()
    {
        UnPauseAudio();
        UserActivity.AddToHubTelemery(
            UserActivity.ConnectionStatus,
            TavroInternetReachability.Instance.IsInternetReachable ? "online" : "offline"
        );
        UserActivity.AddToHubTelemery(
            UserActivity.ConnectionType,
            Internet.Reachability == NetworkKind.LocalNetwork ? "wifi" : "cellular"
        );
        UserActivity.AddToHubTelemery(
            UserActivity.TotalDuration,
            GetAdDuration().ToString(CultureInfo.InvariantCulture)
        );
        if (IsHubButton)
        {
            UserActivity.CloseHub();
        }
        else
        {
            UserActivity.CloseInterstitial();
        }

        // Cleared once the session is closed, so that the entry point noted in OnDisplayed does
        // not carry over to the next hub.
        AgeGateTelemetry.ClearAgeGateTelemetry();
        AdShowSuccess();
    }

    /// <summary>
    /// Unsubscribes first, because activation and preloading both come here; a second subscription
    /// would handle each status twice.
    /// </summary>
    private void Listen()
    {
        StopListening();
        TavroNetworkHubAdService.HubAdStatusUpdated += OnAdStatusReceived;
    }

    /// <summary>
    /// Does nothing if the handler is not subscribed, so its callers may overlap. The event is
    /// static and would otherwise keep a reference to a destroyed handler.
    /// </summary>
    private void StopListening() => TavroNetworkHubAdService.HubAdStatusUpdated -= OnAdStatusReceived;
}
