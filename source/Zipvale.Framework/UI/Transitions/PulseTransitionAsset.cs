using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Scales its subject up and back repeatedly.</summary>
public class PulseTransitionAsset : TransitionAsset
{
    internal Ease _easeType = Ease.Linear;
    internal Vector3 _target = Vector3.One;

    /// <summary>-1 = without end.</summary>
    internal int _pulseCount = 1;

    /// <summary>Seconds between two pulses.</summary>
    internal float _pulseInterval;

    private Vector3 _initialScale;

    /// <summary>A pulse with an end counts as completed, too. One that does not run changes nothing.</summary>
    public override void StopTransition()
    {
        if (_pulseCount > 0 && IsRunning)
        {
            CompleteTransition();
        }

        base.StopTransition();
    }

    protected override Tween? Animate()
    {
        if (Subject is not Transform subject || subject == null)
        {
            return null;
        }

        _initialScale = subject.LocalScale;
        return new Sequence(subject)
            .Append(subject.ScaleTo(_target, Duration))
            .Append(subject.ScaleTo(_initialScale, Duration))
            .AppendInterval(_pulseInterval)
            .SetLoops(_pulseCount)
            .SetEase(_easeType);
    }

    protected override void Finish()
    {
        Restore();
        base.Finish();
    }

    protected override void End()
    {
        if (IsRunning)
        {
            Restore();
        }

        base.End();
    }

    private void Restore()
    {
        if (Subject is Transform subject && subject != null)
        {
            subject.LocalScale = _initialScale;
        }
    }
}
