/*
 * Animates the alpha of a set of graphics as one value. FadeIn and FadeOut both go through
 * CrossFadeAlpha, which reads the current alpha, tweens it with SetAlpha and calls OnFaded at the
 * end. The tween carries this component as its id, so a new fade can stop the old one.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Fades graphics in and out together. They take touches, or stop taking them, when a fade is complete.</summary>
public sealed class GraphicFader : Component
{
    internal Graphic[] _targetGraphics = [];
    internal Ease _easeInType = Ease.InQuad;
    internal Ease _easeOutType = Ease.OutQuad;
    internal bool _isVisibleOnCreate = true;
    internal bool _toggleRaycastTarget = true;
    internal float _easeInDuration = 0.25f;
    internal float _easeOutDuration = 0.25f;
    internal float _maxAlpha = 1;
    internal float _minAlpha;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Only the hidden start is applied; otherwise the graphics keep their authored alpha and
        // touch setting.
        if (!_isVisibleOnCreate)
        {
            SetAlpha(_minAlpha);
            OnFaded(isVisible: false);
        }
    }

    public void FadeIn() => CrossFadeAlpha(_maxAlpha, _easeInDuration, _easeInType, () => OnFaded(isVisible: true));

    public void FadeOut() => CrossFadeAlpha(_minAlpha, _easeOutDuration, _easeOutType, () => OnFaded(isVisible: false));

    /// <summary>
    /// Fades from the current alpha to another one. A fade that is still running is stopped without its callback.
    /// </summary>
    public void CrossFadeAlpha(float targetAlpha, float duration, Ease ease, Action? onComplete = null)
    {
        Tweens.Kill(this);
        // Starts at the current alpha but takes the whole duration: turning back at 0.5 towards 1
        // still lasts 0.25 seconds by default.
        var fade = Tweens.Float(GetAlpha(), targetAlpha, duration, SetAlpha, this).SetEase(ease).SetId(this);
        if (onComplete is not null)
        {
            fade.OnComplete(onComplete);
        }
    }

    /// <summary>
    /// The first graphic speaks for all of them, so graphics with other alphas jump to its value
    /// when a fade sets them. An empty list counts as 0.
    /// </summary>
    public float GetAlpha() => _targetGraphics is [var first, ..] ? first.Color.A : 0;

    public void SetAlpha(float alpha)
    {
        foreach (var graphic in _targetGraphics)
        {
            graphic.Color = graphic.Color.WithAlpha(alpha);
        }
    }

    public void SetTargetGraphicRaycastsEnabled(bool isEnabled)
    {
        foreach (var graphic in _targetGraphics)
        {
            graphic.IsRaycastTarget = isEnabled;
        }
    }

    private void OnFaded(bool isVisible)
    {
        if (_toggleRaycastTarget)
        {
            SetTargetGraphicRaycastsEnabled(isVisible);
        }
    }
}
