namespace Zipvale.Framework;

/// <summary>Makes the devices of this machine known at start-up.</summary>
public sealed class HardwareInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        var hardware = new HardwareService();
        hardware.AddDevice<IStorage>(new AndroidStorage());
        CoreServices.Set<IHardwareService>(hardware);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IHardwareService>(out _);
}
