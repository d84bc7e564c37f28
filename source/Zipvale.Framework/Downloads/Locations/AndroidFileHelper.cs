using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Asks the device's side about shipped files, which on a phone lie inside the application's package.</summary>
public static class AndroidFileHelper
{
    public static bool Exists(string path)
    {
        using var plugIn = new JavaClass("com.tavro.downloads.AssetDownloader");
        return plugIn.Call<bool>("fileExists", path);
    }
}
