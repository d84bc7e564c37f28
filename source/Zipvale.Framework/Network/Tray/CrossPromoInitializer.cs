namespace Zipvale.Framework;

/// <summary>Loads the icon tray's configuration and counts the launch.</summary>
public sealed class CrossPromoInitializer : ModuleInitializer
{
    internal Func<CrossPromoController> _crossPromoControllerPrefab = null!;

    protected override void InitializeModule()
    {
        CrossPromoDrawer.Instance.Load(_crossPromoControllerPrefab);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !CrossPromoDrawer.IsInstanceNull;
}
