using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>
/// Processor time of the calling thread, without waiting and other processes. Where the system
/// has no such clock, real time is the fallback.
/// </summary>
internal static partial class ThreadClock
{
    private const int LinuxThreadTime = 3;

    public static double Milliseconds
    {
        get
        {
            if (OperatingSystem.IsLinux() && ReadClock(LinuxThreadTime, out var time) == 0)
            {
                return time.Seconds * 1e3 + time.Nanoseconds * 1e-6;
            }

            return Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out TimeSpec time);

    private struct TimeSpec
    {
        public nint Seconds;
        public nint Nanoseconds;
    }
}
