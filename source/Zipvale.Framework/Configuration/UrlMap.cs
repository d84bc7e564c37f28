namespace Zipvale.Framework;

/// <summary>URLs by a key such as the language, with a default.</summary>
public abstract class UrlMap
{
    public const string DefaultKey = "DEFAULT";
    public const string DefaultURL = "";

    protected UrlMap(Hashtable? table = null) => Load(table);

    public Dictionary<string, string> Map { get; } = [];

    /// <summary>The URL for the current key; empty when there is none.</summary>
    public string Url => GetValue(GetKey()) ?? GetValue(DefaultKey) ?? DefaultURL;

    /// <summary>Replaces all URLs. Entries that are empty or not strings are left out.</summary>
    public void Load(Hashtable? table)
    {
        Map.Clear();
        foreach (var (key, value) in table ?? [])
        {
            if (key.Length > 0 && value is string { Length: > 0 } url)
            {
                Map[key] = url;
            }
        }
    }

    public string? GetValue(string key) => Map.GetValueOrDefault(key);

    protected abstract string GetKey();
}
