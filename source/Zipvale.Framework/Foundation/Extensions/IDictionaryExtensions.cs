using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Zipvale.Framework;

public static class IDictionaryExtensions
{
    /// <summary>
    /// Returns a value of an untyped table, converted by <see cref="Convert"/> if necessary; the default when the key
    /// is missing or the value cannot be converted. A JSON null gives null for reference types. For an enumeration, a
    /// number is the index of a member, and a text is a member's name or any numeric value, even one without a member.
    /// </summary>
    public static T GetValue<T>(this IDictionary<string, object?> self, string key, T defaultValue)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(key);
        if (!self.TryGetValue(key, out var value))
        {
            return defaultValue;
        }

        if (value is T match)
        {
            return match;
        }

        var type = Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T);
        try
        {
            return (T)(type.IsEnum ? ReadEnum(type, value) : ConvertTo(type, value))!;
        }
        catch (Exception exception)
            when (exception
                    is FormatException
                        or InvalidCastException
                        or OverflowException
                        or ArgumentException
                        or IndexOutOfRangeException
            )
        {
            return defaultValue;
        }
    }

    /// <summary>The value as it is, or the default when the map lacks the key.</summary>
    public static TValue GetValue<TKey, TValue>(this IDictionary<TKey, TValue> self, TKey key, TValue defaultValue)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(key);
        return self.TryGetValue(key, out var value) ? value : defaultValue;
    }

    /// <summary>The elements of a list in an untyped table; the default when there is no list.</summary>
    /// <exception cref="InvalidCastException">An element is not a T.</exception>
    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static T[]? GetArray<T>(this IDictionary<string, object?> self, string key, T[]? defaultValue)
    {
        var list = self.GetValue<ArrayList?>(key, null);
        return list is null ? defaultValue : [.. list.ToList<T>()];
    }

    /// <summary>
    /// Copies the entries of another map. Without `overwrite`, a key that is there already is an error.
    /// </summary>
    public static void AddRange<TKey, TValue>(
        this IDictionary<TKey, TValue> self,
        IEnumerable<KeyValuePair<TKey, TValue>> values,
        bool overwrite
    )
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(values);
        foreach (var (key, value) in values)
        {
            if (key is null)
            {
                continue;
            }

            if (!overwrite && self.ContainsKey(key))
            {
                throw new ArgumentException($"An item with the same key has already been added: {key}");
            }

            self[key] = value;
        }
    }

    private static object? ConvertTo(Type type, object? value) =>
        Convert.ChangeType(value, type, CultureInfo.CurrentCulture);

    private static object? ReadEnum(Type type, object? value) =>
        value is string name
            ? Enum.Parse(type, name)
            : Enum.GetValues(type).GetValue((int)ConvertTo(typeof(int), value)!);
}
