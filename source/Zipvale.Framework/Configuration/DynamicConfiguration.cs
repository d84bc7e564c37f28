using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A module's settings, read from the JSON document of their key. A later document replaces the earlier one whole.</summary>
public abstract class DynamicConfiguration : DataAsset
{
    /// <summary>New content is in place.</summary>
    public event Action<DynamicConfiguration>? Updated;

    /// <summary>The document that the settings come from; null before the first.</summary>
    public JsonFile? Configuration { get; private set; }

    public abstract string Key { get; }

    public static T Create<T>()
        where T : DynamicConfiguration, new() => DataAsset.Create<T>();

    public virtual void Load()
    {
        var file = Create<JsonFile>(null);
        file.Initialize(JsonFile.DefaultPathWithKey(Key, appendPlatform: true));
        Reload(file);
    }

    /// <summary>Offers a document; an empty one, or one that says the same as before, changes nothing.</summary>
    public virtual void Reload(JsonFile? file)
    {
        if (file == null || file.Values.Count == 0 || file.ToJson(true) == Configuration.OrNull()?.ToJson(true))
        {
            return;
        }

        Configuration = file;
        LoadFromJsonFile(file);
        Zazoriv.Log(nameof(DynamicConfiguration), $"Updated configuration: \"{Key}\".");
        InvokeUpdatedEvent(this);
    }

    public abstract void LoadFromJsonFile(JsonFile file);

    /// <summary>Also for what a configuration depends on: its listeners hear of it as of the configuration itself.</summary>
    protected void InvokeUpdatedEvent(DynamicConfiguration configuration) => Updated?.Invoke(configuration);
}
