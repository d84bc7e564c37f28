namespace Zipvale.Engine.Java;

/// <summary>Free and total space on the drive where the game keeps its data.</summary>
[JavaClass("com.tavro.hardware.AndroidStorage")]
internal static class AndroidStorage
{
    public static long getAvailableFreeSpace() => Device.FreeStorage;

    public static long getTotalDeviceSpace() => Device.TotalStorage;
}
