/*
 * Creates the TavroNetworkService, registers it with CoreServices and runs LoadProfile before
 * Initialize, which works on the User that LoadProfile creates.
 */
namespace Zipvale.Framework;

/// <summary>Loads the player's record and logs the launch.</summary>
public sealed class TavroNetworkInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        var service = new TavroNetworkService();
        CoreServices.Set<ITavroNetworkService>(service);
        service.LoadProfile();
        service.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.Get<ITavroNetworkService>() is not null;
}
