namespace Zipvale.Framework;

/// <summary>Waits before a failed request is made again: longer each time, and after the longest wait no more in this run.</summary>
internal sealed class RequestAttemptTimer : IDisposable
{
    private AutoTimer? _timer;

    /// <summary>Seconds of the latest wait.</summary>
    public float Delay { get; private set; }

    public bool HasAttemptsLeft => Delay < CloudSaving.MaxRequestAttemptTime;

    /// <summary>Does nothing until the timer before has been disposed of.</summary>
    public void Start(Action onExpiry)
    {
        if (_timer is not null)
        {
            return;
        }

        Delay = Math.Min(Delay + CloudSaving.TimeBetweenRequestAttempts, CloudSaving.MaxRequestAttemptTime);
        _timer = new AutoTimer(Delay);
        _timer.Completed += _ => onExpiry();
        _timer.Start();
    }

    /// <summary>Ends the wait; another can be started afterwards.</summary>
    public void Dispose()
    {
        _timer?.Dispose();
        _timer = null;
    }
}
