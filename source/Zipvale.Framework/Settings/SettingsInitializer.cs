using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Starts the settings: the sound follows the player's preferences from here on.</summary>
public sealed class SettingsInitializer : ModuleInitializer
{
    public const string ConfigurationPath = "DynamicConfigs/Settings";

    // The asset is changed by its documents, and a game that restarts in this process must not inherit that.
    static SettingsInitializer() =>
        Application.WorldEmptied += static () =>
        {
            if (Configuration != null)
            {
                Resources.Unload(Configuration);
            }

            Configuration = null;
        };

    public static event Action<SettingsConfiguration>? ConfigurationUpdated;

    public static SettingsConfiguration? Configuration { get; private set; }

    public static T Load<T>(string resourcePath)
        where T : DynamicConfiguration, new()
    {
        var configuration = DynamicConfiguration.FindOrCreate<T>(resourcePath);
        configuration.Load();
        return configuration;
    }

    protected override void InitializeModule()
    {
        Configuration = Load<SettingsConfiguration>(ConfigurationPath);
        NativeWebViewTelemetry.PrivacyPolicyUrl = Configuration.GetUrl(SettingsUrlType.PrivacyPolicy);
        Configuration.Updated += OnConfigurationUpdated;
        UserPreferences.Load();
        if (CoreServices.Get<ICloudSaving>() is { } cloud)
        {
            cloud.ReadComplete += UserPreferences.Load;
        }

        OnSuccess();
    }

    protected override bool IsModuleInitialized() => Configuration != null;

    private static void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        if (configuration is SettingsConfiguration settings)
        {
            Configuration = settings;
            Listeners.Notify(ConfigurationUpdated, settings);
        }
    }
}
