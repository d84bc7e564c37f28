namespace Zipvale.Framework;

/// <summary>The errors of manifests; each name is also that of its analytics event.</summary>
public enum ManifestErrors
{
    InternetNotAvailable = 0,
    ServerManifestMissing = 1,
    ServerMissingFile = 2,
    ServerNotAvailable = 3,
}
