using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The time for analytics: Unix times from the device's clock, dates from the validated one.</summary>
public static class Timestamp
{
    public static double GetUnixTimestamp() => Time.Clock.GetUtcNow().ToUnixTimeSeconds();

    public static double GetUnixTimestampMilliseconds() => Time.Clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>Midnight of the validated UTC day; for developers, the device's local time.</summary>
    public static DateTime GetDateTime() =>
        DownloadsBuildInfo.IsDevelopmentBuild ? Time.LocalNow : ValidatedTime.UtcTime.Date;

    public static DateTime GetUTCDateTime() =>
        DownloadsBuildInfo.IsDevelopmentBuild ? Time.UtcNow : ValidatedTime.UtcTime;
}
