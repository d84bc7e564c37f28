using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The labels under which a project keeps its addressable assets. Kept for other games.</summary>
public sealed class AddressableSettingsAsset : DataAsset
{
    internal List<string> Labels = [];
}
