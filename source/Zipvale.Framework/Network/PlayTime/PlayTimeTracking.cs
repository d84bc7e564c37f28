namespace Zipvale.Framework;

/// <summary>How long and how often the game has been played. Times are in minutes.</summary>
public sealed class PlayTimeTracking
{
    public int TotalPlaytime;
    public int TotalPlaytimeCurrentInstall;
    public int DailyPlayTime;
    public int ActiveDays = 1;
    public int ActiveCalendarMonths = 1;
    public int Active30DayMonths = 1;
    public int SessionsCurrentInstall = 1;
}
