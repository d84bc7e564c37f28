using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Moves its subject to a position, or by an offset.</summary>
public class MoveTransitionAsset : TransitionAsset
{
    internal Ease _easeType = Tween.DefaultEase;

    /// <summary>Whether the target is an offset from the subject's position at the start.</summary>
    internal bool _isRelative;

    internal Vector3 _target;

    protected override Tween Animate()
    {
        var subject = Subject as Transform;
        var initialPosition = PositionOf(subject);
        var targetPosition = _isRelative ? initialPosition + _target : _target;
        return new ValueTween<float, FloatMath>(
            subject,
            static () => 0,
            ratio => Place(subject, Vector3.Lerp(initialPosition, targetPosition, Math.Clamp(ratio, 0, 1))),
            1,
            Duration
        ).SetEase(_easeType);
    }

    private static Vector3 PositionOf(Transform? subject) =>
        subject == null ? default
        : subject is RectTransform rect ? rect.AnchoredPosition3D
        : subject.LocalPosition;

    private static void Place(Transform? subject, Vector3 position)
    {
        if (subject is RectTransform rect)
        {
            rect.AnchoredPosition3D = position;
        }
        else if (subject != null)
        {
            subject.LocalPosition = position;
        }
    }
}
