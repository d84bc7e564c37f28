using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Scales its subject up and back repeatedly.</summary>
public class PulseTransitionAsset : TransitionAsset
{
    internal Ease _easeType = Ease.Linear;
    internal Vector3 _target = Vector3.One;

    /// <summary>Number of pulses; -1 repeats forever.</summary>
    internal int _pulseCount = 1;

    /// <summary>Seconds between two pulses.</summary>
    internal float _pulseInterval;

    private Vector3 _initialScale;

    public override void CompleteTransition()
    {
        if (_pulseCount < 0 && IsRunning)
        {
            End();
            Finish();
        }
        else
        {
            base.CompleteTransition();
        }
    }

    /// <summary>Stops the pulses. If they are running and are limited in number, they count as completed.</summary>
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
