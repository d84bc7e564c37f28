namespace Zipvale.Framework;

/// <summary>Short ways from texts to tables and back.</summary>
public static class TavroJsonExtensions
{
    /// <summary>The decoded table; a new empty one when the text is no JSON object.</summary>
    public static Hashtable HashtableFromJson(this string? json) => TavroJson.JSONDecode(json) as Hashtable ?? [];

    public static string? ToJson(this Hashtable table, bool sortKeysAlphabetically = false) =>
        TavroJson.JSONEncode(table, false, sortKeysAlphabetically);

    public static string? ToJson(this IDictionary<string, string> map) => TavroJson.JSONEncode(map);
}
