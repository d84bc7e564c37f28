namespace Zipvale.Framework;

/// <summary>The switches of the whole program, read by key. Before they are loaded, everybody gets their own default.</summary>
public sealed class ConfigurationManager : Singleton<ConfigurationManager>
{
    private ConfigurationManagerConfiguration? _configuration;

    /// <summary>New switches have arrived.</summary>
    public static event Action? OnConfigManagerInitialized;

    public ConfigurationManagerConfiguration? CurrentConfiguration => _configuration;

    /// <summary>Loads the switches.</summary>
    public new void Initialize()
    {
        if (_configuration == null)
        {
            _configuration = DynamicConfiguration.Create<ConfigurationManagerConfiguration>();
            _configuration.Updated += static _ => OnConfigManagerInitialized?.Invoke();
            _configuration.Load();
        }
    }

    public T GetValue<T>(string key, T defaultValue) =>
        _configuration == null ? defaultValue : _configuration.GetValue(key, defaultValue);

    public bool GetBoolValue(string key, bool defaultValue) => GetValue(key, defaultValue);
}
