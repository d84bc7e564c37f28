namespace Zipvale.Framework;

/// <summary>Makes <see cref="SaveManager.IsFirstLaunch"/> hold for the whole first run, and never again.</summary>
public sealed class FirstLaunchInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        var store = SaveManager.Instance;
        if (store.IsFirstLaunch)
        {
            store.Save(SaveManager.FirstLaunchKey, !store.ContainsKey(SaveManager.FirstLaunchKey));
        }

        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
