namespace Zipvale.Framework;

/// <summary>User properties: fixed values, and computed ones, which the fixed ones override.</summary>
public sealed class UserProperties
{
    public const string Missing = "null";

    private readonly Dictionary<string, Func<string?>> _dynamicProperties = [];
    private readonly Dictionary<string, string> _staticProperties = [];

    public Dictionary<string, string> KeyValuePairs => GetUserProperties();

    public void Set(string key, string? value)
    {
        if (!string.IsNullOrEmpty(key))
        {
            _staticProperties[key] = value ?? Missing;
        }
    }

    public void Set(string key, Func<string?>? provider)
    {
        if (!string.IsNullOrEmpty(key))
        {
            _dynamicProperties[key] = provider ?? (static () => Missing);
        }
    }

    public string? Get(string key) =>
        _staticProperties.GetValueOrDefault(key) ?? _dynamicProperties.GetValueOrDefault(key)?.Invoke();

    public void Remove(string key)
    {
        _staticProperties.Remove(key);
        _dynamicProperties.Remove(key);
    }

    /// <summary>
    /// Returns a new table of all properties, with the current results of the computed ones. One that throws is left
    /// out, because any module that sets a property evaluates them all.
    /// </summary>
    public Dictionary<string, string> GetUserProperties()
    {
        var all = new Dictionary<string, string>(_staticProperties);
        foreach (var (key, provider) in _dynamicProperties)
        {
            try
            {
                all.TryAdd(key, provider() ?? Missing);
            }
            catch (Exception exception)
            {
                Zazoriv.LogException(exception);
            }
        }

        return all;
    }

    public void ClearAll()
    {
        ClearDynamic();
        ClearStatic();
    }

    public void ClearDynamic() => _dynamicProperties.Clear();

    public void ClearStatic() => _staticProperties.Clear();

    public override string ToString() =>
        $"{nameof(UserProperties)} {string.Join(", ", GetUserProperties().Select(static pair => $"{pair.Key}:'{pair.Value}'"))}";
}
