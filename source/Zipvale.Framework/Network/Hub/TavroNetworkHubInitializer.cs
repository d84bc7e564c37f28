/*
 * Registers the hub's wrapper, and counts as initialized only once the service found under the
 * wrapper's key reports that its advertisement is initialized.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Registers the hub as an ad service.</summary>
public sealed class TavroNetworkHubInitializer : ModuleInitializer
{
    public const string LayerName = "TavroNetworkHub";
    public const int Layer = 31;

    protected override void InitializeModule()
    {
        TavroNetworkHubWrapper.Load();
        if (Layers.Find(LayerName) != Layer)
        {
            Log.Error(
                $"\"{LayerName}\" can't be found at the correct position in your list of layers. Please add it at position {Layer}."
            );
        }

        // A missing or misplaced layer is only logged, so the module still reports success.
        OnSuccess();
    }

    protected override bool IsModuleInitialized() =>
        AdvertisementHelper.GetAdServiceFromName(TavroNetworkHubWrapper.MODULE_KEY)
            is { Advertisement.Initialized: true };
}
