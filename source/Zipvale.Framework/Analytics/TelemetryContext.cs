namespace Zipvale.Framework;

/// <summary>A named stretch of use, such as a screen while it is open, that collects what happens in it.</summary>
public sealed class TelemetryContext(string contextName, bool trackTelemetry)
{
    public string ContextName { get; } = contextName;

    public bool TrackTelemetry { get; } = trackTelemetry;
}
