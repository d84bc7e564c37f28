using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Receives the status events of the current ad from its service, handler and time-outs.</summary>
public sealed class AdStatusListener(string serviceName)
{
    /// <summary>The time-outs by their owners: a service may load several ads, and show another meanwhile.</summary>
    private readonly Dictionary<object, AdvertisementTimerTracker> _advertisementServiceTimers = [];
    private AdService.Info _adInfo = AdService.Info.Empty with { ServiceName = serviceName };

    public event Action<AdStatusListener>? AdStatusReceived;

    public AdService.Info AdInfo => _adInfo;
    public AdvertisementServiceStatus Status { get; set; }

    /// <summary>The handler that sent the status, or whose time-out did; null if it came from elsewhere.</summary>
    internal object? Sender { get; private set; }

    /// <summary>Whether the service is refreshing its cache.</summary>
    public bool RefreshRequested { get; set; }
    public bool DidSucceedLastAttempt { get; set; }

    public void SendServiceStatus(AdvertisementServiceStatus status, object? sender = null)
    {
        (Status, Sender) = (status, sender);
        if (status == AdvertisementServiceStatus.AdDisplayed)
        {
            var location = AdvertisementHelper.LocationBeingShown;
            _adInfo.LocationsServed.Remove(location);
            _adInfo.LocationsServed.AddFirst(location);
            _adInfo = _adInfo with { LastShownLocation = location, LastShownTime = AdUtils.GetUnixTimestamp() };
            // A handler stops its own.
            StopAdvertisementTimer(owner: this);
        }

        Listeners.Notify(AdStatusReceived, this);
    }

    /// <summary>Starts a time-out in place of the owner's earlier one.</summary>
    public void StartAdvertisementTimer(
        AdvertisementTimerTracker.eTimerType timerType,
        float seconds,
        object? owner = null
    )
    {
        StopAdvertisementTimer(owner ?? this);
        var timer = _advertisementServiceTimers[owner ?? this] = new AdvertisementTimerTracker(seconds);
        timer.TimedOut += status => SendServiceStatus(status, owner);
        timer.StartTimer(timerType);
    }

    public void StopAdvertisementTimer()
    {
        foreach (var owner in _advertisementServiceTimers.Keys.ToList())
        {
            StopAdvertisementTimer(owner);
        }
    }

    internal void StopAdvertisementTimer(object owner)
    {
        if (_advertisementServiceTimers.Remove(owner, out var timer))
        {
            timer.StopTimer();
        }
    }
}
