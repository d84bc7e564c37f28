using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Starts the settings: the sound follows the player's preferences from here on.</summary>
public sealed class SettingsInitializer : ModuleInitializer
{
    public static SettingsConfiguration? Configuration { get; private set; }

    protected override void InitializeModule()
    {
        Configuration = DynamicConfiguration.Create<SettingsConfiguration>();
        Configuration.Load();
        UserPreferences.Load();
        if (CoreServices.Get<ICloudSaving>() is { } cloud)
        {
            cloud.ReadComplete += UserPreferences.Load;
        }

        OnSuccess();
    }

    protected override bool IsModuleInitialized() => Configuration != null;
}
