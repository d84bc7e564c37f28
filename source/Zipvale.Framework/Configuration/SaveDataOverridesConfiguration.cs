using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Values that are to be read in place of saved ones.</summary>
public sealed class SaveDataOverridesConfiguration : FilterableConfiguration
{
    public override string Key => "SaveManager";

    /// <summary>The replacement values by save key. Values missing from a later document are kept.</summary>
    public Dictionary<string, object?> Overrides { get; } = [];

    public override void LoadFromJsonFile(JsonFile file)
    {
        foreach (var (key, value) in GetRootObject<Hashtable?>(file, "SaveManagerOverrides") ?? [])
        {
            if (key.Length > 0)
            {
                Overrides[key] = value;
            }
        }
    }
}
