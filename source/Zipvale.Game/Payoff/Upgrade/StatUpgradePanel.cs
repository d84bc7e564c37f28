using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A copy of the race control that a stat improves, shown when that stat has been upgraded. It shows one upgrade; the
/// next one needs a new panel.
/// </summary>
public abstract class StatUpgradePanel : Component
{
    internal List<TavroSprite> _fadeSprites = [];

    /// <summary>Holds the sprites; switched off while they are transparent, so that they cost nothing.</summary>
    internal SceneObject _visual = null!;

    private Tween? _fadeTween;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        KillFade();
    }

    public virtual void FadeBoostIn(float duration) => FadeTo(1, duration);

    public virtual void SetPanelAlpha(float alpha)
    {
        var color = _fadeSprites[0].Color.WithAlpha(alpha);
        foreach (var sprite in _fadeSprites)
        {
            sprite.Color = color;
        }

        _visual.SetActive(alpha > 0);
    }

    protected void FadeTo(float alpha, float duration)
    {
        KillFade();
        _fadeTween = Tweens.Float(() => _fadeSprites[0].Alpha, SetPanelAlpha, alpha, duration, this);
    }

    protected void KillFade(bool complete = false) => _fadeTween?.Kill(complete);

    protected static void PlaySound(string name, float delay = 0) => AudioManager.Instance.PlaySFX(name, delay: delay);
}
