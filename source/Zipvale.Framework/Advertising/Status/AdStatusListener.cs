using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Receives the status events of the current ad from its service, handler and time-outs.</summary>
public sealed class AdStatusListener(string serviceName)
{
    private AdvertisementTimerTracker? _advertisementServiceTimer;
    private AdService.Info _adInfo = AdService.Info.Empty with { ServiceName = serviceName };

    public event Action<AdStatusListener>? AdStatusReceived;

    public AdService.Info AdInfo => _adInfo;
    public AdvertisementServiceStatus Status { get; set; }

    /// <summary>While set, a preload tries every entry and does not end with the first success.</summary>
    public bool RefreshRequested { get; set; }
    public bool DidSucceedLastAttempt { get; set; }

    public void SendServiceStatus(AdvertisementServiceStatus status)
    {
        Status = status;
        if (status == AdvertisementServiceStatus.AdDisplayed)
        {
            var location = AdvertisementHelper.LocationBeingShown;
            _adInfo.LocationsServed.Remove(location);
            _adInfo.LocationsServed.AddFirst(location);
            _adInfo = _adInfo with { LastShownLocation = location, LastShownTime = AdUtils.GetUnixTimestamp() };
            StopAdvertisementTimer();
        }

        Listeners.Notify(AdStatusReceived, this);
    }

    public void StartAdvertisementTimer(AdvertisementTimerTracker.eTimerType timerType, float seconds)
    {
        _advertisementServiceTimer = new AdvertisementTimerTracker(seconds);
        _advertisementServiceTimer.StartTimer(timerType);
    }

    public void StopAdvertisementTimer()
    {
        _advertisementServiceTimer?.StopTimer();
        _advertisementServiceTimer = null;
    }
}
