namespace Zipvale.Framework;

/// <summary>Starts A/B testing. The first requests to the configuration server wait for this.</summary>
public sealed class ABTestingInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        ABTest.Initialize();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => ABTest.IsInitialized;
}
