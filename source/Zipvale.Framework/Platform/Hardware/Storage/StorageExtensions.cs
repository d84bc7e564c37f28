namespace Zipvale.Framework;

internal static class StorageExtensions
{
    /// <summary>In bytes; null when no storage is known, which each caller handles.</summary>
    public static long? FreeSpace(this IHardwareService? hardware) =>
        hardware is not null && hardware.TryGetDevice<IStorage>(out var storage) ? storage.AvailableFreeSpace : null;
}
