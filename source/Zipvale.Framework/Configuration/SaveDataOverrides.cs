using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lets the configuration server replace values of a save store.</summary>
public sealed class SaveDataOverrides
{
    private readonly SaveManager _manager;
    private readonly SaveDataOverridesConfiguration _configuration;

    public SaveDataOverrides(SaveManager manager)
    {
        _manager = Present(manager, nameof(manager));
        _configuration = DynamicConfiguration.Create<SaveDataOverridesConfiguration>();
        _configuration.Load();
    }

    /// <summary>Gives the store what is known now; what comes later needs another call.</summary>
    public void Apply() => Apply(_manager, _configuration);

    public static void Apply(SaveManager manager, SaveDataOverridesConfiguration configuration)
    {
        Present(manager, nameof(manager));
        foreach (var (key, value) in Present(configuration, nameof(configuration)).Overrides)
        {
            manager.Overrides[key] = value;
        }
    }

    private static T Present<T>(T argument, string name)
        where T : EngineObject => argument == null ? throw new ArgumentNullException(name) : argument;
}
