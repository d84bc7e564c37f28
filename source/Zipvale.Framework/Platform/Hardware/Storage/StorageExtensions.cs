namespace Zipvale.Framework;

internal static class StorageExtensions
{
    /// <summary>In bytes; null when no storage is known, and each caller decides what that counts as.</summary>
    public static long? FreeSpace(this IHardwareService? hardware) =>
        hardware is not null && hardware.TryGetDevice<IStorage>(out var storage) ? storage.AvailableFreeSpace : null;
}
