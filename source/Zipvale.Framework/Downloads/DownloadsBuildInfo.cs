namespace Zipvale.Framework;

public static class DownloadsBuildInfo
{
    /// <summary>
    /// Whether <see cref="Timestamp"/> takes dates from the device's clock, which developers can change. The game never
    /// sets this, not even in development builds.
    /// </summary>
    public static bool IsDevelopmentBuild { get; set; }
}
