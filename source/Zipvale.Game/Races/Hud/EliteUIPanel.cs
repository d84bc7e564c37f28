/*
 * Moves a transform between its shown position and an offset from it, and keeps a status that
 * other code can ask for. Show and Hide both end in Slide, which drops a request that the panel
 * already fulfils, switches the buttons below it and starts the tween. Arrive then settles the
 * status and calls OnCompleteCallback. OnCreate must come first, as it records the shown position.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Slides a part of the screen in and out. What is hidden cannot be pressed.</summary>
public class EliteUIPanel : Component
{
    public enum ePanelStatus
    {
        /// <summary>
        /// The state before OnCreate. Slide lets any request through in it, so the first Hide takes
        /// effect although nothing was shown.
        /// </summary>
        NONE = 0,
        SHOWN = 1,
        SHOWING = 2,
        HIDDEN = 3,
        HIDING = 4,
    }

    /// <summary>From the place where it is shown.</summary>
    internal Vector3 _hiddenPositionDiff;
    internal AudioClip? _soundOfShowing;
    internal AudioClip? _soundOfHiding;
    internal float _animationDuration = 0.3f;

    private Vector3 _shownPosition;
    private Tween? _tweener;

    /// <summary>Told at the end of a movement that was asked to tell: whether it is hidden now, and the panel.</summary>
    public Action<bool, EliteUIPanel>? OnCompleteCallback { get; set; }

    public ePanelStatus PanelStatus { get; private set; }

    public bool IsShownOrShowing => PanelStatus is ePanelStatus.SHOWN or ePanelStatus.SHOWING;

    public void Show(bool playSFX, bool triggerCallback) => Show(_animationDuration, playSFX, triggerCallback);

    public void Show(float duration, bool playSFX, bool triggerCallback) =>
        Slide(isHidden: false, duration, playSFX ? _soundOfShowing : null, triggerCallback);

    public void Hide(bool playSFX, bool triggerCallback) => Hide(_animationDuration, playSFX, triggerCallback);

    public void Hide(float duration, bool playSFX, bool triggerCallback) =>
        Slide(isHidden: true, duration, playSFX ? _soundOfHiding : null, triggerCallback);

    protected override void OnCreate()
    {
        // Read before Hide moves the panel; the other order would record the hidden place as the
        // shown one.
        _shownPosition = Transform.LocalPosition;
        Hide(0, playSFX: false, triggerCallback: false);
    }

    private void Slide(bool isHidden, float duration, AudioClip? sound, bool triggerCallback)
    {
        // Show is ignored by a panel that is shown or on its way there, and Hide likewise; neither
        // sound nor callback follows. The opposite request passes even halfway through a movement.
        if (isHidden != IsShownOrShowing && PanelStatus != ePanelStatus.NONE)
        {
            return;
        }

        _tweener?.Kill();
        _tweener = null;
        PanelStatus = isHidden ? ePanelStatus.HIDING : ePanelStatus.SHOWING;
        // Buttons go dead when hiding begins and work again when showing begins, not on arrival.
        SetButtonsEnabled(!isHidden);
        AudioManager.Instance.PlaySFX(sound);
        var target = isHidden ? _shownPosition + _hiddenPositionDiff : _shownPosition;
        // Without a duration the panel jumps, and the callback runs before Slide returns.
        if (duration <= 0)
        {
            Transform.LocalPosition = target;
            Arrive(isHidden, triggerCallback);
            return;
        }

        _tweener = Transform
            .MoveLocalTo(target, duration)
            .SetEase(isHidden ? Ease.InQuad : Ease.OutBack)
            .OnComplete(() => Arrive(isHidden, triggerCallback));
    }

    private void Arrive(bool isHidden, bool triggerCallback)
    {
        PanelStatus = isHidden ? ePanelStatus.HIDDEN : ePanelStatus.SHOWN;
        if (triggerCallback)
        {
            OnCompleteCallback?.Invoke(isHidden, this);
        }
    }

    private void SetButtonsEnabled(bool isEnabled)
    {
        foreach (var button in SceneObject.GetComponentsInChildren<HudButton>(includeInactive: true))
        {
            button.IsEnabled = isEnabled;
        }
    }
}
