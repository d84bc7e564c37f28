namespace Zipvale.Framework;

/// <summary>Loads the configuration of the legal notice.</summary>
public sealed class LegalInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        LegalRequirementsManager.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
