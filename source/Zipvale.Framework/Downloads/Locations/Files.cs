namespace Zipvale.Framework;

/// <summary>Finds content files; a downloaded one takes precedence over a shipped one.</summary>
public static class Files
{
    public static StreamingAssets StreamingAssets { get; } = new();

    public static PersistentAssets PersistentAssets { get; } = new();

    public static bool Exists(string relativePath) =>
        PersistentAssets.Exists(relativePath) || StreamingAssets.Exists(relativePath);

    /// <summary>The full path, or empty when there is no such file.</summary>
    public static string GetLocalPath(string relativePath) =>
        PersistentAssets.Exists(relativePath) ? PersistentAssets.RelativeToAbsolutePath(relativePath)
        : StreamingAssets.Exists(relativePath) ? StreamingAssets.RelativeToAbsolutePath(relativePath)
        : "";
}
