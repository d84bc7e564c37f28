namespace Zipvale.Framework;

/// <summary>Describes one ad event.</summary>
public sealed class AdTelemetryData(
    string? eventName,
    AdConfig.AdEntry adEntry,
    string? serviceName,
    bool includeMediationData = false,
    string? adDuration = null
)
{
    public const string UNKNOWN_CODE = "UNKNOWN";

    public string EventName { get; } = string.IsNullOrEmpty(eventName) ? UNKNOWN_CODE : eventName;
    public AdConfig.AdEntry AdEntry { get; } = adEntry;
    public string ServiceName { get; } = string.IsNullOrEmpty(serviceName) ? UNKNOWN_CODE : serviceName;
    public string AdDuration { get; } = adDuration ?? "";

    /// <summary>Whether the details go into the event's parameters instead of its name.</summary>
    public bool IncludeMediationData { get; } = includeMediationData;
}
