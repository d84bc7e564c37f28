using System.Net.NetworkInformation;

namespace Zipvale.Engine;

/// <summary>The kind of network that the device is connected to.</summary>
public enum NetworkKind
{
    None = 0,
    CarrierData = 1,
    LocalNetwork = 2,
}

/// <summary>Whether there is a network. That does not promise that any server answers.</summary>
public static class Internet
{
    private static NetworkKind? s_reachability;
    private static bool s_isWatching;

    /// <summary>Raised on any thread.</summary>
    public static event Action? ReachabilityChanged;

    public static NetworkKind Reachability
    {
        get => s_reachability ??= Look();
        internal set
        {
            if (s_reachability != value)
            {
                s_reachability = value;
                Listeners.Notify(ReachabilityChanged);
            }
        }
    }

    /// <summary>
    /// Queries the system once, because that is slow. Later changes are reported by the system itself.
    /// </summary>
    private static NetworkKind Look()
    {
        if (!s_isWatching)
        {
            s_isWatching = true;
            NetworkChange.NetworkAvailabilityChanged += static (_, change) => Reachability = Kind(change.IsAvailable);
        }

        return Kind(NetworkInterface.GetIsNetworkAvailable());
    }

    private static NetworkKind Kind(bool isAvailable) => isAvailable ? NetworkKind.LocalNetwork : NetworkKind.None;
}
