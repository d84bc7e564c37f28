using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A folder of content files, which are named by their path below it.</summary>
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

    /// <summary>A rooted second part replaces the first.</summary>
    public static string Combine(string path1, string path2) => System.IO.Path.Combine(path1, path2);

    /// <summary>Whether a path names something below the folder that it is joined with. Paths from servers may not.</summary>
    public static bool StaysInside(string? relativePath) =>
        !string.IsNullOrEmpty(relativePath)
        && !System.IO.Path.IsPathRooted(relativePath)
        && !relativePath.Contains('\0')
        && !relativePath.Split('/', '\\').Contains("..");

    public bool Exists(string relativePath) => FileExists(RelativeToAbsolutePath(relativePath));

    public string RelativeToAbsolutePath(string path) => Combine(Path, path);

    /// <summary>Keeps the separator that followed the folder; a path outside it comes back unchanged.</summary>
    public string AbsoluteToRelativePath(string? absolutePath) => absolutePath?.Replace(Path, "") ?? "";

    protected abstract bool FileExists(string path);
}
