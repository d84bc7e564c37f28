using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>Adds a minute of play at the end of each period. Time behind another window does not count.</summary>
public sealed class PlayTimeTracker : IDisposable
{
    private readonly AutoTimer _adTimer;

    public PlayTimeTracker(float time)
    {
        _adTimer = new AutoTimer(time, useUnscaledTime: true) { IgnoresAbsence = true };
        _adTimer.Completed += OnTimerDone;
    }

    public void StartTimer()
    {
        if (!_adTimer.IsStarted)
        {
            _adTimer.Start();
            LogMessage(eLevel.INFO, "Start timer: Total play time Timer");
        }
    }

    public void StopTimer() => _adTimer.Stop();

    public void Dispose() => _adTimer.Dispose();

    private void OnTimerDone(ITimer timer)
    {
        StopTimer();
        PlayTimeTrackerEvents.UpdatePlayTimeTelemetry();
        StartTimer();
    }
}
