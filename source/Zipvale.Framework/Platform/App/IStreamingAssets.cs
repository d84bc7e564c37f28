namespace Zipvale.Framework;

/// <summary>The files that ship with the program.</summary>
public interface IStreamingAssets
{
    /// <param name="uri">The full path.</param>
    bool FileExists(string uri);
}
