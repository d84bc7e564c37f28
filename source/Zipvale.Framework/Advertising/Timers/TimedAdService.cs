/*
 * Runs a cycle: an ad that was closed or dismissed starts a countdown, its end preloads the
 * TimedAd location, and a successful preload raises TimedAdReady. Init starts the listening and
 * must run after the services are registered, because it attaches to those known at that moment.
 * s_timedAd holds the current countdown, which is disposed before another replaces it and when an
 * ad is displayed.
 */
using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>Prepares another ad a fixed time after one was closed. Showing it is up to the screens.</summary>
public static class TimedAdService
{
    public const string LocationName = "TimedAd";

    private static TimedAd? s_timedAd;

    static TimedAdService() =>
        Application.WorldEmptied += static () =>
        {
            s_timedAd?.Dispose();
            (s_timedAd, TimedAdReady) = (null, null);
        };

    public static event Action<string>? TimedAdReady;

    public static void Init() => AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdStatusReceived);

    private static void OnAdStatusReceived(AdStatusListener listener)
    {
        if (listener.Status == AdvertisementServiceStatus.AdDisplayed)
        {
            CleanUpTimedAd();
        }
        else if (listener.Status is AdvertisementServiceStatus.AdClosedByUser or AdvertisementServiceStatus.AdDismissed)
        {
            RequestTimedAd();
        }
    }

    private static void RequestTimedAd()
    {
        var interval = AdvertisementHelper.Configuration.TimedAdInterval;
        // An interval below 1 starts no countdown. The check comes before the clean-up, so a
        // countdown that already runs is left alone.
        if (interval < 1)
        {
            LogServiceResponse(eLevel.ERROR, "Timed ad requested with TimedAdInterval as 0, Location: TimedAd");
            return;
        }

        CleanUpTimedAd();
        LogServiceResponse(eLevel.INFO, "Timed ad requested for Location : TimedAd");
        s_timedAd = new TimedAd(LocationName, interval);
    }

    private static void OnAdTimerCompleted(ITimer timer)
    {
        AdvertisementHelper.OnPreloadResult += OnPreloadComplete;
        AdvertisementHelper.PreloadAdvertisement(LocationName, false);
        // The countdown runs again, so when a preload fails another attempt follows after the same
        // interval.
        timer.Start();
    }

    private static void OnPreloadComplete(bool result, string location)
    {
        // The subscription lasts for one result; the end of the countdown attaches it again for
        // the next preload.
        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        if (result && location == LocationName)
        {
            Listeners.Notify(TimedAdReady, location);
            LogServiceResponse(eLevel.INFO, "Timed ad ready to display for Location : TimedAd");
            // A fresh countdown replaces the current one, so the location is prepared and
            // announced again after each interval until an ad is displayed.
            RequestTimedAd();
        }
    }

    private static void CleanUpTimedAd()
    {
        s_timedAd?.Dispose();
        s_timedAd = null;
        LogServiceResponse(eLevel.WARNING, "Removed old timed ad : TimedAd");
    }

    /// <summary>The countdown, in game time.</summary>
    private sealed class TimedAd : IDisposable
    {
        private readonly AutoTimer _adTimer;

        public TimedAd(string location, int seconds)
        {
            Location = location;
            _adTimer = new AutoTimer(seconds);
            _adTimer.Completed += OnAdTimerCompleted;
            _adTimer.Start();
            LogServiceResponse(eLevel.INFO, $"Timed ad in : {_adTimer.TimeRemaining}");
        }

        public string Location { get; }

        public void Dispose() => _adTimer.Dispose();
    }
}
