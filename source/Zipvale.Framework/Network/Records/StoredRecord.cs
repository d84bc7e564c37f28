/*
 * Turns a record into one JSON object and back by reflection, with the name of each public field
 * as its key. Save writes the text under one user data key, and Load builds a new record from it.
 * Renaming a field therefore drops its stored value.
 */
using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Keeps the public fields of a plain record in user data, as one JSON object.</summary>
internal static class StoredRecord
{
    /// <summary>Null where nothing is stored, or what is stored is damaged.</summary>
    public static T? Load<T>(string key)
        where T : class, new()
    {
        var text = UserDataManager.LoadString(key);
        if (text.Length == 0)
        {
            return null;
        }

        try
        {
            // JSON that is not an object counts as damaged too.
            var table = TavroJson.JSONDecode(text) as Hashtable ?? throw new FormatException();
            var record = new T();
            foreach (var field in typeof(T).GetFields())
            {
                // A field missing from the text, such as one added later, keeps the value that the
                // record's own initializer gave it.
                if (table.TryGetValue(field.Name, out var value))
                {
                    field.SetValue(record, Convert.ChangeType(value, field.FieldType, CultureInfo.InvariantCulture));
                }
            }

            return record;
        }
        catch (Exception exception) when (exception is FormatException or InvalidCastException or OverflowException)
        {
            Zazoriv.LogWarning("TNW", $"The record \"{key}\" is damaged and starts afresh.");
            return null;
        }
    }

    public static void Save<T>(string key, T record)
    {
        var table = new Hashtable();
        foreach (var field in typeof(T).GetFields())
        {
            table[field.Name] = field.GetValue(record);
        }

        UserDataManager.SaveString(key, TavroJson.JSONEncode(table));
    }
}
