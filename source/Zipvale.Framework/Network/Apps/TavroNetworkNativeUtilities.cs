using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The network's calls into the device's plug-in.</summary>
public static class TavroNetworkNativeUtilities
{
    private static JavaClass Plugin => new("com.tavro.TavroNetwork.TavroNetworkNativeUtilities");

    public static void OpenGoogleStore(string? url)
    {
        if (!string.IsNullOrEmpty(url))
        {
            Plugin.Call("OpenGoogleStoreWithURL", url);
        }
    }

    public static string GetAndroidDeviceArchitecture() => Plugin.Call<string>("GetDeviceArchitecture");

    public static float GetDeviceVolume() => Plugin.Call<float>("GetDeviceVolume");

    /// <summary>Does nothing: this store shows its pages outside the game, where they cannot be closed.</summary>
    public static void CloseStore() { }
}
