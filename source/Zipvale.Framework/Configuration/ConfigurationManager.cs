using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The feature switches of the whole program, read by key. Before they are loaded, callers get their own default.
/// </summary>
public sealed class ConfigurationManager : Singleton<ConfigurationManager>
{
    private ConfigurationManagerConfiguration? _configuration;

    /// <summary>A copy to try other values with.</summary>
    private ConfigurationManagerConfiguration? _customConfiguration;

    /// <summary>Raised when new switches have been loaded.</summary>
    public static event Action? OnConfigManagerInitialized;

    /// <summary>The values in use: those that were loaded, or the copy.</summary>
    public ConfigurationManagerConfiguration? CurrentConfiguration { get; private set; }

    public bool IsUsingCustomFile => CurrentConfiguration != null && CurrentConfiguration == _customConfiguration;

    public new void Initialize()
    {
        if (_configuration == null)
        {
            _configuration = DynamicConfiguration.Create<ConfigurationManagerConfiguration>();
            _configuration.Updated += OnUpdated;
            _configuration.Load();
        }

        if (_customConfiguration == null)
        {
            _customConfiguration = DynamicConfiguration.Create<ConfigurationManagerConfiguration>();
        }

        UseCustomConfigFile(false);
        ResetCustomConfigFile();
    }

    public T GetValue<T>(string key, T defaultValue) =>
        CurrentConfiguration == null ? defaultValue : CurrentConfiguration.GetValue(key, defaultValue);

    public string GetStringValue(string key, string defaultValue) => GetValue(key, defaultValue);

    public int GetIntValue(string key, int defaultValue) => GetValue(key, defaultValue);

    public float GetFloatValue(string key, float defaultValue) => GetValue(key, defaultValue);

    public bool GetBoolValue(string key, bool defaultValue) => GetValue(key, defaultValue);

    public object? GetObjectValue(string key, object? defaultValue) => GetValue(key, defaultValue);

    public void UseCustomConfigFile(bool enabled) =>
        CurrentConfiguration = enabled ? _customConfiguration : _configuration;

    /// <summary>Resets the copy to the values that were loaded.</summary>
    public void ResetCustomConfigFile() =>
        _customConfiguration.OrNull()?.FromJsonString(_configuration.OrNull()?.ToJsonString());

    /// <summary>Changes the current values without raising an event.</summary>
    public void UpdateCustomFile(string json) => CurrentConfiguration.OrNull()?.FromJsonString(json);

    public override string ToString() => CurrentConfiguration.OrNull()?.ToJsonString() ?? "";

    private void OnUpdated(DynamicConfiguration configuration)
    {
        UseCustomConfigFile(false);
        ResetCustomConfigFile();
        OnConfigManagerInitialized?.Invoke();
    }
}
