namespace Zipvale.Framework;

/// <summary>
/// Delays the next attempt of a failed request, longer each time. After the longest delay, it allows no more attempts
/// in this run; but every batch of waiting changes still tries to validate.
/// </summary>
internal sealed class RequestAttemptTimer : IDisposable
{
    private AutoTimer? _timer;

    /// <summary>The latest delay, in seconds.</summary>
    public float Delay { get; private set; }

    public bool HasAttemptsLeft => Delay < CloudSaving.MaxRequestAttemptTime;

    /// <summary>Starts the delay. Does nothing while there is an earlier timer that has not been disposed.</summary>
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

    /// <summary>Cancels the current delay. Another one can be started afterwards.</summary>
    public void Dispose()
    {
        _timer?.Dispose();
        _timer = null;
    }
}
