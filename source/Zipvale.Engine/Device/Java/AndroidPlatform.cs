namespace Zipvale.Engine.Java;

[JavaClass("com.tavro.platforms.android.AndroidPlatform")]
internal static class AndroidPlatform
{
    /// <summary>None of the other apps exists on a desktop.</summary>
    public static bool isInstalled(string id) => false;

    public static bool logNative(string tag, string message)
    {
        Log.Info($"{tag}: {message}");
        return true;
    }

    /// <summary>
    /// Forgets the preferences. Other files stay: the data folder may be one that somebody named, with more in it than
    /// the game's own.
    /// </summary>
    public static void clearData(string applicationId)
    {
        Preferences.DeleteAll();
        Preferences.Flush();
    }

    public static string GetExternalStorageDirectory() => Application.DataFolder;
}
