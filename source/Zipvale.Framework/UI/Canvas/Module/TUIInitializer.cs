using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Loads the canvas kit's configuration before the first scene, and passes on its updates.</summary>
public static class TUIInitializer
{
    public static event Action<TavroUIConfiguration?>? ConfigurationUpdated;

    public static TavroUIConfiguration? Configuration { get; set; }

    static TUIInitializer() => Application.WorldEmptied += static () => Configuration = null;

    public static void OnApplicationLaunch()
    {
        Configuration = Load<TavroUIConfiguration>("DynamicConfigs/TavroUI");
        Configuration.Updated += OnConfigurationUpdated;
    }

    /// <summary>Takes the configuration asset at a path, or a new one, and loads its values by its key.</summary>
    public static T Load<T>(string overrideResourcePath)
        where T : DynamicConfiguration, new()
    {
        var configuration = Resources.Load<T>(overrideResourcePath).OrNull() ?? DynamicConfiguration.Create<T>();
        configuration.Load();
        return configuration;
    }

    public static void OnConfigurationUpdated(DynamicConfiguration config) =>
        Listeners.Notify(ConfigurationUpdated, config as TavroUIConfiguration);
}
