namespace Zipvale.Framework;

/// <summary>Caches the boxed values of an enumeration, which observers receive.</summary>
internal static class Boxed<T>
    where T : struct, Enum
{
    private static readonly Dictionary<T, object> s_values = Enum.GetValues<T>()
        .ToDictionary(static value => value, static value => (object)value);

    public static object Of(T value) => s_values[value];
}
