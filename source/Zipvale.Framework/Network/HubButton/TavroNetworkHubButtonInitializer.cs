namespace Zipvale.Framework;

/// <summary>Starts the hub button, once the ad services are ready.</summary>
public sealed class TavroNetworkHubButtonInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        // The button also shows while the game is paused.
        TavroNetworkHubButtonManager.Instance.Initialize(useUnscaledTime: true);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => TavroNetworkHubButtonManager.Initialized;
}
