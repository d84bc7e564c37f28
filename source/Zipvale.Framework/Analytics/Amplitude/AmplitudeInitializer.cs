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

    /// <summary>The client may never start, and the start of the game must not wait for it.</summary>
    protected override bool IsModuleInitialized() =>
        TelemetryServiceManager.GetService<AmplitudeTelemetryService>() is not null;
}
