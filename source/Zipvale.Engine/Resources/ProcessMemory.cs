using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>
/// Returns memory to the system after loading: the garbage collector and the C library would both keep it.
/// </summary>
public static partial class ProcessMemory
{
    private const int ArenaLimitOption = -8;
    private const int MappingThresholdOption = -3;
    private const long WorthCompacting = 16 << 20;

    private static readonly bool s_hasGnuHeap =
        OperatingSystem.IsLinux()
        && NativeLibrary.TryLoad("libc.so.6", out var library)
        && NativeLibrary.TryGetExport(library, "malloc_trim", out _);

    /// <summary>The memory committed by the garbage collector after the last compaction.</summary>
    private static long s_compacted;

    private static long Committed => GC.GetGCMemoryInfo().TotalCommittedBytes;

    /// <summary>
    /// Limits the number of native heaps: otherwise each thread gets its own, with its own free space. Must be called
    /// before other threads start.
    /// </summary>
    internal static void SetUpHeap()
    {
        if (s_hasGnuHeap)
        {
            _ = SetHeapOption(ArenaLimitOption, 2);
            // Large blocks are returned to the system when freed. By default the threshold grows to 32 MB.
            _ = SetHeapOption(MappingThresholdOption, 1 << 20);
        }
    }

    /// <summary>
    /// Compacts the memory, but only on the low tier, where it is scarce. This blocks the frame for some tens of
    /// milliseconds.
    /// </summary>
    public static void Compact()
    {
        if (!Graphics.IsStarted || Quality.Tier != QualityTier.Low)
        {
            return;
        }

        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        s_compacted = Committed;
        Trim();
    }

    /// <summary>
    /// Returns free memory to the system after a change of screen, on every tier: otherwise the gaps that scenes leave
    /// in the native heap would add up.
    /// </summary>
    internal static void Tidy()
    {
        if (Committed - s_compacted > WorthCompacting)
        {
            Compact();
        }

        Trim();
    }

    private static void Trim()
    {
        if (s_hasGnuHeap)
        {
            _ = TrimHeap(0);
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetHeapOption(int option, int value);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int TrimHeap(nuint padding);
}
