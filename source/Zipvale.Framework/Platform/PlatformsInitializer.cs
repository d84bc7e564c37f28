using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Registers the application, platform and distribution services at start-up.</summary>
public sealed class PlatformsInitializer : ModuleInitializer
{
    /// <summary>The host of the product pages, optionally with a port. While it is empty, no page opens.</summary>
    internal string _storeHost = "";

    protected override void InitializeModule()
    {
        if (!Application.IsEditor)
        {
            CoreServices.Set<IApplicationService>(new AndroidApplicationService());
            CoreServices.Set<IPlatformService>(new AndroidPlatformService());
        }

        CoreServices.Set<IDistributionService>(new GoogleDistributionService(_storeHost));
        OnSuccess();
    }

    protected override bool IsModuleInitialized() =>
        CoreServices.TryGet<IApplicationService>(out _) && CoreServices.TryGet<IPlatformService>(out _);
}
