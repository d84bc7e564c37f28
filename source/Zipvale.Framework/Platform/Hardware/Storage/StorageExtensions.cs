namespace Zipvale.Framework;

internal static class StorageExtensions
{
    /// <summary>Returns the free space in bytes, or null when no storage is known.</summary>
    public static long? FreeSpace(this IHardwareService? hardware) =>
        hardware is not null && hardware.TryGetDevice<IStorage>(out var storage) ? storage.AvailableFreeSpace : null;
}
