using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content;

/// <summary>The kinds of files that come on top of those that the engine reads by itself.</summary>
internal sealed class FileKinds : AssetGroup
{
    public override void Register() => AtlasFile.Register();
}
