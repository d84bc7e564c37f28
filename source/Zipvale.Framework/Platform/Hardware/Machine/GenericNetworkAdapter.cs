using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class GenericNetworkAdapter : INetworkAdapter
{
    public bool IsInternetAvailable => true;

    public NetworkKind Reachability => Internet.Reachability;
}
