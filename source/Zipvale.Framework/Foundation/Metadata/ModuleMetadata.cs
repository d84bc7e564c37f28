namespace Zipvale.Framework;

/// <summary>Name and version of a framework module, and of the external library that it wraps, if any.</summary>
[Serializable]
public sealed class ModuleMetadata(string name, SerializableVersion version, SerializableVersion sdkVersion)
{
    public string Name { get; } = name;

    public SerializableVersion SdkVersion { get; } = sdkVersion;

    public SerializableVersion Version { get; } = version;
}
