namespace Zipvale.Framework;

/// <summary>Creates the icon tray and counts the launch.</summary>
public sealed class CrossPromoInitializer : ModuleInitializer
{
    internal CrossPromoController _crossPromoControllerPrefab = null!;

    protected override void InitializeModule()
    {
        CrossPromoDrawer.Instance.Load(_crossPromoControllerPrefab);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !CrossPromoDrawer.IsInstanceNull;
}
