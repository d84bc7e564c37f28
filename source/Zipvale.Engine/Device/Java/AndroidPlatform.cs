namespace Zipvale.Engine.Java;

/// <summary>Other apps, the system's log, and the program's own data.</summary>
[JavaClass("com.tavro.platforms.android.AndroidPlatform")]
internal static class AndroidPlatform
{
    public static bool isInstalled(string id) => AndroidAppSecurity.getInstalledPackageNames()?.Contains(id) ?? false;

    public static bool logNative(string tag, string message)
    {
        Log.Info($"{tag}: {message}");
        return true;
    }

    /// <summary>Ends the program, as on a device: otherwise what is still in memory would be saved again.</summary>
    public static void clearData(string applicationId)
    {
        if (applicationId == Application.Identifier)
        {
            Application.QuitAndClearData();
        }
    }

    public static string GetExternalStorageDirectory() => Application.DataFolder;
}
