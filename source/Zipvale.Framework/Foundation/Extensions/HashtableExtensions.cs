namespace Zipvale.Framework;

public static class HashtableExtensions
{
    /// <summary>A typed map of the converted entries. Two keys that become equal are an error.</summary>
    public static Dictionary<TKey, TValue> ToDictionary<TKey, TValue>(
        this Hashtable self,
        Func<string, TKey> keyConverter,
        Func<object?, TValue> valueConverter
    )
        where TKey : notnull
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(keyConverter);
        ArgumentNullException.ThrowIfNull(valueConverter);
        var map = new Dictionary<TKey, TValue>(self.Count);
        foreach (var (key, value) in self)
        {
            map.Add(keyConverter(key), valueConverter(value));
        }

        return map;
    }
}
