using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The country as analytics reports it: the region of the device's language, never a measured place.</summary>
public static class TelemetryLocationInfo
{
    public static string DeviceLocation => GetNativeCountryCode();

    public static string StoreLocation => Application.IsEditor ? Locations.Editor : SystemRegion ?? "XX";

    private static string? SystemRegion => CoreServices.Get<ILocalizationService>()?.SystemLocale?.Region.GetTag();

    public static string GetNativeCountryCode() =>
        Application.IsEditor ? Locations.Editor : SystemRegion ?? Locations.Unknown;

    public static class Locations
    {
        public const string Editor = "Editor";
        public const string Unknown = "Unknown";
    }
}
