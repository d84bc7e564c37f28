/*
 * Registers the user properties of a launch with TavroTelemetry, then logs the launch events.
 * Version and build number are fixed during Invoke, as are the values in the events; the other
 * properties are registered as functions and so follow later changes. Querying the days since the
 * last launch also writes to the save, so that result is shared through a static field until the
 * world is emptied.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Reports the launch to analytics, and registers user properties about device, settings and play time.
/// </summary>
public sealed class LaunchTelemetryAction : ScriptableAction
{
    /// <summary>
    /// Existing saves hold their date under this key, so renaming it would lose the date of the
    /// last launch.
    /// </summary>
    public const string LastLaunchDateKey = "DefaultDynamicUserProperties.LastLaunchDate";

    private static readonly CultureInfo s_lastLaunchDateCulture = CultureInfo.InvariantCulture;
    private static string s_daysSinceLastLaunch = "";

    /// <summary>
    /// A static constructor runs once per process, so the handler is added once, however many
    /// actions exist or are invoked. After the reset, the next query loads the saved date again.
    /// </summary>
    static LaunchTelemetryAction() => Application.WorldEmptied += static () => s_daysSinceLastLaunch = "";

    /// <summary>
    /// Falls back to "Unknown" if the service, its locale or the ID is null.
    /// </summary>
    private static string Language => CoreServices.Get<ILocalizationService>()?.Locale?.ID ?? "Unknown";

    public override void Invoke()
    {
        SetDeviceProperties();
        PlayTimeTrackerEvents.Initialize();
        SetPlayTimeProperties();
        SetUserProperty("APP_VERSION", Application.Version);
        // Read once, here. Only a null revision becomes "dev"; an empty one is passed on as it is.
        SetUserProperty("BUILD_NUMBER", GetPrivateVersion() ?? "dev");
        LogLaunchEvents();
    }

    /// <summary>The value is queried again whenever the properties are sent.</summary>
    public static void SetUserProperty(string key, Func<string> value)
    {
        ArgumentNullException.ThrowIfNull(key);
        ArgumentNullException.ThrowIfNull(value);
        TavroTelemetry.SetUserProperty(key, value);
    }

    public static void SetUserProperty(string key, string value)
    {
        ArgumentNullException.ThrowIfNull(key);
        ArgumentNullException.ThrowIfNull(value);
        TavroTelemetry.SetUserProperty(key, value);
    }

    public static string? GetPrivateVersion() => CoreServices.Get<IApplicationService>()?.Revision;

    private static void SetPlayTimeProperties()
    {
        Set("TOTAL_PLAYTIME_MIN", static record => record.TotalPlaytime);
        Set("TOTAL_PLAYTIME_MIN_CURRENT_INSTALL", static record => record.TotalPlaytimeCurrentInstall);
        Set("TOTAL_PLAYTIME_CALENDAR_MONTHS", static record => record.ActiveCalendarMonths);
        Set("TOTAL_PLAYTIME_30DAY_MONTHS", static record => record.Active30DayMonths);
        SetUserProperty("DAILY_PLAYTIME", PlayTimeTrackerEvents.GetDailyPlaytime);
        Set("TOTAL_NB_SESSIONS_CURRENT_INSTALL", static record => record.SessionsCurrentInstall);
        Set("TOTAL_NB_ACTIVE_DAYS", static record => record.ActiveDays);

        // The record is looked up inside the registered function, so one that is created or
        // replaced later is still found. While there is none, a new record supplies the number.
        static void Set(string key, Func<PlayTimeTracking, int> read) =>
            SetUserProperty(
                key,
                () => read(PlayTimeTrackerEvents.PlayTimeTracking ?? new()).ToString(CultureInfo.InvariantCulture)
            );
    }

    /// <summary>
    /// Switches are reported as "True" or "False" here, but as "On" or "Off" in the launch events.
    /// </summary>
    private static void SetDeviceProperties()
    {
        SetUserProperty("DEVICE_LOCATION", static () => TelemetryLocationInfo.DeviceLocation);
        SetUserProperty("INTERNAL_DEVICE", static () => DynamicConfiguration.IsDeviceAuthenticated().ToString());
        SetUserProperty("IS_USING_VALIDATED_TIME", static () => ValidatedTime.IsTrusted.ToString());
        SetUserProperty("IS_MUSIC_ENABLED", static () => UserPreferences.MusicEnabled.ToString());
        SetUserProperty("IS_VOICEOVER_ENABLED", static () => UserPreferences.VoiceoversEnabled.ToString());
        SetUserProperty("LANGUAGE", static () => Language);
        SetUserProperty("LOCATION", static () => TelemetryLocationInfo.StoreLocation);
        SetUserProperty("NB_DAYS_SINCE_LAST_LOGIN", GetDaysSinceLastLaunch);
        SetUserProperty("PLATFORM", static () => "Google");
        Set("DEVICE_DISPLAY_WIDTH", static display => display.Resolution.Width);
        Set("DEVICE_DISPLAY_HEIGHT", static display => display.Resolution.Height);
        Set("DEVICE_DISPLAY_DPI", static display => display.DensityDpi);
        Set("DEVICE_DISPLAY_SIZE", static display => display.PhysicalSize);

        // Looks up the display at each query and gives "0" if the service or the display is
        // missing. The invariant culture keeps the decimal point: 6.1 gives "6.1" on a device
        // whose language writes "6,1".
        static void Set(string key, Func<IDisplay, float> read) =>
            SetUserProperty(
                key,
                () =>
                    CoreServices.Get<IHardwareService>()?.GetDevice<IDisplay>() is { } display
                        ? read(display).ToString(CultureInfo.InvariantCulture)
                        : "0"
            );
    }

    private static void LogLaunchEvents()
    {
        TavroTelemetry.StartTimedEvent("Timer.AppLaunchToHome");
        LogSetting("Settings.Settings_Language", Language);
        LogSetting("Settings.Settings_Music", OnOrOff(UserPreferences.MusicEnabled));
        LogSetting("Settings.Settings_SoundEffects", OnOrOff(UserPreferences.SoundEffectsEnabled));
        LogSetting("Settings.Settings_VoiceOvers", OnOrOff(UserPreferences.VoiceoversEnabled));
        if (ABTest.Configuration.OrNull() is { } tests)
        {
            // Set whenever a configuration exists, even if no event is required.
            tests.LaunchTelemetryWasTriggered = true;
            if (tests.DetailsUpdatedEventRequired)
            {
                TavroTelemetry.LogEvent("ABTest_DetailsUpdated", ignoreWhitelist: true);
            }
        }

        static void LogSetting(string name, string result) =>
            TavroTelemetry.LogEvent(name, new Dictionary<string, string> { ["result"] = result });

        static string OnOrOff(bool isOn) => isOn ? "On" : "Off";
    }

    /// <summary>Counted once a run, since counting replaces the stored date by today's.</summary>
    private static string GetDaysSinceLastLaunch()
    {
        if (s_daysSinceLastLaunch.Length == 0)
        {
            // The same reading of the clock serves the count and the saved date, so midnight
            // cannot fall between them. The old date must be loaded before the save below replaces
            // it.
            var (now, stored) = (Time.LocalNow, SaveManager.Instance.Load(LastLaunchDateKey, ""));
            // A stored date without a time counts as midnight, so the result is in calendar days.
            var days = (now - StoredDate.Parse(stored))?.Days ?? 0;
            // Last launch on the 1st, now the 3rd at 10:00: 2 days and 10 hours, so "2". A date
            // that cannot be used gives "0", and so does one in the future, as after the clock was
            // set back.
            s_daysSinceLastLaunch = Math.Max(days, 0).ToString(CultureInfo.InvariantCulture);
            // Saves the day without its time. A second count on the same day would therefore give
            // 0.
            SaveManager.Instance.Save(LastLaunchDateKey, now.ToString("d", s_lastLaunchDateCulture));
        }

        return s_daysSinceLastLaunch;
    }
}
