using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>
/// A time-out for attempts that a service never answers. It runs in real time, and continues while the game is paused.
/// </summary>
public sealed class AdvertisementTimerTracker
{
    private readonly AutoTimer _adTimer;
    private eTimerType _timerType;

    public AdvertisementTimerTracker(float seconds)
    {
        _adTimer = new AutoTimer(seconds, useUnscaledTime: true);
        _adTimer.Completed += OnTimerDone;
    }

    /// <summary>Raised with the status that the time-out means.</summary>
    internal event Action<AdvertisementServiceStatus>? TimedOut;

    public enum eTimerType
    {
        NONE = 0,
        AD_CACHING = 1,
        AD_DISPLAY = 2,
    }

    public void StartTimer(eTimerType type)
    {
        if (!_adTimer.IsStarted)
        {
            _timerType = type;
            _adTimer.Start();
            LogMessage(eLevel.INFO, $"Start timer: {type}");
        }
    }

    /// <summary>Stops the timer for good: it cannot be started again.</summary>
    public void StopTimer()
    {
        _adTimer.Stop();
        _adTimer.Dispose();
        LogMessage(eLevel.INFO, $"Stop timer: {_timerType}");
    }

    private void OnTimerDone(ITimer timer)
    {
        if (_timerType == eTimerType.AD_DISPLAY)
        {
            LogMessage(eLevel.ERROR, "Ad Display timed out, try again");
            TimedOut?.Invoke(AdvertisementServiceStatus.AdDisplayTimedOut);
        }
        else if (_timerType == eTimerType.AD_CACHING)
        {
            LogMessage(eLevel.ERROR, "Ad Caching timed out, try again");
            TimedOut?.Invoke(AdvertisementServiceStatus.AdCacheTimedOut);
        }
    }
}
