/*
 * Stores the latest status given for the hub button and passes it to one delegate property,
 * without checking whether it differs from the status before.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Holds the status of one hub button, and reports it each time it is set.</summary>
public sealed class TavroNetworkHubButtonService
{
    public enum TavroNetworkHubButtonStatus
    {
        UNKOWN = 0,
        DISPLAYED = 1,
        HIDDEN = 2,
        WILL_DISPLAY = 3,
        SLIDING_OUT = 4,
        SLIDING_IN = 5,
        ACTIVE = 6,
        IN_ACTIVE = 7,
        INTERNAL_ERROR = 8,
        NO_APP_ICONS_FOUND = 9,
        SWITCH_ICON = 10,
    }

    public Action<TavroNetworkHubButtonStatus>? HubButtonStatusChanged { get; set; }

    public TavroNetworkHubButtonStatus CurrentStatus { get; private set; }

    public void SetTavroNetworkHubButtonStatus(TavroNetworkHubButtonStatus status)
    {
        // Stored before the callback runs, so a listener that reads CurrentStatus already sees the
        // new value.
        CurrentStatus = status;
        Listeners.Notify(HubButtonStatusChanged, status);
    }
}
