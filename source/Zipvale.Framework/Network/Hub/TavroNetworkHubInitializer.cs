namespace Zipvale.Framework;

/// <summary>Registers the hub as an ad service.</summary>
public sealed class TavroNetworkHubInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        AdWrapper.RegisterService<TavroNetworkHubWrapper>(TavroNetworkHubWrapper.ServiceName);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() =>
        !AdvertisementHelper.CanRegisterService(TavroNetworkHubWrapper.ServiceName);
}
