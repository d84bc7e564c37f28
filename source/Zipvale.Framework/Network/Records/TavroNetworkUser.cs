/*
 * Holds the player's record in memory: the constructor reads it from user data, and SaveTelemetry
 * writes it back whole. InitializeUserTelemetry has to run first, because it counts the launch and
 * computes the days that BuildUserProperties and LogInitEvents then report. Once the ad services
 * are ready, OnAdSeenByUser counts ads in the same record.
 */
using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Keeps the player's record up to date, and reports it to analytics.</summary>
public sealed class TavroNetworkUser
{
    private const string RecordKey = "TavroNetwork";
    private const string FirstInstallKey = "TavroNetworkFirstInstall";

    public TavroNetworkUser()
    {
        UserTelemetry = StoredRecord.Load<TavroNetworkTracking>(RecordKey) ?? new();
        Zazoriv.LogNative("TNW", "Loading SaveData from KeyChain");
    }

    public TavroNetworkTracking UserTelemetry { get; }

    public static string PlayerTierByLocale => PlayerDefinition.CountryTierByLocale;

    public void InitializeUserTelemetry(string? projectID)
    {
        UserTelemetry.ProjectID = projectID;
        AdvertisementHelper.AdvertisementsReady += ListenToAds;
        LoadTelemetryData();
        SaveTelemetry();
    }

    /// <summary>
    /// Counts this launch, and detects a reinstall: the save store does not survive one, but this record does.
    /// </summary>
    public void LoadTelemetryData()
    {
        var (record, store, today) = (UserTelemetry, SaveManager.Instance, TavroNetworkTelemetry.Today);
        // The key lives in the save store, so its absence means a fresh installation. A surviving
        // record with count 1 then goes to 2, while later launches find the key and leave the
        // count alone.
        if (!store.ContainsKey(FirstInstallKey))
        {
            store.Save(FirstInstallKey, true);
            record.TotalNbInstall++;
        }

        if (IsUnknown(record.InitialInstallDate))
        {
            record.InitialInstallDate = today;
        }

        if (IsUnknown(record.FirstTimeInstallDate))
        {
            record.FirstTimeInstallDate = record.TotalNbInstall < 2 ? record.InitialInstallDate : today;
        }

        if (store.IsFirstLaunch && record.TotalNbInstall > 1)
        {
            record.ReInstallDate = today;
        }

        // Counted from FirstTimeInstallDate, because LogInstall moves InitialInstallDate on a
        // reinstall. A date that cannot be read leaves the old number.
        record.NbDaysSinceInitialInstall = DaysSince(record.FirstTimeInstallDate) ?? record.NbDaysSinceInitialInstall;
        record.NbDaysSinceReInstall = DaysSince(record.ReInstallDate) ?? record.NbDaysSinceReInstall;
        Zazoriv.LogNative("TNW: InitialInstallDate", record.InitialInstallDate ?? "");
        Zazoriv.LogNative("TNW: FirstTimeInstallDate", record.FirstTimeInstallDate ?? "");
        Zazoriv.LogNative("TNW: ReInstallDate", record.ReInstallDate ?? "");
        // Each call counts one more launch, so this method must run only once per start.
        record.TotalNbLaunch++;
        record.iCloudEnabled = store.IsCloudEnabled;
    }

    public void SaveTelemetry() => StoredRecord.Save(RecordKey, UserTelemetry);

    public void BuildUserProperties()
    {
        var (record, apps) = (UserTelemetry, UserTelemetry.ListOfInstalledApps ?? "");
        SetUserProperty("list_app_current", apps);
        // Splitting an empty text gives one empty part, so without this check an empty list would
        // be reported as 1 app. The list AA,BB gives 2.
        if (apps.Length > 0)
        {
            SetUserProperty("nb_app_current", apps.Split(',').Length);
        }

        if (!string.IsNullOrEmpty(record.ProjectID))
        {
            SetUserProperty("project_name", record.ProjectID);
        }

        if (TavroUserData.Instance.PrivateId is { Length: > 0 } id)
        {
            SetUserProperty("tavro_id", id);
        }

        SetUserProperty("NB_DAYS_SINCE_INITIAL_INSTALL", record.NbDaysSinceInitialInstall);
        SetUserProperty("NB_DAYS_SINCE_REINSTALL", record.NbDaysSinceReInstall);
        SetUserProperty("total_ads_seen", record.TotalAdsSeen);
        SetUserProperty("app_orientation", TavroNetworkTelemetry.GetIsLandscape() ? "Landscape" : "Portrait");
        SaveTelemetry();
    }

    public void LogInitEvents()
    {
        TavroNetworkTelemetry.LogInstall(UserTelemetry);
        TavroNetworkTelemetry.Launch(UserTelemetry);
        ResumeLaunch.Init();
        // LogInstall and Launch may have changed the install count and date, and without this save
        // the changes could be lost at the end of the run.
        SaveTelemetry();
    }

    public void OnAdSeenByUser(AdStatusListener listener)
    {
        if (
            listener.Status == AdvertisementServiceStatus.AdDisplayed
            && TavroNetworkHubWrapper.HubTrigger == TavroNetworkHubWrapper.eHubTrigger.AUTOMATIC
        )
        {
            // Raised before it is sent, so that the property includes this ad.
            SetUserProperty("total_ads_seen", ++UserTelemetry.TotalAdsSeen);
            SaveTelemetry();
        }
    }

    public static void SetUserProperty(string key, object value) =>
        TavroTelemetry.SetUserProperty(key, Convert.ToString(value, CultureInfo.InvariantCulture));

    private static bool IsUnknown(string? date) =>
        string.IsNullOrEmpty(date) || date.Equals("UNKNOWN", StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Whole days, with the fraction cut off: 2 days and 23 hours give 2. The result is null if
    /// parsing gives no date, and the caller then keeps its number.
    /// </summary>
    private static int? DaysSince(string? date) => (Timestamp.GetDateTime() - StoredDate.Parse(date))?.Days;

    /// <summary>
    /// Subscribes only once, even if the services become ready more than once, so that no ad is counted twice.
    /// </summary>
    private void ListenToAds()
    {
        AdvertisementStatusHandler.UnRegisterAdvertisementCallbacks(OnAdSeenByUser);
        AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdSeenByUser);
    }
}
