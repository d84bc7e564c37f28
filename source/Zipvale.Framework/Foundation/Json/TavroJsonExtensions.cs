namespace Zipvale.Framework;

/// <summary>Shorthands for decoding JSON text and encoding tables.</summary>
public static class TavroJsonExtensions
{
    /// <summary>Decodes JSON text; returns null, and never throws, when it cannot be decoded.</summary>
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

    /// <summary>
    /// Decodes JSON text; returns an empty table when the value is not an object. Throws like
    /// <see cref="TavroJson.JSONDecode"/>.
    /// </summary>
    public static Hashtable HashtableFromJson(this string? json) => TavroJson.JSONDecode(json) as Hashtable ?? [];

    public static string? ToJson(this Hashtable table, bool sortKeysAlphabetically = false) =>
        TavroJson.JSONEncode(table, false, sortKeysAlphabetically);

    public static string? ToJson(this IDictionary<string, string> map) => TavroJson.JSONEncode(map);
}
