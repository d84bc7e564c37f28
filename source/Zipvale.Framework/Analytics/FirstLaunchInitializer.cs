namespace Zipvale.Framework;

/// <summary>
/// Analytics mark the first launch and end it in the next run. This ends it earlier in that run, for the modules that start
/// before analytics.
/// </summary>
public sealed class FirstLaunchInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        var store = SaveManager.Instance;
        if (store.IsFirstLaunch && store.ContainsKey(SaveManager.FirstLaunchKey))
        {
            store.Save(SaveManager.FirstLaunchKey, false);
        }

        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
