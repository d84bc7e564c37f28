/*
 * Reports the space of one drive; in the editor the free space counts as unlimited, so
 * HasDiskSpace is true there whatever the drive holds.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One drive of the operating system.</summary>
public sealed class GenericStorage(DriveInfo driveInfo) : IStorage
{
    private readonly DriveInfo _driveInfo = driveInfo ?? throw new ArgumentNullException(nameof(driveInfo));

    public long AvailableFreeSpace => Application.IsEditor ? long.MaxValue : _driveInfo.AvailableFreeSpace;

    public bool HasDiskSpace => AvailableFreeSpace >= IStorage.RequiredDiskSpace;

    public long TotalSize => _driveInfo.TotalSize;
}
