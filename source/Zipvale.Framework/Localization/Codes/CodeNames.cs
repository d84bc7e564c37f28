namespace Zipvale.Framework;

/// <summary>Reads standard codes by name; numbers and lists, which enumerations accept too, are no names.</summary>
internal static class CodeNames
{
    public static bool TryParse<TCode>(string? text, out TCode code)
        where TCode : struct, Enum
    {
        code = default;
        return !string.IsNullOrEmpty(text)
            && !char.IsAsciiDigit(text[0])
            && text.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '_')
            && Enum.TryParse(text, ignoreCase: true, out code)
            && !code.Equals(default(TCode));
    }

    /// <summary>The code under a key of a record, or none.</summary>
    public static TCode Read<TCode>(Hashtable record, string key)
        where TCode : struct, Enum => TryParse<TCode>(record[key] as string, out var code) ? code : default;
}
