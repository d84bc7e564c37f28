/*
 * Moves a test assignment between the server's table, the properties and entries in SaveManager.
 * The table constructor only fills the properties; Save stores them and Load replaces them from
 * the store. Instances share the same save keys, so a later Save overwrites an earlier group.
 */
namespace Zipvale.Framework;

/// <summary>The player's part in one test: which variant, and the configurations that differ for it.</summary>
public sealed class ABTestUserGroup
{
    private const string NameSaveKey = "ABTestUserGroupName";
    private const string VariantSaveKey = "ABTestUserGroupVariant";
    private const string ConfigsSaveKey = "ABTestUserGroupConfigs";

    private static readonly string[] s_saveKeys = [NameSaveKey, VariantSaveKey, ConfigsSaveKey];

    /// <summary>
    /// Registers the keys before this instance can load or save; the table constructor chains here
    /// for that.
    /// </summary>
    public ABTestUserGroup() => Array.ForEach(s_saveKeys, SaveManager.Instance.AddEncryptedKey);

    /// <summary>Reads a group from the server's answer.</summary>
    public ABTestUserGroup(Hashtable table)
        : this()
    {
        Name = table.GetValue(nameof(Name), "") ?? "";
        Variant = table.GetValue(nameof(Variant), "") ?? "";
        // A missing list becomes empty, which leaves IsComplete false; entries that are not
        // strings are dropped.
        ConfigsAffected = [.. (table.GetValue<ArrayList?>("Configs", null) ?? []).OfType<string>()];
    }

    public string Name { get; private set; } = "";

    public string Variant { get; private set; } = "";

    public IReadOnlyList<string> ConfigsAffected { get; private set; } = [];

    /// <summary>
    /// Load splits at the commas again: "a", "b" is saved as "a,b".
    /// </summary>
    public string JoinedConfigs => string.Join(',', ConfigsAffected);

    public bool IsComplete => Name.Length > 0 && Variant.Length > 0 && ConfigsAffected.Count > 0;

    /// <summary>Whether a group was saved, in this run or an earlier one.</summary>
    public static bool HasExistingData() => Array.TrueForAll(s_saveKeys, SaveManager.Instance.ContainsEncryptedKey);

    public void Load()
    {
        Name = SaveManager.Instance.Load(NameSaveKey, "");
        Variant = SaveManager.Instance.Load(VariantSaveKey, "");
        ConfigsAffected = SaveManager.Instance.Load(ConfigsSaveKey, "").Split(',');
    }

    public void Save()
    {
        SaveManager.Instance.Save(NameSaveKey, Name);
        SaveManager.Instance.Save(VariantSaveKey, Variant);
        SaveManager.Instance.Save(ConfigsSaveKey, JoinedConfigs);
    }

    public void ClearSavedData()
    {
        Array.ForEach(s_saveKeys, SaveManager.Instance.Remove);
        // With the entries gone, loading resets Name and Variant to their empty defaults.
        Load();
    }

    /// <summary>
    /// Uses the keys that the table constructor reads, so renaming Name or Variant changes both.
    /// </summary>
    public Hashtable ToTable() =>
        new()
        {
            { nameof(Name), Name },
            { nameof(Variant), Variant },
            { "Configs", new ArrayList(ConfigsAffected) },
        };
}
