namespace Zipvale.Framework;

/// <summary>An analytics event whose parameters are collected before it is logged.</summary>
public class TelemetryEvent(string eventName, bool isUniqueEvent = false)
{
    public string EventName { get; } = eventName;

    /// <summary>Whether the event replaces all others when it is added to a context.</summary>
    public bool IsUniqueEvent { get; } = isUniqueEvent;

    public Dictionary<string, string> GetParameters { get; } = [];

    /// <summary>Adds a parameter, or replaces its value.</summary>
    public void AddParameter(string key, string value) => GetParameters[key] = value;

    public void RemoveParameter(string key) => GetParameters.Remove(key);

    public void ClearParameters() => GetParameters.Clear();
}
