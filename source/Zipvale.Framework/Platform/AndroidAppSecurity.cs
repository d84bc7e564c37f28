using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lists the apps that are installed on the device.</summary>
public static class AndroidAppSecurity
{
    /// <summary>The apps' package names, queried each time; null when the device does not report them.</summary>
    public static List<string>? InstalledPackages => GetInstalledPackages();

    private static List<string>? GetInstalledPackages()
    {
        if (Device.Platform != RuntimePlatform.Android)
        {
            return null;
        }

        try
        {
            using var security = new JavaClass("com.tavro.analytics.AndroidAppSecurity");
            return security.Call<string[]?>("getInstalledPackageNames")?.ToList();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return null;
        }
    }
}
