using System.Globalization;

namespace Zipvale.Framework;

/// <summary>
/// Reads values of a server's document. Where a boolean, a number or a list of texts is expected, a value of another
/// kind is logged and ignored.
/// </summary>
internal static class DocumentReading
{
    public static void Read(this Hashtable table, string key, ref bool field)
    {
        if (table.TryGetValue(key, out var value))
        {
            field = value is bool flag ? flag : Refuse(key, field);
        }
    }

    /// <summary>Rounds to a whole number, halves to even. An empty text counts as missing.</summary>
    public static void Read(this Hashtable table, string key, ref int field)
    {
        if (table.TryGetValue(key, out var value) && value is not "")
        {
            var text = Convert.ToString(value, CultureInfo.InvariantCulture);
            field =
                double.TryParse(text, CultureInfo.InvariantCulture, out var number) && Math.Abs(number) <= int.MaxValue
                    ? (int)Math.Round(number)
                    : Refuse(key, field);
        }
    }

    /// <summary>A value of another type clears the field.</summary>
    public static void Read<T>(this Hashtable table, string key, ref T? field)
        where T : class
    {
        if (table.TryGetValue(key, out var value))
        {
            field = value as T;
        }
    }

    public static Hashtable? GetTable(this Hashtable table, string key) => table.GetValue<Hashtable?>(key, null);

    public static string GetText(this Hashtable table, string key, string defaultValue = "") =>
        table.GetValue<string?>(key, null) ?? defaultValue;

    /// <summary>Null where the key holds no list.</summary>
    public static List<string>? GetTexts(this Hashtable table, string key)
    {
        if (!table.TryGetValue(key, out var value) || value is null)
        {
            return null;
        }

        if (value is not ArrayList list)
        {
            return Refuse<List<string>?>(key, null);
        }

        List<string> texts = [.. list.OfType<string>()];
        return texts.Count == list.Count ? texts : Refuse(key, texts);
    }

    public static List<string>? GetUpperCaseTexts(this Hashtable table, string key) =>
        table.GetTexts(key)?.ConvertAll(static text => text.ToUpperInvariant());

    private static T Refuse<T>(string key, T instead)
    {
        Zazoriv.LogWarning(nameof(DynamicConfiguration), $"Ignored a value of the wrong kind under \"{key}\".");
        return instead;
    }
}
