namespace Zipvale.Framework;

/// <summary>Loads the save store at start-up, and applies the overrides from the configuration server.</summary>
public sealed class SavingInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        SaveManager.Instance.Load();
        new SaveDataOverrides(SaveManager.Instance).KeepApplied();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !SaveManager.IsInstanceNull;
}
