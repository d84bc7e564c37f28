/*
 * Loads the settings' configuration when the module starts, then applies the saved preferences,
 * and does the latter again whenever cloud saving has finished reading. Static members hold the
 * current configuration and pass its updates on to listeners such as the settings page. When the
 * world is emptied, the configuration is unloaded and cleared, after which the module counts as
 * not initialized.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Loads the settings' configuration, and applies the player's saved preferences.</summary>
public sealed class SettingsInitializer : ModuleInitializer
{
    public const string ConfigurationPath = "DynamicConfigs/Settings";

    // Configuration documents change this asset. A game that restarts in the same process must load it unchanged.
    static SettingsInitializer() =>
        Application.WorldEmptied += static () =>
        {
            if (Configuration != null)
            {
                Resources.Unload(Configuration);
            }

            Configuration = null;
        };

    /// <summary>
    /// Not raised for the first load, so a new listener has to read Configuration itself.
    /// </summary>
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
        // Must precede UserPreferences.Load: loading the configuration sets the keys under which
        // the preferences are read.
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
