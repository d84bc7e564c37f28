namespace Zipvale.Framework;

/// <summary>Starts analytics; from here on each configuration reports where its content came from.</summary>
public sealed class AnalyticsInitializer : ModuleInitializer<AnalyticsSettings>
{
    protected override void InitializeModule()
    {
        DynamicConfiguration.UserProperties = new ConfigurationsUserProperties();
        TavroTelemetry.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;

    private sealed class ConfigurationsUserProperties : IUserProperties
    {
        public string this[string key]
        {
            set => TavroTelemetry.SetUserProperty(key, value);
        }
    }
}
