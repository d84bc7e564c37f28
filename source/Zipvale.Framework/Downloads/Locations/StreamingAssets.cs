using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The content that ships with the program.</summary>
public sealed class StreamingAssets : AssetDirectory
{
    protected override string PathDirectory => Resources.Folders is [var first, ..] ? first : AppContext.BaseDirectory;

    protected override bool FileExists(string path) => AndroidFileHelper.Exists(path);
}
