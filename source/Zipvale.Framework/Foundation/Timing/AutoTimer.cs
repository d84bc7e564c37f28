namespace Zipvale.Framework;

/// <summary>A countdown that steps itself at the start of each frame, from its creation until it is disposed.</summary>
public sealed class AutoTimer : BaseTimer
{
    public AutoTimer(float startTime, bool useUnscaledTime = false)
        : base(startTime, useUnscaledTime) => TimingFrameLoop.Updated += UpdateTime;

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        TimingFrameLoop.Updated -= UpdateTime;
    }
}
