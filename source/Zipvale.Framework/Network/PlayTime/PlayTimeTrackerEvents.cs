/*
 * Keeps one play time record in a static property, loads it at launch and reports its counters to
 * telemetry. Initialize compares today with saved dates to count new days, months and 30-day
 * periods, then counts the session and saves. After that, each call of UpdatePlayTimeTelemetry
 * adds a minute and saves again. The steps in Initialize depend on their order, because some of
 * them overwrite dates or read the static record.
 */
using System.Globalization;
using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>Counts minutes, sessions, days and months of play, and reports them as user properties.</summary>
public static class PlayTimeTrackerEvents
{
    internal const string RecordKey = "PlayTimeTrackingTelemetry";

    private const string LastLaunchKey = nameof(OldSaveKeys.LastLaunchDateTracker);
    private const string PeriodStartKey = "Last30DayPeriodStartTracker";

    /// <summary>
    /// Drops the record when the world is emptied; until Initialize runs again, minutes are refused
    /// with an error and saves do nothing.
    /// </summary>
    static PlayTimeTrackerEvents() => Application.WorldEmptied += static () => PlayTimeTracking = null;

    /// <summary>
    /// The names serve as save keys, so renaming a member would lose the values stored under it.
    /// </summary>
    public enum OldSaveKeys
    {
        TotalPlayTime = 0,
        TotalPlayTimeCurrentInstall = 1,
        SessionsCurrentInstall = 2,
        LastLaunchDateTracker = 3,
        ActiveDays = 4,
    }

    /// <summary>
    /// The names are sent as user property names, so renaming a member changes what is reported.
    /// </summary>
    public enum UserPropertyKeys
    {
        TOTAL_PLAYTIME_MIN = 0,
        TOTAL_PLAYTIME_MIN_CURRENT_INSTALL = 1,
        DAILY_PLAYTIME = 2,
        TOTAL_NB_SESSIONS_CURRENT_INSTALL = 3,
        TOTAL_NB_ACTIVE_DAYS = 4,
        TOTAL_PLAYTIME_CALENDAR_MONTHS = 5,
        TOTAL_PLAYTIME_30DAY_MONTHS = 6,
    }

    /// <summary>Null until <see cref="Initialize"/>.</summary>
    public static PlayTimeTracking? PlayTimeTracking { get; set; }

    /// <summary>Called once for each launch.</summary>
    public static void Initialize()
    {
        // The static property is set here, before the validation steps, because GetDailyPlaytime
        // reads it rather than a parameter.
        var record = PlayTimeTracking = StoredRecord.Load<PlayTimeTracking>(RecordKey) ?? FromOldKeys();
        // The last launch must be read before ValidateActiveDays, which overwrites it with today.
        // If no date is saved, today stands in for it, so neither a new day nor a new month is
        // counted.
        var (today, lastLaunch) = (Time.LocalNow.Date, SavedDates.Load(LastLaunchKey));
        ValidateActiveDays(record, today, lastLaunch ?? today);
        ValidateActiveCalendarMonths(record, today, lastLaunch ?? today);
        ValidateActive30DayMonths(record, today);
        // Only the two counters of the current install start again; total play time, days and
        // months keep the values loaded above.
        if (SaveManager.Instance.IsFirstLaunch)
        {
            ResetCurrentInstallValues(record);
        }
        else
        {
            UpdateSession(record);
        }

        SavePlayTimeTelemetry();
    }

    /// <summary>Adds one minute of play.</summary>
    public static void UpdatePlayTimeTelemetry()
    {
        if (PlayTimeTracking is not { } record)
        {
            Zazoriv.LogError("PlayTimeTracking not initialized from Initialization.Launch");
            return;
        }

        Report(UserPropertyKeys.TOTAL_PLAYTIME_MIN, ++record.TotalPlaytime);
        Report(UserPropertyKeys.TOTAL_PLAYTIME_MIN_CURRENT_INSTALL, ++record.TotalPlaytimeCurrentInstall);
        // This call also saves the record, which stores both increments made above.
        SetUserProperty(nameof(UserPropertyKeys.DAILY_PLAYTIME), GetDailyPlaytime());
        LogMessage(eLevel.INFO, $"Save Timer: Total play time Timer {record.TotalPlaytime} minutes");
    }

    /// <summary>Also saves the record.</summary>
    public static void SetUserProperty(string userProperty, string value)
    {
        TavroTelemetry.SetUserProperty(userProperty, value);
        SavePlayTimeTelemetry();
    }

    public static void SavePlayTimeTelemetry()
    {
        if (PlayTimeTracking is { } record)
        {
            StoredRecord.Save(RecordKey, record);
        }
    }

    /// <summary>
    /// Whole minutes per active day by integer division: 125 minutes over 3 days gives 41. Without
    /// a record, or with 0 days, it gives 0 instead of dividing by zero.
    /// </summary>
    public static string GetDailyPlaytime() =>
        (PlayTimeTracking is { ActiveDays: not 0 } record ? record.TotalPlaytime / record.ActiveDays : 0).ToString(
            CultureInfo.InvariantCulture
        );

    /// <summary>
    /// Used when no record is stored. The two month counters have no old key here and keep their
    /// default of 1.
    /// </summary>
    private static PlayTimeTracking FromOldKeys() =>
        new()
        {
            ActiveDays = SaveManager.Instance.Load(nameof(OldSaveKeys.ActiveDays), 1),
            TotalPlaytime = SaveManager.Instance.Load(nameof(OldSaveKeys.TotalPlayTime), 0),
            TotalPlaytimeCurrentInstall = SaveManager.Instance.Load(nameof(OldSaveKeys.TotalPlayTimeCurrentInstall), 0),
            SessionsCurrentInstall = SaveManager.Instance.Load(nameof(OldSaveKeys.SessionsCurrentInstall), 1),
        };

    private static void ValidateActiveDays(PlayTimeTracking record, DateTime today, DateTime lastLaunch)
    {
        SavedDates.SaveToday(LastLaunchKey);
        Count(UserPropertyKeys.TOTAL_NB_ACTIVE_DAYS, ref record.ActiveDays, lastLaunch != today);
        // Comes after Count, so the average already includes today as an active day.
        TavroTelemetry.SetUserProperty(nameof(UserPropertyKeys.DAILY_PLAYTIME), GetDailyPlaytime());
    }

    /// <summary>
    /// The year is compared too, so March of one year and March of the next are different months. A
    /// gap of several months still adds only one.
    /// </summary>
    private static void ValidateActiveCalendarMonths(PlayTimeTracking record, DateTime today, DateTime lastLaunch) =>
        Count(
            UserPropertyKeys.TOTAL_PLAYTIME_CALENDAR_MONTHS,
            ref record.ActiveCalendarMonths,
            (lastLaunch.Year, lastLaunch.Month) != (today.Year, today.Month)
        );

    private static void ValidateActive30DayMonths(PlayTimeTracking record, DateTime today)
    {
        var start = SavedDates.Load(PeriodStartKey);
        // A period started on 1 March is still running on 31 March, 30 days later, and a new one
        // begins on 1 April. A start in a later year than today's, as after the clock is set back,
        // also begins a new period.
        var isNewPeriod = start is { } day && (today.Year < day.Year || (today - day).Days > 30);
        // A missing start date is saved as today without counting a new period.
        if (isNewPeriod || start is null)
        {
            SavedDates.SaveToday(PeriodStartKey);
        }

        Count(UserPropertyKeys.TOTAL_PLAYTIME_30DAY_MONTHS, ref record.Active30DayMonths, isNewPeriod);
    }

    private static void ResetCurrentInstallValues(PlayTimeTracking record)
    {
        Report(UserPropertyKeys.TOTAL_PLAYTIME_MIN_CURRENT_INSTALL, record.TotalPlaytimeCurrentInstall = 0);
        Report(UserPropertyKeys.TOTAL_NB_SESSIONS_CURRENT_INSTALL, record.SessionsCurrentInstall = 1);
    }

    private static void UpdateSession(PlayTimeTracking record) =>
        Report(UserPropertyKeys.TOTAL_NB_SESSIONS_CURRENT_INSTALL, ++record.SessionsCurrentInstall);

    /// <summary>
    /// Changes the record's field through the reference and keeps it at 1 or more: a stored 0
    /// becomes 1 whether or not the period is new, and 4 becomes 5 only when it is.
    /// </summary>
    private static void Count(UserPropertyKeys property, ref int count, bool isNew) =>
        Report(property, count = Math.Max(count + (isNew ? 1 : 0), 1));

    /// <summary>
    /// Does not save, unlike SetUserProperty; callers save after their last change.
    /// </summary>
    private static void Report(UserPropertyKeys property, int value) =>
        TavroTelemetry.SetUserProperty(property.ToString(), value.ToString(CultureInfo.InvariantCulture));
}
