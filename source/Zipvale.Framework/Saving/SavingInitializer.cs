namespace Zipvale.Framework;

/// <summary>Loads the save store at start-up.</summary>
public sealed class SavingInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        SaveManager.Instance.Load();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !SaveManager.IsInstanceNull;
}
