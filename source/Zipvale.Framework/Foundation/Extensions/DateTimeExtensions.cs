/*
 * Adds milliseconds to the Unix epoch, giving a UTC time; negative values precede 1970.
 */
namespace Zipvale.Framework;

/// <summary>Kept for other games.</summary>
public static class DateTimeExtensions
{
    public static DateTime FromUnixTimeInMilliseconds(long milliseconds) =>
        DateTime.UnixEpoch.AddMilliseconds(milliseconds);
}
