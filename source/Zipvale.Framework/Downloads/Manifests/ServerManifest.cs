namespace Zipvale.Framework;

/// <summary>What the content server offers.</summary>
public sealed class ServerManifest : Manifest
{
    public const string FileName = "Manifest.json";

    public override string LocalFileName => FileName;
}
