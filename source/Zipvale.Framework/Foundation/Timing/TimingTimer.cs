namespace Zipvale.Framework;

/// <summary>A countdown with events that its owner steps once a frame.</summary>
public sealed class TimingTimer(float startTime, bool useUnscaledTime = false) : BaseTimer(startTime, useUnscaledTime)
{
    public void ManagedUpdate() => UpdateTime();
}
