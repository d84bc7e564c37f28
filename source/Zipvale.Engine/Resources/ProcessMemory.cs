using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>Gives the system back what loading has left free: the collector and the C library would both keep it.</summary>
internal static partial class ProcessMemory
{
    private const int ArenaLimitOption = -8;
    private const long WorthCompacting = 16 << 20;

    private static readonly bool s_hasGnuHeap =
        OperatingSystem.IsLinux()
        && NativeLibrary.TryLoad("libc.so.6", out var library)
        && NativeLibrary.TryGetExport(library, "malloc_trim", out _);

    private static long s_freed;

    /// <summary>Called before other threads start: each would get a native heap of its own, with its own free room.</summary>
    public static void ShareHeaps()
    {
        if (s_hasGnuHeap)
        {
            _ = SetHeapOption(ArenaLimitOption, 2);
        }
    }

    /// <summary>Large arrays were let go, as the pixels of a picture that the graphics card now has.</summary>
    public static void NoteFreed(long bytes)
    {
        s_freed += bytes;
        if (s_freed >= WorthCompacting)
        {
            s_freed = 0;
            MainThread.Post(Compact);
        }
    }

    /// <summary>Only on the low tier, where room is short: it holds up the frame for some tens of milliseconds.</summary>
    public static void Compact()
    {
        if (!Graphics.IsStarted || Quality.Tier != QualityTier.Low)
        {
            return;
        }

        s_freed = 0;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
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
