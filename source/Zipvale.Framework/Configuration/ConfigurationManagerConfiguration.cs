using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The document of the program's switches.</summary>
public sealed class ConfigurationManagerConfiguration : FilterableConfiguration
{
    /// <summary>Values that were set by code, in place of a loaded document.</summary>
    private JsonFile? _ownFile;

    public override string Key => "Configurations";

    private JsonFile? Document => _ownFile == null ? Configuration : _ownFile;

    public override void LoadFromJsonFile(JsonFile file) { }

    public T GetValue<T>(string key, T defaultValue) =>
        Document.OrNull() is { } file ? file.Values.GetValue(key, defaultValue) : defaultValue;

    public string? ToJsonString() => Document.OrNull()?.ToJson();

    public void FromJsonString(string? json)
    {
        if (Document == null && !string.IsNullOrEmpty(json))
        {
            _ownFile = Create<JsonFile>(null);
        }

        Document.OrNull()?.ParseFromString(json);
    }
}
