/*
 * Fills the inherited map from a JSON file's top-level texts; a null file leaves the earlier paths
 * in place.
 */
namespace Zipvale.Framework;

/// <summary>Paths of downloadable content, by name.</summary>
public sealed class PathsConfiguration : BaseConfiguration
{
    public override string Key => "DLCPaths";

    public override void LoadFromJsonFile(JsonFile? jsonFile)
    {
        if (jsonFile == null)
        {
            return;
        }

        ConfigurationContent.Clear();
        foreach (var key in jsonFile.GetAllKeys())
        {
            // Empty texts are dropped too, so ContainsKey is false for them.
            if (key != JsonFile.HashKey && jsonFile.GetObjectValue(key, null) is string { Length: > 0 } path)
            {
                ConfigurationContent[key] = path;
            }
        }
    }
}
