namespace Zipvale.Framework;

/// <summary>The errors of manifests. Analytics events use the same names.</summary>
public enum ManifestErrors
{
    InternetNotAvailable = 0,
    ServerManifestMissing = 1,
    ServerMissingFile = 2,
    ServerNotAvailable = 3,
}
