namespace Zipvale.Framework;

/// <summary>
/// Checks whether the cache may write a file. The cache shares the data folder with the program's own files, and
/// servers choose the names of the cached files.
/// </summary>
internal static class CachePaths
{
    private static readonly string[] s_ownFolders = ["files", "external", nameof(DataServerClient)];

    public static bool IsPicture(string path) =>
        Path.GetExtension(path).ToLowerInvariant() is ".png" or ".jpg" or ".jpeg";

    public static bool IsAllowed(string cacheFolder, Uri remoteUri, string file)
    {
        if (
            !AssetDirectory.StaysInside(remoteUri.LocalPath.TrimStart('/'))
            || !AssetDirectory.StaysInside(file[Path.GetPathRoot(file)!.Length..])
        )
        {
            return false;
        }

        var relative = Path.GetRelativePath(cacheFolder, file);
        var first = relative.Split('/', '\\')[0];
        if (!AssetDirectory.StaysInside(relative) || s_ownFolders.Contains(first, StringComparer.OrdinalIgnoreCase))
        {
            return false;
        }

        // The program has no pictures or films of its own at the top of its folder or among the downloaded content, so
        // the cache may write such files there.
        var isAmongOwnFiles =
            first == relative
            || first.Equals(Path.GetFileName(Files.PersistentAssets.Path), StringComparison.OrdinalIgnoreCase);
        return !isAmongOwnFiles || IsPicture(file) || Path.GetExtension(file).ToLowerInvariant() is ".mkv" or ".mp4";
    }
}
