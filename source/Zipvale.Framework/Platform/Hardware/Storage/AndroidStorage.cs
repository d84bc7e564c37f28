/*
 * Asks a Java class for the free and total bytes through a handle opened per call; HasDiskSpace
 * compares a fresh answer with the required minimum.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The drive with the program's data, queried each time.</summary>
public sealed class AndroidStorage : IStorage
{
    public long AvailableFreeSpace => Call("getAvailableFreeSpace");

    public bool HasDiskSpace => AvailableFreeSpace >= IStorage.RequiredDiskSpace;

    public long TotalSize => Call("getTotalDeviceSpace");

    private static long Call(string method)
    {
        using var storage = new JavaClass("com.tavro.hardware.AndroidStorage");
        return storage.Call<long>(method);
    }
}
