using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The metadata of a configuration's document.</summary>
public sealed class Metadata
{
    private const string Key = "Metadata";
    private const string VersionKey = "Version";
    private const string SdkVersionKey = "SdkVersion";

    private static readonly Version s_none = new();

    private Version _version = s_none;

    /// <summary>Raised with the previous and the new version; not for the first version that is read.</summary>
    public event Action<Version, Version>? VersionChanged;

    public Version Version
    {
        get => _version;
        set => SetVersion(value);
    }

    /// <summary>Reads the metadata from a document. An invalid version counts as 0.0.0.</summary>
    public void Load(Hashtable? table)
    {
        var text = table?.GetValue<Hashtable?>(Key, null)?.GetValue(VersionKey, "");
        if (!string.IsNullOrEmpty(text))
        {
            SetVersion(Version.TryParse(text, out var version) ? version : new Version(0, 0, 0));
        }
    }

    public void SetVersion(Version version)
    {
        ArgumentNullException.ThrowIfNull(version);
        if (version == _version)
        {
            return;
        }

        var previous = _version;
        _version = version;
        if (previous != s_none)
        {
            VersionChanged?.Invoke(previous, version);
        }
    }

    /// <summary>The metadata that tools write into a new document of a configuration type.</summary>
    public static Hashtable CreateHashtable(Type type)
    {
        var block = new Hashtable();
        if (GetSdkVersion(type) is { } sdkVersion)
        {
            block[SdkVersionKey] = sdkVersion;
        }

        block[VersionKey] = GetModuleVersion(type) ?? "0";
        return new Hashtable { { Key, block } };
    }

    public static string? GetSdkVersion(Type type) => GetModuleMetadata(type)?.SdkVersion.Value;

    public static string? GetModuleVersion(Type type) => GetModuleMetadata(type)?.Version.Value;

    public static ModuleMetadata? GetModuleMetadata(Type type)
    {
        ArgumentNullException.ThrowIfNull(type);
        if (!type.IsSubclassOf(typeof(DynamicConfiguration)))
        {
            throw new ArgumentException($"{type.Name} is not a subclass of {nameof(DynamicConfiguration)}.");
        }

        var module = GetModuleName(type);
        return module.Length == 0 ? null : ProjectMetadata.Instance.OrNull()?.GetModuleMetadata(module);
    }

    /// <summary>Always empty, because configurations do not say which module they belong to.</summary>
    public static string GetModuleName(Type type) => "";
}
