/*
 * Adds just the supported extensions and the cloning that RequestFactory relies on; the base class
 * does the fetching.
 */
namespace Zipvale.Framework;

/// <summary>Fetches a text file.</summary>
[AssetRequest(".txt", ".xml", ".yaml", ".json")]
public sealed class TextDownloadRequest(string relativePath) : AssetDownloadRequest<string>(relativePath)
{
    public override AssetDownloadRequest Clone(string relativePath) => new TextDownloadRequest(relativePath);
}
