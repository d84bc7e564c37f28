namespace Zipvale.Framework;

/// <summary>Registers the analytics back end, which starts as soon as its configuration allows.</summary>
public sealed class AmplitudeInitializer : ModuleInitializer<AmplitudeSettings>
{
    protected override void InitializeModule()
    {
        AmplitudeWrapper.Load();
        if (Settings != null && Settings.IsSearchAdAttributionEnabled)
        {
            SearchAdAttributionDetailsListener.PrewarmInstance();
        }

        OnSuccess();
    }

    /// <summary>The client may never start: only a module that needs it should depend on this one.</summary>
    protected override bool IsModuleInitialized() => AmplitudeWrapper.Initialized;
}
