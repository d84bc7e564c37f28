using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Collects the analytics of one visit to the landing page, and logs them: at each opening of the tray, for each store
/// page, and all of it when the page closes.
/// </summary>
public static class DrawerUserActivity
{
    public const string EntryPoint = "entry_point";
    public const string NbIconsTapped = "nb_icons_tapped";
    public const string ListIconsTapped = "list_icons_tapped";
    public const string ListIconsTappedDetails = "list_icons_tapped_details";
    public const string CampaignName = "campaign_name";
    public const string NbIconsTappedOwned = "nb_icons_tapped_owned";
    public const string Duration = "duration";
    public const string CloseReason = "close_reason";
    public const string DrawerDisplayed = "drawer_displayed";
    public const string ConnectionStatus = "connection_status";
    public const string ConnectionType = "connection_type";
    public const string AppName = "app_name";
    public const string AppNameDetails = "app_name_details";
    public const string NbIconsDisplayed = "nb_icons_displayed";
    public const string ListIconsDisplayed = "list_icons_displayed";
    public const string AppPosition = "app_position";
    public const string AppCurrentlyInstalled = "app_currently_installed";
    public const string ListAppsOwned = "list_apps_owned";
    public const string NbAppsOwned = "nb_apps_owned";
    public const string EarlyConceptResponse = "early_concept_response";
    public const string POSITION_GAME_TAPPED = "position_game_tapped";
    public const string NoTap = "NoTap";
    public const string NoApps = "NoApps";

    private static readonly Dictionary<string, string> s_drawerTelemetry = [];

    /// <summary>The icon's path by the app's code; only the last tap is kept.</summary>
    private static readonly Dictionary<string, string> s_iconsTapped = [];

    private static readonly List<string> s_campaignTokens = [];
    private static readonly List<string> s_drawerAppsTappedPosition = [];
    private static Dictionary<string, string> s_eventProperties = [];
    private static int s_openSeconds;

    static DrawerUserActivity() => Application.WorldEmptied += Clear;

    public static void AddTelemetry(string key, string value) => s_drawerTelemetry[key] = value;

    /// <summary>
    /// Sets the value of <see cref="Duration"/>. It changes every second, so it is converted to text only when the page
    /// closes.
    /// </summary>
    public static void SetDuration(int seconds) => s_openSeconds = seconds;

    /// <summary>Adds the key's collected value, if there is one, to the next event.</summary>
    public static void AddProperty(string key)
    {
        if (s_drawerTelemetry.TryGetValue(key, out var value))
        {
            s_eventProperties[key] = value;
        }
    }

    public static void IconTapped(string icon, string filename)
    {
        s_iconsTapped.Clear();
        s_iconsTapped[icon] = filename;
    }

    public static void PromptStore(string campaignToken) => s_campaignTokens.Add(campaignToken);

    public static void AddDrawerAppTappedPosition(string appPosition) => s_drawerAppsTappedPosition.Add(appPosition);

    public static void SetDrawerAppsTappedPosition() =>
        AddList(POSITION_GAME_TAPPED, s_drawerAppsTappedPosition, NoTap);

    /// <summary>App codes, separated by commas.</summary>
    public static string ListOfInstalledApps() => UserActivity.ListOfInstalledApps();

    public static List<string> ListOfAppsOwned(string appsInstalled) =>
        appsInstalled.Length == 0 ? [] : [.. appsInstalled.Split(',')];

    public static void AddConnectionInfo()
    {
        TavroNetworkTelemetry.SetConnectionStatus(s_drawerTelemetry);
        AddProperties(ConnectionStatus, ConnectionType);
    }

    public static void OpenTNDrawer()
    {
        if (!s_drawerTelemetry.ContainsKey(ListIconsDisplayed))
        {
            NoteNoIconsDisplayed();
        }

        NoteOwnedApps();
        AddProperties(EntryPoint, ListIconsDisplayed, NbIconsDisplayed, NbAppsOwned, ListAppsOwned);
        Send("OpenTNDrawer");
    }

    public static void OpenTNPromptDrawer()
    {
        var isInstalled =
            s_drawerTelemetry.GetValueOrDefault(AppName) is { Length: > 0 } app && ListOfInstalledApps().Contains(app);
        AddTelemetry(AppCurrentlyInstalled, isInstalled ? "true" : "false");
        AddProperties(
            EntryPoint,
            AppName,
            AppNameDetails,
            AppPosition,
            ListIconsDisplayed,
            NbIconsDisplayed,
            AppCurrentlyInstalled
        );
        Send("OpenTNPromptDrawer");
    }

    /// <summary>Logs the summary of the visit, and forgets it.</summary>
    public static void CloseTNLandingPage()
    {
        SetDrawerAppsTappedPosition();
        AddTelemetry(NbIconsTapped, $"{s_iconsTapped.Count}");
        AddList(ListIconsTapped, s_iconsTapped.Keys, NoTap);
        AddList(ListIconsTappedDetails, s_iconsTapped.Values, NoTap);
        AddList(CampaignName, s_campaignTokens, NoTap);
        AddTelemetry(NbIconsTappedOwned, $"{NoteOwnedApps().Count(s_iconsTapped.ContainsKey)}");
        s_drawerTelemetry.TryAdd(CloseReason, "Play");
        s_drawerTelemetry.TryAdd(EarlyConceptResponse, "N/A");
        s_drawerTelemetry.TryAdd(Duration, $"{s_openSeconds}");
        s_drawerTelemetry.TryAdd(DrawerDisplayed, "false");
        if (!s_drawerTelemetry.ContainsKey(ListIconsDisplayed) || s_drawerTelemetry[DrawerDisplayed] == "false")
        {
            NoteNoIconsDisplayed();
        }

        AddProperties(
            ListAppsOwned,
            EntryPoint,
            NbIconsTapped,
            ListIconsDisplayed,
            NbIconsDisplayed,
            NbAppsOwned,
            ListIconsTapped,
            ListIconsTappedDetails,
            CampaignName,
            NbIconsTappedOwned,
            Duration,
            DrawerDisplayed,
            CloseReason,
            EarlyConceptResponse,
            POSITION_GAME_TAPPED
        );
        AddConnectionInfo();
        Send("CloseLandingPage");
        Clear();
    }

    private static void NoteNoIconsDisplayed()
    {
        AddTelemetry(ListIconsDisplayed, NoApps);
        AddTelemetry(NbIconsDisplayed, "0");
    }

    private static List<string> NoteOwnedApps()
    {
        var owned = ListOfAppsOwned(ListOfInstalledApps());
        AddTelemetry(NbAppsOwned, $"{owned.Count}");
        AddList(ListAppsOwned, owned, NoApps);
        return owned;
    }

    private static void AddList(string key, IEnumerable<string> values, string ifEmpty) =>
        AddTelemetry(key, string.Join(',', values) is { Length: > 0 } list ? list : ifEmpty);

    private static void AddProperties(params ReadOnlySpan<string> keys)
    {
        foreach (var key in keys)
        {
            AddProperty(key);
        }
    }

    private static void Send(string eventName)
    {
        // Start a new table for the next event, because listeners may keep this one.
        var properties = s_eventProperties;
        s_eventProperties = [];
        TavroTelemetry.LogEvent(eventName, properties);
    }

    private static void Clear()
    {
        s_drawerTelemetry.Clear();
        s_iconsTapped.Clear();
        s_campaignTokens.Clear();
        s_drawerAppsTappedPosition.Clear();
        s_eventProperties.Clear();
        s_openSeconds = 0;
    }
}
