namespace Zipvale.Framework;

/// <summary>A table of an account, with some or all of its keys.</summary>
[Serializable]
public sealed class TableKey(string tableName, List<KeyValue> saveKeys)
{
    public const string WildcardCharacter = "*";

    public TableKey()
        : this("", []) { }

    public string TableName { get; set; } = tableName;

    public List<KeyValue> SaveKeys { get; set; } = saveKeys;

    public static implicit operator string(TableKey table) => table.ToString();

    public static bool IsWildcard(string keyName) => keyName.Contains(WildcardCharacter, StringComparison.Ordinal);

    /// <summary>Whether a pattern matches a name. Only a star at the start or end of the pattern counts.</summary>
    public static bool IsKeyWildcardValid(string wildcard, string keyName)
    {
        const StringComparison Exactly = StringComparison.Ordinal;
        var stem = wildcard.Replace(WildcardCharacter, "", Exactly);
        return wildcard.EndsWith(WildcardCharacter, Exactly) && keyName.StartsWith(stem, Exactly)
            || wildcard.StartsWith(WildcardCharacter, Exactly) && keyName.EndsWith(stem, Exactly);
    }

    public KeyValue? GetKeyValue(string keyName)
    {
        foreach (var record in SaveKeys)
        {
            if (record.KeyName == keyName)
            {
                return record;
            }
        }

        return null;
    }

    /// <summary>The first pattern that matches the name.</summary>
    public KeyValue? GetWildcardKeyValue(string keyName)
    {
        foreach (var record in SaveKeys)
        {
            if (record.IsWildcard && IsKeyWildcardValid(record.KeyName, keyName))
            {
                return record;
            }
        }

        return null;
    }

    public bool ContainsKey(string key) => GetKeyValue(key) is not null;

    /// <summary>For logs.</summary>
    public override string ToString() =>
        $"\"Table\": \"{TableName}\"" + (SaveKeys.Count == 0 ? "" : $", \"Keys\": , {string.Join(", ", SaveKeys)}");
}
