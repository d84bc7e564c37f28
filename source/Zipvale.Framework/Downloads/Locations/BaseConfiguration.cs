using System.Collections;

namespace Zipvale.Framework;

/// <summary>A configuration for downloadable content, read as a flat map of strings.</summary>
public abstract class BaseConfiguration : FilterableConfiguration, IEnumerable<string>
{
    protected Dictionary<string, string> ConfigurationContent { get; } = [];

    /// <summary>Empty for a key that is absent.</summary>
    public string this[string path] => ConfigurationContent.GetValueOrDefault(path, "");

    public bool ContainsKey(string key) => ConfigurationContent.ContainsKey(key);

    /// <summary>The keys as they are now, in ascending order.</summary>
    public virtual IEnumerator<string> GetEnumerator() => ConfigurationContent.Keys.Order().ToList().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
