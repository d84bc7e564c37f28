/*
 * Scales a text container between zero and full size and tracks the progress in a status. Show and
 * Hide check that status, mark the new animation as running and hand over to Scale, which replaces
 * the previous tween. On completion, OnAnimationComplete stores the final status, switches off a
 * hidden container and calls back if asked.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A text that pops up and shrinks away. The rules for repeated and interrupted animations are those of
/// <see cref="WhiteScreenController"/>.
/// </summary>
public class UITextController : Component
{
    public enum eTextScaleStatus
    {
        NONE = 0,
        SHOWN = 1,
        SHOWING = 2,
        HIDDEN = 3,
        HIDING = 4,
    }

    public const float DEFAULT_EASE_DURATION = 0.5f;
    public const Ease DEFAULT_SHOW_EASE = Ease.OutBack;
    public const Ease DEFAULT_HIDE_EASE = Ease.Linear;

    internal Transform _textContainer = null!;
    internal BoundedText _boundedText = null!;

    /// <summary>
    /// Starts as NONE, which neither guard matches, so the first Show or Hide runs whatever its
    /// duration.
    /// </summary>
    private eTextScaleStatus _textScaleStatus;
    private Tween? _tweener;

    /// <summary>Called after an animation with triggerCallback set; true when the text is now hidden.</summary>
    public Action<bool, UITextController>? OnCompleteCallback { get; set; }

    public void Show(string text, Color color, float easeDuration, Ease ease, bool triggerCallback)
    {
        // The duration test covers both states. A skipped call also drops its text and colour:
        // with "A" shown, Show("B") over 0.5 seconds leaves "A", while a duration of 0 replaces
        // it.
        if (easeDuration != 0 && _textScaleStatus is eTextScaleStatus.SHOWN or eTextScaleStatus.SHOWING)
        {
            return;
        }

        _textScaleStatus = eTextScaleStatus.SHOWING;
        _textContainer.SceneObject.SetActive(true);
        _boundedText.UpdateText(text);
        _boundedText.SetTextColor(color, useMaterialColor: true);
        Scale(Vector3.One, easeDuration, ease, OnScalingUp, () => OnAnimationComplete(false, triggerCallback));
    }

    public void Hide(float easeDuration, Ease ease, bool triggerCallback)
    {
        if (easeDuration != 0 && _textScaleStatus is eTextScaleStatus.HIDDEN or eTextScaleStatus.HIDING)
        {
            return;
        }

        _textScaleStatus = eTextScaleStatus.HIDING;
        Scale(Vector3.Zero, easeDuration, ease, static () => { }, () => OnAnimationComplete(true, triggerCallback));
    }

    protected virtual void OnScalingUp() => _boundedText.ForceRefresh();

    protected virtual void OnAnimationComplete(bool isHidden, bool triggerCallback)
    {
        // Status and visibility are settled before the callback, because a handler may call Show
        // or Hide, and its new state would otherwise be overwritten.
        _textScaleStatus = isHidden ? eTextScaleStatus.HIDDEN : eTextScaleStatus.SHOWN;
        if (isHidden)
        {
            _textContainer.SceneObject.SetActive(false);
        }

        if (triggerCallback)
        {
            OnCompleteCallback?.Invoke(isHidden, this);
        }
    }

    protected override void OnDestroyed()
    {
        OnCompleteCallback = null;
        _tweener?.Kill();
        _tweener = null;
    }

    private void Scale(Vector3 scale, float duration, Ease ease, Action updated, Action completed)
    {
        // Left alive, the old tween would compete for the same scale and later store the status of
        // an animation that was replaced.
        _tweener?.Kill();
        _tweener = _textContainer.ScaleTo(scale, duration).SetEase(ease).OnUpdate(updated).OnComplete(completed);
        if (duration == 0)
        {
            // Ends the tween here instead of leaving it to a later frame.
            _tweener.Complete();
        }
    }
}
