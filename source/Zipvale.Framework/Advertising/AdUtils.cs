namespace Zipvale.Framework;

/// <summary>Unix time in seconds. The validated time is a float, and so only accurate to about a minute.</summary>
public static class AdUtils
{
    public static double GetUnixTimestamp() => Timestamp.GetUnixTimestamp();

    public static float GetValidatedUnixTimestamp() => (float)GetValidatedSecondsSinceDisplayed(0);

    public static DateTime FromUnixTimeStamp(double seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    public static double GetSecondsSinceInitialization(double time) => GetSecondsSinceDisplayed(time);

    public static double GetSecondsSinceDisplayed(double time) => (GetUnixTimestamp() - time).TruncateDouble();

    public static double GetValidatedSecondsSinceDisplayed(double time) =>
        ((ValidatedTime.UtcTime - DateTime.UnixEpoch).TotalSeconds - time).TruncateDouble();
}
