namespace Zipvale.Framework;

/// <summary>What can be set about analytics.</summary>
public sealed class AnalyticsSettings : ModuleSettings
{
    public const string DefaultConsoleTemplatePath = "Prefabs/TelemetryConsole";

    internal bool _isSearchAdAttributionEnabled = true;
    internal string _telemetryConsoleTemplatePath = DefaultConsoleTemplatePath;

    public bool IsSearchAdAttributionEnabled => _isSearchAdAttributionEnabled;

    public string TelemetryConsoleTemplatePath => _telemetryConsoleTemplatePath;
}
