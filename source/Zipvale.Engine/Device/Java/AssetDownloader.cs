namespace Zipvale.Engine.Java;

/// <summary>Tells whether a content file ships with the program.</summary>
[JavaClass("com.tavro.downloads.AssetDownloader")]
internal static class AssetDownloader
{
    public static bool fileExists(string path) => System.IO.File.Exists(path);
}
