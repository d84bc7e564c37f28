namespace Zipvale.Framework;

/// <summary>Starts the rating prompt's manager.</summary>
public sealed class RatingsInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        RateThisAppManager.PrewarmInstance();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !RateThisAppManager.IsInstanceNull;
}
