namespace Zipvale.Framework;

/// <summary>Lets the configuration server replace values of a save store.</summary>
public sealed class SaveDataOverrides
{
    private readonly SaveManager _manager;
    private readonly SaveDataOverridesConfiguration _configuration;

    public SaveDataOverrides(SaveManager manager)
    {
        ArgumentNullException.ThrowIfNull(manager);
        _configuration = DynamicConfiguration.Create<SaveDataOverridesConfiguration>();
        _configuration.Load();
        _manager = manager;
    }

    /// <summary>Passes the current values to the store; later ones need another call.</summary>
    public void Apply() => Apply(_manager, _configuration);

    /// <summary>Applies the values now, and again after every new document.</summary>
    public void KeepApplied()
    {
        _configuration.Updated += _ => Apply();
        Apply();
    }

    public static void Apply(SaveManager manager, SaveDataOverridesConfiguration configuration)
    {
        ArgumentNullException.ThrowIfNull(manager);
        ArgumentNullException.ThrowIfNull(configuration);
        foreach (var (key, value) in configuration.Overrides)
        {
            manager.Overrides[key] = value;
        }
    }
}
