using Zipvale.Engine;

namespace Zipvale.Framework;

public interface INetworkAdapter : IHardwareDevice
{
    bool IsInternetAvailable { get; }

    NetworkKind Reachability { get; }
}
