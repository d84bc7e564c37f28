namespace Zipvale.Framework;

/// <summary>Kept for other games.</summary>
public sealed class iOSStorage : IStorage
{
    public long AvailableFreeSpace => 0;

    public bool HasDiskSpace => false;

    public long TotalSize => 0;
}
