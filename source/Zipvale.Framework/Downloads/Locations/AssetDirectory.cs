using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A folder of content files, which are identified by their paths relative to the folder.</summary>
public abstract class AssetDirectory
{
    public string Path =>
        Combine(
            PathDirectory,
            AssetDownloaderConfiguration.Instance.OrNull()?.ContentDirectory
                ?? AssetDownloaderConfiguration.DefaultContentDirectory
        );

    /// <summary>The folder that holds the content folder.</summary>
    protected abstract string PathDirectory { get; }

    /// <summary>Joins two paths. If the second path is rooted, it is returned alone.</summary>
    public static string Combine(string path1, string path2) => System.IO.Path.Combine(path1, path2);

    /// <summary>
    /// Returns whether a path stays below the folder that it is joined with. Paths from a server might not.
    /// </summary>
    public static bool StaysInside(string? relativePath) =>
        !string.IsNullOrEmpty(relativePath)
        && !System.IO.Path.IsPathRooted(relativePath)
        && !relativePath.Contains('\0')
        && !relativePath.Split('/', '\\').Contains("..");

    public bool Exists(string relativePath) => FileExists(RelativeToAbsolutePath(relativePath));

    public string RelativeToAbsolutePath(string path) => Combine(Path, path);

    /// <summary>
    /// Removes the folder from a path, but not the separator after it. A path outside the folder is returned unchanged.
    /// </summary>
    public string AbsoluteToRelativePath(string? absolutePath) => absolutePath?.Replace(Path, "") ?? "";

    protected abstract bool FileExists(string path);
}
