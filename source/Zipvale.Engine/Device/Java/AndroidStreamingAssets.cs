namespace Zipvale.Engine.Java;

/// <summary>Whether a file ships with the program.</summary>
[JavaClass("com.tavro.platforms.android.AndroidStreamingAssets")]
internal static class AndroidStreamingAssets
{
    public static bool fileExists(string path) => System.IO.File.Exists(path);
}
