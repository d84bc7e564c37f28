namespace Zipvale.Framework;

public static class DateTimeExtensions
{
    public static DateTime FromUnixTimeInMilliseconds(long milliseconds) =>
        DateTime.UnixEpoch.AddMilliseconds(milliseconds);
}
