using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The document of the program's switches.</summary>
public sealed class ConfigurationManagerConfiguration : FilterableConfiguration
{
    public override string Key => "Configurations";

    public override void LoadFromJsonFile(JsonFile file) { }

    public T GetValue<T>(string key, T defaultValue) =>
        Configuration.OrNull() is { } file ? file.Values.GetValue(key, defaultValue) : defaultValue;
}
