/*
 * Describes the device's connection by availability and by kind.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Kept for other games.</summary>
public interface INetworkAdapter : IHardwareDevice
{
    bool IsInternetAvailable { get; }

    NetworkKind Reachability { get; }
}
