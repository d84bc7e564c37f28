namespace Zipvale.Framework;

/// <summary>An analytics event that is put together before it is logged.</summary>
public class TelemetryEvent(string eventName)
{
    public string EventName { get; } = eventName;
    public Dictionary<string, string> Parameters { get; } = [];

    /// <summary>Replaces the value of a parameter that is there already.</summary>
    public void AddParameter(string key, string value) => Parameters[key] = value;
}
