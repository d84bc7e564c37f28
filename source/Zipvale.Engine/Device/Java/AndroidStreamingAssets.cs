namespace Zipvale.Engine.Java;

/// <summary>Tells whether a file ships with the program.</summary>
[JavaClass("com.tavro.platforms.android.AndroidStreamingAssets")]
internal static class AndroidStreamingAssets
{
    public static bool fileExists(string path) => System.IO.File.Exists(path);
}
