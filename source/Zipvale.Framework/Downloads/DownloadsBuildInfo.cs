namespace Zipvale.Framework;

/// <summary>Lets a developer move dates by moving the device's clock; see <see cref="Timestamp"/>.</summary>
public static class DownloadsBuildInfo
{
    public static bool IsDevelopmentBuild { get; set; }
}
