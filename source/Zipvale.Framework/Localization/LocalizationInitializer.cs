/*
 * Creates the localization service with the fonts of the settings and registers it; the module
 * counts as initialized once that service can be found.
 */
namespace Zipvale.Framework;

/// <summary>Loads the program's texts at start-up.</summary>
public sealed class LocalizationInitializer : ModuleInitializer<LocalizationSettings>
{
    protected override void InitializeModule()
    {
        CoreServices.Set<ILocalizationService>(new LocalizationService(Settings.Fonts));
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<ILocalizationService>(out _);
}
