namespace Zipvale.Framework;

/// <summary>Where the program keeps its files.</summary>
public interface IStorage : IHardwareDevice
{
    /// <summary>The required free space, in bytes.</summary>
    const long RequiredDiskSpace = 50_000_000;

    /// <summary>In bytes.</summary>
    long AvailableFreeSpace { get; }

    bool HasDiskSpace { get; }

    /// <summary>In bytes.</summary>
    long TotalSize { get; }
}
