using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Checks for shipped files through the device's plug-in, since on a phone they lie inside the application's package.
/// </summary>
public static class AndroidFileHelper
{
    public static bool Exists(string path)
    {
        using var plugIn = new JavaClass("com.tavro.downloads.AssetDownloader");
        return plugIn.Call<bool>("fileExists", path);
    }
}
