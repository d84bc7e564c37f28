/*
 * Passes the settings' screen template to AppInitializer, which shows a copy, and reports success
 * at once, with or without a template.
 */
namespace Zipvale.Framework;

/// <summary>Shows the start-up screen.</summary>
public sealed class InitializationInitializer : ModuleInitializer<InitializationSettings>
{
    protected override void InitializeModule()
    {
        if (Settings.InitializationScreen != null)
        {
            AppInitializer.Show(Settings.InitializationScreen);
        }

        OnSuccess();
    }

    /// <summary>
    /// Adds no condition, so the base class's success flag alone decides IsInitialized.
    /// </summary>
    protected override bool IsModuleInitialized() => true;
}

public sealed class InitializationSettings : ModuleSettings
{
    internal InitializationScreen? _initializationScreen;

    /// <summary>Template of the start-up screen; optional.</summary>
    public InitializationScreen? InitializationScreen => _initializationScreen;
}
