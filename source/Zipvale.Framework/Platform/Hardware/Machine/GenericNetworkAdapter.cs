/*
 * Reports the internet as available unconditionally; only Reachability asks the engine.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Kept for other games.</summary>
public sealed class GenericNetworkAdapter : INetworkAdapter
{
    public bool IsInternetAvailable => true;

    public NetworkKind Reachability => Internet.Reachability;
}
