/*
 * Flattens a JSON file's nested objects into the inherited map; a null file leaves the earlier
 * texts in place.
 */
namespace Zipvale.Framework;

/// <summary>The texts inside nested objects, under dotted keys such as "levels.one.bundle".</summary>
public sealed class StructureConfiguration : BaseConfiguration
{
    public override string Key => "DLCStructure";

    public override void LoadFromJsonFile(JsonFile? jsonFile)
    {
        if (jsonFile == null)
        {
            return;
        }

        ConfigurationContent.Clear();
        foreach (var key in jsonFile.GetAllKeys())
        {
            // Texts at the top level, such as a hash, are skipped.
            if (jsonFile.GetObjectValue(key, null) is Hashtable table)
            {
                Flatten(key, table);
            }
        }
    }

    private void Flatten(string prefix, Hashtable table)
    {
        foreach (var (name, value) in table)
        {
            if (value is Hashtable inner)
            {
                // For { levels: { one: { bundle: "x" } } } the prefix grows from "levels" to
                // "levels.one".
                Flatten($"{prefix}.{name}", inner);
            }
            else if (value is string text)
            {
                // Empty texts are stored, so ContainsKey is true for them.
                ConfigurationContent[$"{prefix}.{name}"] = text;
            }
        }
    }
}
