using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Where content lies on the server, and which bundles are for this platform.</summary>
public static class AssetLocator
{
    private const string BundleDirectory = "Bundles";

    private static readonly string s_platformName = PlatformDirectoryResolver.GetPlatformName(Device.Platform);
    private static readonly string s_platformBundleDirectoryPrefix = $"{BundleDirectory}/{s_platformName}";

    public static string RemoteHost => AssetDownloaderConfiguration.Instance.OrNull()?.RemoteHost ?? "";

    /// <summary>
    /// Returns the web address of a file on the server. Without a host it is invalid, and requests for it fail.
    /// </summary>
    public static string GetRemoteUri(string path) =>
        $"https://{RemoteHost}/{Application.Version}/dev/{string.Join('/', path.Split('/').Select(Uri.EscapeDataString))}";

    public static string GetBundlePath(string path) =>
        path.Contains(s_platformBundleDirectoryPrefix, StringComparison.Ordinal)
            ? path
            : $"{s_platformBundleDirectoryPrefix}/{path}";

    public static bool IsBundle(string? filePath) =>
        filePath?.StartsWith(BundleDirectory, StringComparison.Ordinal) == true;

    public static bool BundleIsForCurrentPlatform(string? filename) =>
        filename?.StartsWith(s_platformBundleDirectoryPrefix, StringComparison.Ordinal) == true;
}
