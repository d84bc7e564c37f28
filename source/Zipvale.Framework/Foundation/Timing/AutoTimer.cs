namespace Zipvale.Framework;

/// <summary>A countdown that steps itself at the start of each frame, from its creation until it is disposed.</summary>
public sealed class AutoTimer : BaseTimer
{
    public AutoTimer(float startTime, bool useUnscaledTime = false)
        : base(startTime, useUnscaledTime) => TimingFrameLoop.Updated += UpdateTime;

    /// <summary>The longest step in seconds. A longer frame advances the timer only by this much.</summary>
    public float LongestStep { get; init; } = float.PositiveInfinity;

    protected override void UpdateTime() => UpdateTime(MathF.Min(DeltaTime, LongestStep));

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        TimingFrameLoop.Updated -= UpdateTime;
    }
}
