namespace Zipvale.Engine.Java;

/// <summary>Finds other apps, writes to the log, and clears the program's own data.</summary>
[JavaClass("com.tavro.platforms.android.AndroidPlatform")]
internal static class AndroidPlatform
{
    public static bool isInstalled(string id) => AndroidAppSecurity.getInstalledPackageNames()?.Contains(id) ?? false;

    public static bool logNative(string tag, string message)
    {
        Log.Info($"{tag}: {message}");
        return true;
    }

    /// <summary>
    /// Clears the data and ends the program, as on a device. Otherwise, what is still in memory would be saved again.
    /// </summary>
    public static void clearData(string applicationId)
    {
        if (applicationId == Application.Identifier)
        {
            Application.QuitAndClearData();
        }
    }

    public static string GetExternalStorageDirectory() => Application.DataFolder;
}
