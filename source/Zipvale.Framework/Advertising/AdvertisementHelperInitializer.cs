using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Starts the ad mediator, then the services, which register themselves with it.</summary>
public sealed class AdvertisementHelperInitializer : ModuleInitializer
{
    internal ModuleInitializer?[] _adServices = [];

    protected override void InitializeModule()
    {
        AdvertisementHelper.Initialize();
        foreach (var service in _adServices)
        {
            service.OrNull()?.Initialize();
        }

        OnSuccess();
    }

    protected override bool IsModuleInitialized() => AdvertisementHelper.Initialized;
}
