using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A panel that turns out of sight; its hidden offset is in degrees. Its buttons are enabled or disabled only when a
/// motion has ended. It must not be shown or hidden before its first update, which stores its resting angles.
/// </summary>
public class RotatingUIPanel : EliteUIPanel
{
    /// <summary>Degrees from the shown pose.</summary>
    [Stored]
    private Vector3 _turn;

    /// <summary>The local angles at which it is shown.</summary>
    public Vector3 DefaultRotation { get; set; }

    public override void Initialize()
    {
        DefaultRotation = Transform.LocalEulerAngles - _turn;
        base.Initialize();
    }

    public override void Show(float duration, bool playSFX, bool triggerCallback)
    {
        if (duration == 0 || !IsShownOrShowing)
        {
            Move(isHidden: false, duration, triggerCallback);
            AudioManager.Instance.PlaySFX(playSFX ? _sfxShow : null);
        }
    }

    public override void Hide(float duration, bool playSFX, bool triggerCallback)
    {
        if (duration == 0 || !IsHiddenOrHiding)
        {
            Move(isHidden: true, duration, triggerCallback);
            AudioManager.Instance.PlaySFX(playSFX ? _sfxHide : null);
        }
    }

    protected override Tween? StartMotion(bool isHidden, float duration)
    {
        var target = isHidden ? DefaultRotation + _hiddenPositionDiff : DefaultRotation;
        if (duration != 0)
        {
            return Tweens.Vector(() => DefaultRotation + _turn, TurnTo, target, duration, this);
        }

        TurnTo(target);
        return null;
    }

    /// <summary>Angles read back from a transform lose whole turns and their sign, so the panel keeps its own.</summary>
    private void TurnTo(Vector3 angles)
    {
        _turn = angles - DefaultRotation;
        Transform.LocalEulerAngles = angles;
    }
}
