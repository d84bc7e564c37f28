namespace Zipvale.Framework;

/// <summary>What can be set about analytics.</summary>
public sealed class AnalyticsSettings : ModuleSettings
{
    internal bool _isSearchAdAttributionEnabled = true;
    internal string _telemetryConsoleTemplatePath = "Prefabs/TelemetryConsole";

    public bool IsSearchAdAttributionEnabled => _isSearchAdAttributionEnabled;

    public string TelemetryConsoleTemplatePath => _telemetryConsoleTemplatePath;
}
