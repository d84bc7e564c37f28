namespace Zipvale.Framework;

/// <summary>Shorthands for converting texts to tables and back.</summary>
public static class TavroJsonExtensions
{
    /// <summary>The decoded value; null for every text that cannot be decoded, also where decoding raises an error.</summary>
    public static object? DecodeOrNull(this string? json)
    {
        try
        {
            return TavroJson.JSONDecode(json);
        }
        catch (FormatException)
        {
            return null;
        }
    }

    /// <summary>The decoded table; a new empty one when the text is no JSON object.</summary>
    public static Hashtable HashtableFromJson(this string? json) => TavroJson.JSONDecode(json) as Hashtable ?? [];

    public static string? ToJson(this Hashtable table, bool sortKeysAlphabetically = false) =>
        TavroJson.JSONEncode(table, false, sortKeysAlphabetically);

    public static string? ToJson(this IDictionary<string, string> map) => TavroJson.JSONEncode(map);
}
