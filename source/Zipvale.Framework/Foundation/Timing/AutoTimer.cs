using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A countdown that steps itself at the start of each frame, from its creation until it is disposed.</summary>
public sealed class AutoTimer : BaseTimer
{
    public AutoTimer(float startTime, bool useUnscaledTime = false)
        : base(startTime, useUnscaledTime) => TimingFrameLoop.Updated += UpdateTime;

    /// <summary>
    /// Whether time without the window's focus does not count. The first frame after an absence lasts as long as that,
    /// so the step is limited too.
    /// </summary>
    public bool IgnoresAbsence { get; init; }

    protected override void UpdateTime()
    {
        if (!IgnoresAbsence)
        {
            base.UpdateTime();
        }
        else if (Application.HasFocus)
        {
            UpdateTime(MathF.Min(DeltaTime, Time.LongestStep));
        }
    }

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        TimingFrameLoop.Updated -= UpdateTime;
    }
}
