namespace Zipvale.Framework;

/// <summary>Registers the permissions service at start-up.</summary>
public sealed class PermissionsInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        CoreServices.Set<IPermissionsService>(new PermissionsService());
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IPermissionsService>(out _);
}
