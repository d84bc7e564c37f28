using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>Leads from a tap on a promoted app, through the gate, to the app's page in the store.</content>
public sealed partial class TavroNetworkHubAdService
{
    /// <summary>The hub in which an app was tapped, while the gate for it is open.</summary>
    private static CachedAd? s_currentCachedAd;
    private static TavroNetworkHubAgeGate? s_ageGate;

    /// <summary>Raised when a gate was closed without success.</summary>
    public static event Action? OnAgeGateClosed;

    public static event Action? OnAgeGateSuccess;

    public enum eStoreLoading
    {
        PRELOAD_STORE = 0,
        OPEN_PRELOADED_STORE = 1,
        OPEN_STORE = 2,
    }

    /// <summary>Whether further taps in this hub skip the gate.</summary>
    public static bool SuppressExitGate { get; set; }

    public static void OpenProductStorePage(CachedAd cachedAd, eStoreLoading storeLoading)
    {
        var promotion = UserActivity.GetValueForKey(UserActivity.StoreActionType);
        var url = cachedAd.TappedApp?.Url ?? "";
        var prefix = TavroNetworkService.CampaignTokenPrefix;
        var (kind, source) = cachedAd.Layout.Name == eLayout.LargeIcons ? ("But", "Hub") : ("Int", "HubInterstitial");
        var token = string.Join(
            '_',
            url.Length > 0 ? prefix.Replace("TN", "DD") : prefix,
            TavroNetworkUser.PlayerTierByLocale,
            PlayerDefinition.SpendingTier,
            promotion,
            kind,
            cachedAd.AdEntry.EntryPoint
        );
        if (storeLoading != eStoreLoading.PRELOAD_STORE)
        {
            UserActivity.PromptStore(token);
        }

        if (url.Length > 0)
        {
            OpenExternalURL(url);
        }
        else if (cachedAd.TappedIcon?.StoreKey is { } storeKey && TavroNetworkService.Distributor is { } store)
        {
            Action<string, Dictionary<string, object>> open = storeLoading switch
            {
                eStoreLoading.PRELOAD_STORE => store.PreloadProductPage,
                eStoreLoading.OPEN_PRELOADED_STORE => store.OpenPreloadedProductPage,
                _ => store.OpenProductPage,
            };
            open(
                storeKey,
                new()
                {
                    ["utm_campaign"] = token,
                    ["utm_medium"] = promotion,
                    ["utm_source"] = source,
                }
            );
        }
    }

    /// <summary>
    /// Opens a web page. Other addresses are refused, because the address comes from a server's document.
    /// </summary>
    public static void OpenExternalURL(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")
        {
            Browser.Open(url);
        }
        else
        {
            Zazoriv.LogWarning(nameof(TavroNetworkHubAdService), $"{url} is no web address.");
        }
    }

    /// <summary>Closes the open gate; returns false if there is none.</summary>
    internal static bool CancelAgeGate()
    {
        s_ageGate?.Cancel();
        return s_ageGate is not null;
    }

    private static void OnInterstitialAdTapped(UIIcon.IconMetadata icon) =>
        OnDownloadButtonFired(s_cachedInterstitialAd, icon);

    private static void OnHubButtonAdTapped(UIIcon.IconMetadata icon)
    {
        UserActivity.AddHubButtonAppTappedPosition($"{icon.AppPosition}");
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.ParentPositionNumber, $"{icon.AppPosition}");
        OnDownloadButtonFired(s_cachedHubButtonAd, icon);
    }

    /// <summary>
    /// Opens the gate, or the store if no gate is needed. The hub blocked its touches at the tap; unless a gate is
    /// open, they are enabled again.
    /// </summary>
    private static void OnDownloadButtonFired(CachedAd? ad, UIIcon.IconMetadata icon)
    {
        if (s_ageGate is not null)
        {
            return;
        }

        if (ad is null)
        {
            EnabledHubTouches();
            return;
        }

        ad.TappedIcon = icon;
        ad.NbDownloadTapped++;
        UserActivity.AddToHubTelemery(UserActivity.AppPosition, $"{icon.AppPosition}");
        UserActivity.TapCTATNHub();
        if (!ad.AdEntry.ShowExitGate || SuppressExitGate)
        {
            GiveTouchesBack();
            OpenProductStorePage(ad, eStoreLoading.OPEN_STORE);
        }
        else if (icon.IconTexture == null)
        {
            EnabledHubTouches();
        }
        else
        {
            (s_ageGate, s_currentCachedAd) = (new TavroNetworkHubAgeGate(), ad);
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, icon.AppAcronym);
            TouchManager.Instance.IsHandlingTouches = false;
            s_ageGate.Show(
                ad,
                AgeGateClosed,
                icon.IconTexture,
                ad.TappedApp?.EndCardText ?? $"{icon.AppNameLine1} {icon.AppNameLine2}"
            );
        }
    }

    private static void AgeGateClosed(AgeGateChallengeResult result)
    {
        var ad = s_currentCachedAd;
        (s_ageGate, s_currentCachedAd) = (null, null);
        GiveTouchesBack();
        if (result == AgeGateChallengeResult.Success && ad is not null)
        {
            OpenProductStorePage(ad, eStoreLoading.OPEN_STORE);
            Listeners.Notify(OnAgeGateSuccess);
        }
        else
        {
            Listeners.Notify(OnAgeGateClosed);
        }
    }

    private static void GiveTouchesBack()
    {
        TouchManager.Instance.IsHandlingTouches = true;
        EnabledHubTouches();
    }
}
