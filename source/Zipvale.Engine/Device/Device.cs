using System.Globalization;
using System.Runtime.InteropServices;
using SDL;

namespace Zipvale.Engine;

/// <summary>Properties of the device that the game runs on.</summary>
public static class Device
{
    private static string? s_identifier;

    /// <summary>Always Android: the game behaves as on a tablet, so that every rule made for tablets holds.</summary>
    public static RuntimePlatform Platform => RuntimePlatform.Android;

    public static DeviceType Type => DeviceType.Handheld;

    /// <summary>A fixed Android version, by which settings are filtered, and the real system's name.</summary>
    public static string OperatingSystem { get; } =
        $"Android OS {Java.BuildVersion.Release} / {RuntimeInformation.OSDescription}";

    public static OperatingSystemFamily Family =>
        System.OperatingSystem.IsLinux() ? OperatingSystemFamily.Linux
        : System.OperatingSystem.IsWindows() ? OperatingSystemFamily.Windows
        : System.OperatingSystem.IsMacOS() ? OperatingSystemFamily.Mac
        : OperatingSystemFamily.Other;

    public static string Model { get; } = $"Desktop {RuntimeInformation.RuntimeIdentifier}";

    public static string Name => Environment.MachineName;

    public static string ProcessorType => RuntimeInformation.ProcessArchitecture.ToString();

    public static int ProcessorCount => Environment.ProcessorCount;

    public static int MemoryMegabytes { get; } =
        (int)Math.Min(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / (1024 * 1024), int.MaxValue);

    /// <summary>Language and country, such as de-DE; only a language where the system names no country.</summary>
    public static string Locale { get; internal set; } = SystemLocale();

    /// <summary>
    /// A persistent identifier. It has its own file, apart from the preferences, because everything that was signed or
    /// encrypted with it would be lost without it.
    /// </summary>
    public static string UniqueIdentifier => s_identifier ??= IdentifierFile.Read(Application.DataFolder);

    /// <summary>From 0 to 1, or -1 without a battery.</summary>
    public static unsafe float BatteryLevel
    {
        get
        {
            int percent;
            SDL3.SDL_GetPowerInfo(null, &percent);
            return percent < 0 ? -1 : percent / 100f;
        }
    }

    public static unsafe BatteryStatus BatteryStatus =>
        SDL3.SDL_GetPowerInfo(null, null) switch
        {
            SDL_PowerState.SDL_POWERSTATE_ON_BATTERY => BatteryStatus.Discharging,
            SDL_PowerState.SDL_POWERSTATE_CHARGING => BatteryStatus.Charging,
            SDL_PowerState.SDL_POWERSTATE_CHARGED => BatteryStatus.Full,
            _ => BatteryStatus.Unknown,
        };

    /// <summary>Free bytes where the game keeps its data.</summary>
    public static long FreeStorage => new DriveInfo(Application.DataFolder).AvailableFreeSpace;

    public static long TotalStorage => new DriveInfo(Application.DataFolder).TotalSize;

    /// <summary>Makes the next access read the identifier again, for when the data folder has changed.</summary>
    internal static void ForgetIdentifier() => s_identifier = null;

    /// <summary>
    /// The locale of the system's display language. `InstalledUICulture` would be wrong: on Windows, it is the locale
    /// of the date formats.
    /// </summary>
    internal static string SystemLocale() => CultureInfo.CurrentUICulture.Name is { Length: > 0 } name ? name : "en-US";
}

/// <summary>Kinds of systems that content can be made for.</summary>
public enum RuntimePlatform
{
    MacEditor = 0,
    MacPlayer = 1,
    WindowsEditor = 2,
    WindowsPlayer = 3,
    LinuxPlayer = 4,
    IPhone = 5,
    Android = 11,
}

public enum OperatingSystemFamily
{
    Other = 0,
    Mac = 1,
    Windows = 2,
    Linux = 3,
}

public enum DeviceType
{
    Unknown = 0,
    Handheld = 1,
    Console = 2,
    Desktop = 3,
}

public enum BatteryStatus
{
    Unknown = 0,
    Charging = 1,
    Discharging = 2,
    NotCharging = 3,
    Full = 4,
}
