namespace Zipvale.Framework;

/// <summary>Starts analytics, to which each configuration then reports where its content came from.</summary>
public sealed class AnalyticsInitializer : ModuleInitializer<AnalyticsSettings>
{
    protected override void InitializeModule()
    {
        DynamicConfiguration.UserProperties = new ConfigurationsUserProperties();
        LoadConsole(TavroTelemetry.Configuration);
        TavroTelemetry.Configuration.Updated += LoadConsole;
        TavroTelemetry.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;

    /// <summary>Loads the console only if it is enabled, because the console keeps every event of the run.</summary>
    private void LoadConsole(DynamicConfiguration updated)
    {
        if (TavroTelemetry.IsConsoleEnabled)
        {
            TelemetryConsole.Load(Settings.TelemetryConsoleTemplatePath);
        }
    }

    private sealed class ConfigurationsUserProperties : IUserProperties
    {
        public string this[string key]
        {
            set => TavroTelemetry.SetUserProperty(key, value);
        }
    }
}
