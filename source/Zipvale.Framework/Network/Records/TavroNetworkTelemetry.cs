/*
 * Builds the install and launch events from the player's record and sends them, with user
 * properties of the device, through TavroTelemetry. LogInstall has to run before Launch, because
 * it decides whether this is a first install and Launch reads that answer from a static flag. Both
 * may change the record and leave saving it to the caller. The flag falls back to false when the
 * engine empties the world.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Logs the install and launch events, with properties of the device.</summary>
public static class TavroNetworkTelemetry
{
    private const string FirstLaunchDateKey = "TavroNetworkFirstLaunchDate";
    private const string Unknown = "Unknown";

    private static bool s_isFirstInstall;

    static TavroNetworkTelemetry() => Application.WorldEmptied += static () => s_isFirstInstall = false;

    internal static string Today => Day(Timestamp.GetDateTime());

    private static ISpeaker? Speaker => CoreServices.Get<IHardwareService>()?.GetDevice<ISpeaker>();

    public static void LogInstall(TavroNetworkTracking record)
    {
        if (!SaveManager.Instance.IsFirstLaunch)
        {
            return;
        }

        // An id that already existed shows an earlier installation, even if the count does not.
        // For a fresh record LoadTelemetryData has raised the count from 0 to 1; here it becomes
        // 2, and the event reports a reinstall.
        if (!record.TavroIDCreated && record.TotalNbInstall < 2)
        {
            record.TotalNbInstall++;
        }

        // The launch count is already 1 here on the very first run, since LoadTelemetryData counts
        // before this, so the limit is 1 and not 0.
        s_isFirstInstall = record is { TavroIDCreated: true, TotalNbInstall: <= 1, TotalNbLaunch: <= 1 };
        var parameters = Identity(record);
        parameters["icloud_enabled"] = record.iCloudEnabled.ToString();
        parameters["total_nb_install"] = Text(record.TotalNbInstall);
        parameters["reinstall"] = Text(!s_isFirstInstall);
        // Overwrites the date after a reinstall too; the first one stays in FirstTimeInstallDate,
        // from which the days are counted.
        parameters["install_date"] = record.InitialInstallDate = Today;
        SetConnectionStatus(parameters);
        TavroTelemetry.LogEvent(s_isFirstInstall ? "FirstInstall" : "Reinstall", parameters);
    }

    public static void Launch(TavroNetworkTracking record)
    {
        if (SaveManager.IsInstanceNull)
        {
            return;
        }

        TavroTelemetry.SetUserProperty("OS_VERSION", GetRuntimeOSVersion());
        // Raised before LaunchParameters copies it, so that the event reports at least 1.
        record.TotalNbInstall = Math.Max(record.TotalNbInstall, 1);
        var (parameters, isFirstLaunch) = (LaunchParameters(record), SaveManager.Instance.IsFirstLaunch);
        // On the first launch exactly one of these two flags is true; on later launches both are
        // false.
        parameters["launch_from_first_install"] = Text(isFirstLaunch && s_isFirstInstall);
        parameters["launch_from_reinstall"] = Text(isFirstLaunch && !s_isFirstInstall);
        SetConnectionStatus(parameters);
        SetHardwareInfoProperties();
        TavroTelemetry.LogEvent("Launch", parameters);
    }

    /// <summary>
    /// The first call saves today's date, and later calls return that stored day, so calling this
    /// has a side effect.
    /// </summary>
    public static string InitialLaunchDate()
    {
        if (!SaveManager.Instance.ContainsKey(FirstLaunchDateKey))
        {
            SaveManager.Instance.Save(FirstLaunchDateKey, Today);
        }

        return SaveManager.Instance.Load(FirstLaunchDateKey, "");
    }

    /// <summary>
    /// Any kind other than None and CarrierData is reported as wifi.
    /// </summary>
    public static void SetConnectionStatus(IDictionary<string, string> parameters) =>
        (parameters["connection_status"], parameters["connection_type"]) = Internet.Reachability switch
        {
            NetworkKind.None => ("offline", "No Connection"),
            NetworkKind.CarrierData => ("online", "cellular"),
            _ => ("online", "wifi"),
        };

    public static string GetRuntimeOSVersion() =>
        CoreServices.Get<IPlatformService>()?.Version is { } version ? Text(version.Major) : "N/A";

    /// <summary>
    /// The order of the cases decides: a name with both Bluetooth and Headphone in it gives
    /// Bluetooth. The match is case-sensitive, and an unmatched name is reported as it is.
    /// </summary>
    public static string GetAudioOutputEntry() =>
        Speaker?.AudioSource switch
        {
            null or "" => Unknown,
            "Speaker" or "Speakers" => "Device",
            var name when name.Contains("Bluetooth") => "Bluetooth",
            var name when name.Contains("Headphone") => "Headphone",
            var name => name,
        };

    public static void SetHardwareInfoProperties()
    {
        var (battery, status) = (Device.BatteryLevel, Device.BatteryStatus);
        Set("RAM", Device.MemoryMegabytes < 1 ? Unknown : Text(Device.MemoryMegabytes));
        Set(
            "ARCHITECTURE",
            TavroNetworkNativeUtilities.GetAndroidDeviceArchitecture() is { Length: > 0 } name ? name : Unknown
        );
        // The c format gives UTC02:00:00 or UTC-05:00:00, without a plus sign.
        Set("TIMEZONE", $"UTC{Time.Clock.LocalTimeZone.GetUtcOffset(ValidatedTime.LocalTime):c}");
        Set("BATTERY_STATE", status == BatteryStatus.Charging && battery == 1 ? "Full" : status.ToString());
        // The value -1 must be caught here, since Percent would turn it into -100%. Percent cuts
        // off the fraction: 0.875 gives 87%.
        Set("BATTERY_LEVEL", battery == -1 ? "NoBattery" : Percent(battery));
        Set("ASPECTRATIO", TavroNetworkHardwareSettings.GetAspectRatio());
        Set("VOLUME_SOURCE", GetAudioOutputEntry());
        Set("VOLUME_LEVEL", Percent(Speaker?.VolumeRatio ?? 0));

        static void Set(string suffix, string value) => TavroTelemetry.SetUserProperty($"DEVICE_{suffix}", value);
        static string Percent(float ratio) => Text((int)(ratio * 100)) + "%";
    }

    public static bool GetIsLandscape() =>
        Screen.Orientation is ScreenOrientation.LandscapeLeft or ScreenOrientation.LandscapeRight;

    public static void SetAgeGateListOfInstalledApps() =>
        AgeGateTelemetry.SetListOfInstalledApps(TavroNetworkService.UserTelemetry?.ListOfInstalledApps ?? "");

    /// <summary>
    /// Saves and reports the days on which an app's latest installation and its latest removal were noticed.
    /// </summary>
    public static void UpdateAppInstallationStatus(string appName, bool isInstalled)
    {
        var store = SaveManager.Instance;
        var (installKey, uninstallKey) = TavroNetworkAppInstallationStatus.KeysOf(appName);
        var (came, went) = (SavedDates.Load(installKey), SavedDates.Load(uninstallKey));
        var isSelf = appName == TavroProjectSettings.ProjectShortCode;
        // With an install on day 3 and no removal, an app missing on day 8 gets removal day 8; the
        // next check compares 3 with 8 and saves nothing. Without an install day the comparison
        // with null is false, so no removal is saved for an app that was not seen installed.
        if (!isInstalled && came > (went ?? DateTime.MinValue))
        {
            went = SavedDates.SaveToday(uninstallKey);
        }
        else if (
            isInstalled
            && (went is null ? came is null || (isSelf && store.IsFirstLaunch) : went > (came ?? DateTime.MinValue))
        )
        {
            // Reached when neither day is known, when the removal is later than the install, or,
            // for this game itself without a removal day, on the first launch.
            came = SavedDates.SaveToday(installKey);
        }

        var install = came is { } first ? Day(first) : "NotInstalled";
        var uninstall =
            went is { } last ? Day(last)
            : !isInstalled ? "NotInstalled"
            : isSelf ? Unknown
            : "Installed";
        TavroTelemetry.SetUserProperties(
            new Dictionary<string, string> { [installKey] = install, [uninstallKey] = uninstall }
        );
        TavroNetworkAppInstallationStatus.Add(appName, install, uninstall);
    }

    internal static Dictionary<string, string> LaunchParameters(TavroNetworkTracking record)
    {
        var parameters = Identity(record);
        parameters["initial_launch_date"] = InitialLaunchDate();
        parameters["total_nb_install"] = Text(record.TotalNbInstall);
        parameters["total_nb_launch"] = Text(record.TotalNbLaunch);
        return parameters;
    }

    private static Dictionary<string, string> Identity(TavroNetworkTracking record) =>
        new() { ["projectID"] = record.ProjectID ?? "", ["tavroID"] = TavroUserData.Instance.PrivateId };

    private static string Day(DateTime date) => date.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Lower case, unlike bool.ToString, which gives True and False.
    /// </summary>
    private static string Text(bool flag) => flag ? "true" : "false";
}
