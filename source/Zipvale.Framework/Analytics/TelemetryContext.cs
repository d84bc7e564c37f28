namespace Zipvale.Framework;

/// <summary>A named scope, such as an open screen. Events that are added to it are logged when it ends.</summary>
public sealed class TelemetryContext(string contextName, bool trackTelemetry)
{
    private readonly List<TelemetryEvent> _contextEvents = [];
    private bool _isLogging;

    public string ContextName { get; } = contextName;

    public bool TrackTelemetry { get; } = trackTelemetry;

    /// <summary>A unique event replaces all that were collected.</summary>
    public void AddEvent(TelemetryEvent telemetryEvent)
    {
        if (telemetryEvent.IsUniqueEvent)
        {
            ClearEvents();
        }

        _contextEvents.Add(telemetryEvent);
    }

    public void ClearEvents() => _contextEvents.Clear();

    public void LogEvents()
    {
        // A handler may end the context, which would log the same events again.
        if (_isLogging)
        {
            return;
        }

        _isLogging = true;
        try
        {
            // A copy, because handlers may add events.
            foreach (var collected in _contextEvents.ToArray())
            {
                TavroTelemetry.LogEvent(collected);
            }
        }
        finally
        {
            _isLogging = false;
        }
    }
}
