namespace Zipvale.Framework;

/// <summary>A countdown that raises events, and that its owner steps once a frame.</summary>
public sealed class TimingTimer(float startTime, bool useUnscaledTime = false) : BaseTimer(startTime, useUnscaledTime)
{
    public void ManagedUpdate() => UpdateTime();
}
