namespace Zipvale.Framework;

/// <summary>An analytics event whose parameters are collected before it is logged.</summary>
public class TelemetryEvent(string eventName, bool isUniqueEvent = false)
{
    public string EventName { get; } = eventName;

    /// <summary>Added to a context, it replaces all that were collected there.</summary>
    public bool IsUniqueEvent { get; } = isUniqueEvent;

    public Dictionary<string, string> GetParameters { get; } = [];

    /// <summary>Replaces the value of a parameter that is there already.</summary>
    public void AddParameter(string key, string value) => GetParameters[key] = value;

    public void RemoveParameter(string key) => GetParameters.Remove(key);

    public void ClearParameters() => GetParameters.Clear();
}
