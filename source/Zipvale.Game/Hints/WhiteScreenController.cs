/*
 * Fades the colour of a material and switches its renderer's object on and off. Init must come
 * first, because it obtains the material that the fades read and write, and it leaves the overlay
 * hidden. Show and Hide then mark the direction in CurrentStatus and pass the target to FadeTo,
 * which reaches OnAnimationComplete at once or through a tween.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// A colour over the whole screen that fades in and out. A second fade in the same direction is ignored unless it is
/// instant; an interrupted fade never calls back.
/// </summary>
public class WhiteScreenController : Component
{
    public enum eWhiteScreenStatus
    {
        NONE = 0,
        SHOWN = 1,
        SHOWING = 2,
        HIDDEN = 3,
        HIDING = 4,
    }

    public const float DEFAULT_EASE_DURATION = 1;
    public const Ease DEFAULT_SHOW_EASE = Ease.Linear;
    public const Ease DEFAULT_HIDE_EASE = Ease.Linear;

    internal Renderer _renderer = null!;

    private Tween? _tweener;
    private Material _material = null!;

    /// <summary>Called after a fade with triggerCallback set; true when the overlay is now hidden.</summary>
    public Action<bool, WhiteScreenController>? OnCompleteCallback { get; set; }

    public eWhiteScreenStatus CurrentStatus { get; private set; }

    public void Init()
    {
        // Init may run again: the material is kept and only the hiding is repeated.
        if (_material == null)
        {
            _renderer.OwnMaterial(ref _material);
        }

        // The zero duration gets past the guard in Hide, so this also cuts short a fade that is
        // still running.
        Hide(0, Ease.Linear, triggerCallback: false);
    }

    public void Show(Color color, float easeDuration, Ease ease, bool triggerCallback)
    {
        // While SHOWING, a duration of 1 returns here, but 0 goes on and applies its colour at
        // once. A skipped call loses its colour and its request for a callback.
        if (easeDuration != 0 && CurrentStatus is eWhiteScreenStatus.SHOWN or eWhiteScreenStatus.SHOWING)
        {
            return;
        }

        _renderer.SceneObject.SetActive(true);
        CurrentStatus = eWhiteScreenStatus.SHOWING;
        FadeTo(color, easeDuration, ease, isHidden: false, triggerCallback);
    }

    public void Hide(float easeDuration, Ease ease, bool triggerCallback)
    {
        if (easeDuration != 0 && CurrentStatus is eWhiteScreenStatus.HIDDEN or eWhiteScreenStatus.HIDING)
        {
            return;
        }

        CurrentStatus = eWhiteScreenStatus.HIDING;
        // Only the alpha moves, so the overlay keeps its hue. A fade-in interrupted at alpha 0.4
        // goes from 0.4 to 0 without a jump.
        FadeTo(_material.Color.WithAlpha(0), easeDuration, ease, isHidden: true, triggerCallback);
    }

    protected virtual void OnAnimationComplete(bool isHidden, bool triggerCallback)
    {
        CurrentStatus = isHidden ? eWhiteScreenStatus.HIDDEN : eWhiteScreenStatus.SHOWN;
        _renderer.SceneObject.SetActive(!isHidden);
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
        // The tween writes to this material, so it is killed before the material is destroyed.
        Destroy(_material);
    }

    private void FadeTo(Color color, float duration, Ease ease, bool isHidden, bool triggerCallback)
    {
        _tweener?.Kill();
        if (duration == 0)
        {
            _material.Color = color;
            // No tween is made here, so the callback runs before Show or Hide returns.
            OnAnimationComplete(isHidden, triggerCallback);
            return;
        }

        _tweener = Tweens
            .Color(() => _material.Color, value => _material.Color = value, color, duration, this)
            .SetEase(ease)
            .OnComplete(() => OnAnimationComplete(isHidden, triggerCallback));
    }
}
