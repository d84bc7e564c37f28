namespace Zipvale.Framework;

/// <summary>
/// A stopwatch on the device's clock, in whole seconds or whole milliseconds: end it in the unit it began in.
/// </summary>
public sealed class DurationTracker
{
    private double _startTime;

    /// <summary>Seconds since <see cref="Begin"/>; the stopwatch runs on.</summary>
    public double CurrentTimeElapsed() => Timestamp.GetUnixTimestamp() - _startTime;

    public void Begin() => _startTime = Timestamp.GetUnixTimestamp();

    public void BeginInMilliseconds() => _startTime = Timestamp.GetUnixTimestampMilliseconds();

    public double End() => EndAt(Timestamp.GetUnixTimestamp());

    public double EndInMilliseconds() => EndAt(Timestamp.GetUnixTimestampMilliseconds());

    private double EndAt(double now)
    {
        var elapsed = now - _startTime;
        _startTime = 0;
        return elapsed;
    }
}
