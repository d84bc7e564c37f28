using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Queries the device, which alone can read the package. A failure is logged and counts as a missing file.
/// </summary>
public sealed class AndroidStreamingAssets : IStreamingAssets
{
    public bool FileExists(string uri)
    {
        ArgumentNullException.ThrowIfNull(uri);
        if (Application.IsEditor)
        {
            return File.Exists(uri);
        }

        try
        {
            using var assets = new JavaClass("com.tavro.platforms.android.AndroidStreamingAssets");
            return assets.Call<bool>("fileExists", uri);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return false;
        }
    }
}
