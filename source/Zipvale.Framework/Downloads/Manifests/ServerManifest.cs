namespace Zipvale.Framework;

/// <summary>The manifest of the content server.</summary>
public sealed class ServerManifest : Manifest
{
    public const string FileName = "Manifest.json";

    public override string LocalFileName => FileName;
}
