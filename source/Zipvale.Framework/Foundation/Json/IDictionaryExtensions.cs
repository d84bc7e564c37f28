using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Typed reads of untyped tables.</summary>
public static class IDictionaryExtensions
{
    /// <summary>
    /// The value, converted as usual; the default when there is none or it does not convert. A number read as an
    /// enumeration is a position among its values, a text their name.
    /// </summary>
    public static T GetValue<T>(this Hashtable self, string key, T defaultValue)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(key);
        if (!self.TryGetValue(key, out var value))
        {
            return defaultValue;
        }

        try
        {
            return (T)(typeof(T).IsEnum ? ReadEnum(typeof(T), value) : ConvertTo(typeof(T), value))!;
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

    private static object? ConvertTo(Type type, object? value) =>
        Convert.ChangeType(value, type, CultureInfo.CurrentCulture);

    private static object? ReadEnum(Type type, object? value) =>
        value is string name
            ? Enum.Parse(type, name)
            : Enum.GetValues(type).GetValue((int)ConvertTo(typeof(int), value)!);
}
