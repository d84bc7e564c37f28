/*
 * Supplies AnalyticsInitializer with the resource path from which TelemetryConsole.Load takes the
 * console's template, and a default for it.
 */
namespace Zipvale.Framework;

public sealed class AnalyticsSettings : ModuleSettings
{
    public const string DefaultConsoleTemplatePath = "Prefabs/TelemetryConsole";

    internal bool _isSearchAdAttributionEnabled = true;
    internal string _telemetryConsoleTemplatePath = DefaultConsoleTemplatePath;

    public bool IsSearchAdAttributionEnabled => _isSearchAdAttributionEnabled;

    public string TelemetryConsoleTemplatePath => _telemetryConsoleTemplatePath;
}
