/*
 * Gathers values in static collections while a hub is shown, and turns them into events. Callers
 * first record what is displayed, tapped or downloaded. The opening, tap and closing methods then
 * add the values derived from those collections, and Send picks the keys that belong to the event.
 * Values stay between events, so a closing event can repeat what was set at the opening. Closing
 * clears them, so anything meant for an event has to be recorded before its method is called.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Collects the analytics of one hub, and logs them when the hub opens, is tapped and closes. If the hub opened by
/// itself, "Interstitial" replaces "Hub" in the names of the opening and closing events.
/// </summary>
public static class UserActivity
{
    public const string OpenReason = "open_reason";
    public const string IconButtonTapped = "icon_button_tapped";
    public const string EntryPoint = "entry_point";
    public const string EntryPointDetails = "entry_point_details";
    public const string NbIconsDisplayed = "nb_icons_displayed";
    public const string HubType = "hub_type";
    public const string CloseReason = "close_reason";
    public const string TotalDuration = "total_duration";
    public const string NBDownloadTapped = "nb_download_tapped";
    public const string ListGamesDisplayed = "list_games_displayed";
    public const string ListCreativesDisplayed = "list_creatives_displayed";
    public const string ListDownloadTapped = "list_download_tapped";
    public const string ListCreativeTapped = "list_creatives_tapped";
    public const string NBIconsTappedOwned = "nb_icons_tapped_owned";
    public const string ConnectionStatus = "connection_status";
    public const string ConnectionType = "connection_type";
    public const string AppName = "app_name";
    public const string AppPosition = "app_postion";
    public const string VideoSkippedTime = "video_skipped_after";
    public const string StoreActionType = "cross_promo_type";
    public const string ButtonAnimation = "button_animation";
    public const string CampaignName = "campaign_name";
    public const string CreativeFormat = "creative_format";
    public const string POSITION_NUMBER_SESSION = "position_number_session";
    public const string POSITION_GAME_TAPPED = "position_game_tapped";
    public const string LoadedFromCache = "loaded_from_cache";
    public const string ResponseTime = "response_time";
    public const string DownloadTime = "download_time";
    public const string KBTransferred = "KB_size";
    public const string KBps = "KB_speed";
    public const string ServingInfo = "serving_info";
    /// <summary>
    /// Sent for a key that was never set, and for the lists of displayed games and creatives when
    /// nothing was displayed.
    /// </summary>
    public const string Unknown = "Unknown";
    /// <summary>
    /// Sent instead of an empty list of taps or campaigns, which tells "nothing tapped" apart from
    /// a value that was never set.
    /// </summary>
    public const string NoTap = "NoTap";

    private static readonly Dictionary<string, string> s_hubTelemetry = [];

    // These map an app's code to the name of its creative.
    private static readonly Dictionary<string, string> s_creativesTapped = [];
    private static readonly Dictionary<string, string> s_creativesDisplayed = [];

    private static readonly List<string> s_campaignTokens = [];
    /// <summary>
    /// ForgetHub leaves this list alone, so taps recorded here outlast an interstitial and are
    /// reported by the next CloseHub.
    /// </summary>
    private static readonly List<string> s_hubButtonAppsTappedPosition = [];
    /// <summary>
    /// Runs on from one interstitial to the next, and returns to 0 only when the world is emptied.
    /// </summary>
    private static int s_sessionInterstitialCount;

    /// <summary>
    /// Static fields outlive the world, so without this handler the values of one session would
    /// leak into the next.
    /// </summary>
    static UserActivity() =>
        Application.WorldEmptied += static () =>
        {
            ForgetHub();
            s_hubButtonAppsTappedPosition.Clear();
            s_sessionInterstitialCount = 0;
        };

    public static void AddToHubTelemery(string key, string value) => s_hubTelemetry[key] = value;

    public static void CreativesDisplayed(string creativeName, string assetName, bool clearCreativesList)
    {
        if (clearCreativesList)
        {
            s_creativesDisplayed.Clear();
        }

        // An app displayed twice keeps one entry with its latest creative, so the icon count
        // derived from this dictionary is a count of different apps.
        s_creativesDisplayed[creativeName] = assetName;
    }

    /// <summary>Only the last tap is kept.</summary>
    public static void CreativesTapped(string iconName, string assetName)
    {
        s_creativesTapped.Clear();
        s_creativesTapped[iconName] = assetName;
    }

    /// <summary>
    /// Repeats are kept in order: two prompts for campaign "a" are reported as "a,a".
    /// </summary>
    public static void PromptStore(string campaignToken) => s_campaignTokens.Add(campaignToken);

    public static void AddHubButtonAppTappedPosition(string appPosition) =>
        s_hubButtonAppsTappedPosition.Add(appPosition);

    /// <param name="request">Null when everything came from the cache.</param>
    public static void SetCDNAnalytics(CachedDownloadRequest? request)
    {
        // Without a request, the numbers become 0, the serving info "Local" and the cache flag
        // true. These values are sent only by CloseInterstitial, so they must be set before it
        // runs.
        Set(KBTransferred, request?.KBsDownloaded ?? 0);
        Set(KBps, request?.DataTransferSpeed ?? 0);
        Set(DownloadTime, request?.DownloadTime ?? 0);
        Set(ServingInfo, request?.SeverInfo ?? "Local");
        Set(ResponseTime, request?.ResponseTime ?? 0);
        Set(LoadedFromCache, request?.LoadedFromCache ?? true);
    }

    /// <summary>
    /// A missing key gives "Unknown" instead of an exception, which lets Send list keys that no
    /// caller has filled.
    /// </summary>
    public static string GetValueForKey(string key) => s_hubTelemetry.GetValueOrDefault(key, Unknown);

    public static string GetCurrentSessionInterstitialCount() => $"{s_sessionInterstitialCount}";

    /// <summary>App codes, separated by commas.</summary>
    public static string ListOfInstalledApps() =>
        TavroNetworkService.IsReady ? TavroNetworkService.UserTelemetry.ListOfInstalledApps ?? "" : "";

    public static void OpenHub()
    {
        // The count comes from the creatives recorded so far, so they have to be registered before
        // the hub is reported as open.
        SetNBIconsDisplayed();
        Send(
            nameof(OpenHub),
            OpenReason,
            IconButtonTapped,
            ButtonAnimation,
            NbIconsDisplayed,
            EntryPoint,
            EntryPointDetails,
            HubType
        );
    }

    public static void OpenInterstitial()
    {
        // Counted at the opening, so the first interstitial of a session closes with position 1,
        // not 0.
        s_sessionInterstitialCount++;
        SetNBIconsDisplayed();
        Send(
            nameof(OpenInterstitial),
            OpenReason,
            IconButtonTapped,
            NbIconsDisplayed,
            EntryPoint,
            EntryPointDetails,
            HubType
        );
    }

    public static void TapCTATNHub()
    {
        // Creative names keep their size and extension here. Nothing is cleared afterwards,
        // because the closing event still reports this tap.
        SetCreativeLists(removeExtension: false);
        Send(
            nameof(TapCTATNHub),
            OpenReason,
            IconButtonTapped,
            EntryPoint,
            HubType,
            AppName,
            AppPosition,
            ListDownloadTapped,
            ListCreativesDisplayed,
            ListCreativeTapped,
            ListGamesDisplayed,
            NbIconsDisplayed,
            NBIconsTappedOwned,
            ButtonAnimation
        );
    }

    public static void CloseInterstitial()
    {
        // Removing the extensions also fills in CreativeFormat, which this event sends, so this
        // has to come before Send.
        SetClosingValues(removeExtension: true);
        Set(POSITION_NUMBER_SESSION, s_sessionInterstitialCount);
        Send(
            nameof(CloseInterstitial),
            NBIconsTappedOwned,
            CreativeFormat,
            EntryPoint,
            EntryPointDetails,
            HubType,
            CloseReason,
            TotalDuration,
            NBDownloadTapped,
            ListGamesDisplayed,
            ListCreativesDisplayed,
            ListDownloadTapped,
            ListCreativeTapped,
            CampaignName,
            ConnectionStatus,
            ConnectionType,
            POSITION_NUMBER_SESSION,
            LoadedFromCache,
            ResponseTime,
            DownloadTime,
            KBTransferred,
            KBps,
            ServingInfo
        );
        // Send has already copied the values into its own dictionary, so clearing them here does
        // not change the event.
        ForgetHub();
    }

    public static void CloseHub()
    {
        SetClosingValues(removeExtension: false);
        Set(POSITION_GAME_TAPPED, Join(s_hubButtonAppsTappedPosition, NoTap));
        Send(
            nameof(CloseHub),
            NBIconsTappedOwned,
            IconButtonTapped,
            ButtonAnimation,
            EntryPoint,
            EntryPointDetails,
            HubType,
            CloseReason,
            TotalDuration,
            NbIconsDisplayed,
            NBDownloadTapped,
            ListGamesDisplayed,
            ListCreativesDisplayed,
            ListDownloadTapped,
            ListCreativeTapped,
            CampaignName,
            POSITION_GAME_TAPPED,
            ConnectionStatus,
            ConnectionType
        );
        ForgetHub();
        // Cleared separately because ForgetHub does not touch the positions; otherwise the next
        // hub would report these taps again.
        s_hubButtonAppsTappedPosition.Clear();
    }

    private static void SetClosingValues(bool removeExtension)
    {
        Set(CampaignName, Join(s_campaignTokens, NoTap));
        SetCreativeLists(removeExtension);
        // TryAdd keeps a reason that a caller has already set; "Play" is used only when there is
        // none.
        s_hubTelemetry.TryAdd(CloseReason, "Play");
    }

    private static void SetCreativeLists(bool removeExtension)
    {
        Set(ListDownloadTapped, Join(s_creativesTapped.Keys, NoTap));
        // Counts the installed codes that match the tapped app. With "abc,xyz" installed and "xyz"
        // tapped, the result is 1. With no installed apps, Split gives one empty string, which
        // matches no ordinary code, so the result is 0.
        Set(NBIconsTappedOwned, ListOfInstalledApps().Split(',').Count(s_creativesTapped.ContainsKey));
        SetNBIconsDisplayed();
        Set(ListGamesDisplayed, Join(s_creativesDisplayed.Keys, Unknown));
        Set(ListCreativesDisplayed, Names(s_creativesDisplayed.Values, Unknown));
        Set(ListCreativeTapped, Names(s_creativesTapped.Values, NoTap));

        // The fallback depends on the number of names before shortening. If there are names but
        // all of them are left out, the value is an empty string.
        string Names(IReadOnlyCollection<string> names, string none) =>
            removeExtension && names.Count > 0 ? RemoveCreativeFormat(names) : Join(names, none);
    }

    private static void SetNBIconsDisplayed() => Set(NbIconsDisplayed, s_creativesDisplayed.Count);

    /// <summary>
    /// "abc_icon_512.png" becomes "abc_icon", and "512.png" is noted as the format. Names with fewer parts are left
    /// out.
    /// </summary>
    private static string RemoveCreativeFormat(IEnumerable<string> names)
    {
        List<string> stems = [];
        foreach (var name in names)
        {
            var parts = name.Split('_', '.').ToList();
            // At least four parts are needed, the last two not empty: "abc_icon_512.png" gives
            // four, while "icon_512.png" gives three and is skipped.
            if (parts is [_, _, .., { Length: > 0 } size, { Length: > 0 } extension])
            {
                parts.Remove(extension);
                parts.Remove(size);
                stems.Add(string.Join('_', parts));
                // Each match overwrites the format, so the last one counts. Tapped names are
                // handled after displayed ones, so a tapped creative's format wins.
                Set(CreativeFormat, $"{size}.{extension}");
            }
        }

        return string.Join(',', stems);
    }

    private static string Join(IReadOnlyCollection<string> items, string none) =>
        items.Count == 0 ? none : string.Join(',', items);

    /// <summary>
    /// The invariant culture keeps the point in decimals, so 1.5 is sent as "1.5" whatever the
    /// device's language.
    /// </summary>
    private static void Set(string key, IConvertible value) =>
        s_hubTelemetry[key] = value.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The keys of one event must differ, because ToDictionary throws on a duplicate.
    /// </summary>
    private static void Send(string eventName, params string[] keys) =>
        TavroTelemetry.LogEvent(eventName, keys.ToDictionary(static key => key, GetValueForKey));

    /// <summary>
    /// Clears what belongs to a single hub. The interstitial count and the button's tapped
    /// positions last longer and are reset elsewhere.
    /// </summary>
    private static void ForgetHub()
    {
        s_hubTelemetry.Clear();
        s_creativesTapped.Clear();
        s_creativesDisplayed.Clear();
        s_campaignTokens.Clear();
    }
}
