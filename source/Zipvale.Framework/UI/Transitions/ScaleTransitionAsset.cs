using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Scales its subject to a size.</summary>
public class ScaleTransitionAsset : TransitionAsset
{
    internal Ease _easeType = Tween.DefaultEase;
    internal Vector3 _target = Vector3.One;

    protected override Tween? Animate() =>
        Subject is Transform subject && subject != null ? subject.ScaleTo(_target, Duration).SetEase(_easeType) : null;
}
