/*
 * Reads two domain lists from a JSON document and hands them out as comma-separated text. The
 * manager sends the whitelist if it has entries, and the blacklist only otherwise.
 */
namespace Zipvale.Framework;

/// <summary>The domains that the web view allows or blocks.</summary>
public sealed class NativeWebViewConfiguration : FilterableConfiguration
{
    public const string ConfigFilename = "NativeWebView";

    private string[]? _whiteList;
    private string[]? _blackList;

    public override string Key => ConfigFilename;

    /// <summary>
    /// Entries "a" and "b" give "a,b"; a list that was never loaded gives an empty string.
    /// </summary>
    public string Whitelist => string.Join(',', _whiteList ?? []);

    public string Blacklist => string.Join(',', _blackList ?? []);

    public bool HasWhitelist => _whiteList is { Length: > 0 };

    public bool HasBlacklist => _blackList is { Length: > 0 };

    /// <summary>A list that the document leaves out stays as it was.</summary>
    public override void LoadFromJsonFile(JsonFile? file)
    {
        if (file != null)
        {
            // The property names double as the document's keys, so renaming a property changes
            // what is read.
            ReadList(file.Values, nameof(Whitelist), ref _whiteList);
            ReadList(file.Values, nameof(Blacklist), ref _blackList);
        }
    }

    private static void ReadList(Hashtable values, string key, ref string[]? list)
    {
        if (values.TryGetValue(key, out var entries))
        {
            // A key whose value is not an array empties the list. An entry that is not a string
            // throws before the assignment, so the old list stays.
            list = [.. (entries as ArrayList ?? []).Cast<string>()];
            Zazoriv.LogFormat(nameof(NativeWebViewConfiguration), "Loading NativeWebView {0} from Config.", key);
        }
    }
}
