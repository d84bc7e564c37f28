/*
 * Keeps user properties in a local table and hands the table to the client before each event.
 * Calls that need the client go through AmplitudeWrapper.Client and do nothing while it is null.
 * Until then the base class holds events in its queue, which AmplitudeWrapper has LogInitEvents
 * drain after starting the client.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The back end that passes the allowed events to <see cref="AmplitudeClient"/>, and updates the user properties before
/// each.
/// </summary>
public sealed class AmplitudeTelemetryService : TelemetryService
{
    /// <summary>
    /// Keys ignore case, so "Level" and "level" share one entry and the later value wins.
    /// </summary>
    private readonly Dictionary<string, string> _userProperties = new(StringComparer.OrdinalIgnoreCase);

    public override string Name => "Amplitude";

    public override void Initialize(string saveManagerKey)
    {
        if (!IsInitialized)
        {
            base.Initialize(saveManagerKey);
        }
    }

    /// <summary>
    /// Turns false for good once LogInitEvents has set the queue to null.
    /// </summary>
    public override bool CanQueueEvents() => QueuedEvents is not null;

    public override void StartTimedEvent(string eventName, IDictionary<string, string>? parameters) { }

    public override void EndTimedEvent(string eventName, IDictionary<string, string>? parameters) { }

    public override void SetUserProperty(string key, string value)
    {
        // An empty value is stored, but a null one leaves the old value in place.
        if (!string.IsNullOrEmpty(key) && value is not null)
        {
            _userProperties[key] = value;
        }
    }

    public override void RemoveUserProperty(string key) => _userProperties.Remove(key);

    public override void UpdateUserProperties() => AmplitudeWrapper.Client.OrNull()?.SetUserProperties(_userProperties);

    public override void AddUserProperty(string key, IDictionary<string, string> parameters) =>
        AmplitudeWrapper.Client.OrNull()?.AddUserProperty(key, AmplitudeClient.ToObjValue(parameters));

    public override void AppendUserProperty(string key, IDictionary<string, string> parameters) =>
        AmplitudeWrapper.Client.OrNull()?.AppendUserProperty(key, AmplitudeClient.ToObjValue(parameters));

    /// <summary>
    /// The blacklist wins: an event on both lists is refused, as is one on neither. Reading
    /// Configuration loads it if needed.
    /// </summary>
    public override bool CanLogEvent(string eventName) =>
        IsEventListed(eventName, AmplitudeWrapper.Configuration.TelemetryWhitelist)
        && !IsEventListed(eventName, AmplitudeWrapper.Configuration.TelemetryBlacklist);

    public override void LogEvent(string eventName, IDictionary<string, string>? parameters)
    {
        UpdateUserProperties();
        AmplitudeWrapper.LogEvent(eventName, parameters);
    }
}
