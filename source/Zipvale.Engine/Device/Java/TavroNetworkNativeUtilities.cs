namespace Zipvale.Engine.Java;

/// <summary>A desktop has no store of its own: product pages open in the browser.</summary>
[JavaClass("com.tavro.TavroNetwork.TavroNetworkNativeUtilities")]
internal static class TavroNetworkNativeUtilities
{
    public static void OpenGoogleStoreWithURL(string url) => Browser.Open(url);

    public static string GetDeviceArchitecture() => Device.ProcessorType;

    public static float GetDeviceVolume() => 1;
}
