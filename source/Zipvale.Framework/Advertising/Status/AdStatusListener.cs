using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Receives the status events of the current ad from its service, handler and time-outs.</summary>
public sealed class AdStatusListener(string serviceName)
{
    /// <summary>One for each kind, because a service may load an ad while it shows another.</summary>
    private readonly Dictionary<
        AdvertisementTimerTracker.eTimerType,
        AdvertisementTimerTracker
    > _advertisementServiceTimers = [];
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
            StopAdvertisementTimer(AdvertisementTimerTracker.eTimerType.AD_DISPLAY);
        }

        Listeners.Notify(AdStatusReceived, this);
    }

    /// <summary>Starts a time-out in place of an earlier one of its kind.</summary>
    public void StartAdvertisementTimer(AdvertisementTimerTracker.eTimerType timerType, float seconds)
    {
        StopAdvertisementTimer(timerType);
        var timer = _advertisementServiceTimers[timerType] = new AdvertisementTimerTracker(seconds);
        timer.TimedOut += SendServiceStatus;
        timer.StartTimer(timerType);
    }

    public void StopAdvertisementTimer()
    {
        StopAdvertisementTimer(AdvertisementTimerTracker.eTimerType.AD_CACHING);
        StopAdvertisementTimer(AdvertisementTimerTracker.eTimerType.AD_DISPLAY);
    }

    internal void StopAdvertisementTimer(AdvertisementTimerTracker.eTimerType timerType)
    {
        if (_advertisementServiceTimers.Remove(timerType, out var timer))
        {
            timer.StopTimer();
        }
    }
}
