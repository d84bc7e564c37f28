namespace Zipvale.Framework;

/// <summary>
/// Remembers between runs which keys have matched a table's patterns, in one saved text: "Table*key~key|Table*key".
/// </summary>
internal static class LearntKeys
{
    public const string SaveKey = "com.tavro.saving.cloud.WildcardKeys";

    private const char BetweenTables = '|';
    private const char AfterTableName = '*';
    private const char BetweenKeys = '~';

    /// <summary>Returns false for a name with a separator, because it would be read back as other names.</summary>
    public static bool CanHold(string name) => name.AsSpan().IndexOfAny(BetweenTables, AfterTableName, BetweenKeys) < 0;

    /// <summary>The names of the keys, by table.</summary>
    public static OrderedDictionary<string, List<string>> Load()
    {
        var tables = new OrderedDictionary<string, List<string>>();
        foreach (var entry in SaveManager.Instance.Load(SaveKey, "").Split(BetweenTables))
        {
            if (entry.Split(AfterTableName) is [var table, var keys])
            {
                tables.TryAdd(table, [.. keys.Split(BetweenKeys, StringSplitOptions.RemoveEmptyEntries)]);
            }
        }

        return tables;
    }

    public static void Add(string tableName, string keyName)
    {
        var tables = Load();
        tables.TryAdd(tableName, []);
        if (tables[tableName].Contains(keyName))
        {
            return;
        }

        tables[tableName].Add(keyName);
        var entries = tables.Select(static table => table.Key + AfterTableName + string.Join(BetweenKeys, table.Value));
        SaveManager.Instance.Save(SaveKey, string.Join(BetweenTables, entries));
    }
}
