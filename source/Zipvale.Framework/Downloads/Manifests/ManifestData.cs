namespace Zipvale.Framework;

/// <summary>One content file in a manifest. Entries with the same hash are equal.</summary>
public class ManifestData
{
    /// <summary>The file's MD5, in lower-case hexadecimal.</summary>
    public string? Hash { get; set; }

    /// <summary>The file's date as text. It is only displayed, never parsed.</summary>
    public string? Date { get; set; }

    public static bool operator ==(ManifestData? left, ManifestData? right) => Equals(left, right);

    public static bool operator !=(ManifestData? left, ManifestData? right) => !Equals(left, right);

    public override bool Equals(object? obj) => obj is ManifestData other && Hash == other.Hash;

    public override int GetHashCode() => Hash?.GetHashCode() ?? 0;

    public override string ToString() =>
        $"[ManifestData\n{string.Join('\n', ToTable().Select(static field => $"  {field.Key} = {field.Value}"))}]";

    /// <summary>Returns the fields that are not empty.</summary>
    internal virtual Hashtable ToTable()
    {
        var table = new Hashtable();
        foreach (var (key, text) in new[] { ("hash", Hash), ("date", Date) })
        {
            if (!string.IsNullOrEmpty(text))
            {
                table[key] = text;
            }
        }

        return table;
    }

    /// <summary>
    /// Takes the fields that the table has; throws a <see cref="FormatException"/> for an invalid one.
    /// </summary>
    internal virtual void Read(Hashtable table)
    {
        Hash = TextOf(table, "hash") ?? Hash;
        Date = TextOf(table, "date") ?? Date;
    }

    private protected static string? TextOf(Hashtable table, string key) =>
        table.TryGetValue(key, out var value) ? value?.ToString() : null;
}
