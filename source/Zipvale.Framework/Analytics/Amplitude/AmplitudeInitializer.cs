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

    /// <summary>
    /// Whether the client has started. That may never happen, so only modules that need the client should depend on
    /// this one.
    /// </summary>
    protected override bool IsModuleInitialized() => AmplitudeWrapper.Initialized;
}
