using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>One ring of a hint: it grows, and fades on the second part of its way.</summary>
public class PulseHintCircle : Component
{
    internal TavroSprite _pulseSprite = null!;
    internal Transform _pulseAnimationAnchor = null!;

    private Tween? _tweener;
    private float _lifeTime = 1;
    private float _halfLife = 0.5f;

    /// <summary>From nothing to its full size.</summary>
    public float Ratio
    {
        get;
        set
        {
            field = value;
            _pulseSprite.Alpha = value < _halfLife ? 1 : 1 - (value - _halfLife) / (1 - _halfLife);
            _pulseAnimationAnchor.LocalScale = new Vector3(value, value, 1);
        }
    }

    /// <param name="halfLife">The part of its life, below 1, in which it is opaque.</param>
    public void Init(float lifeTime, float halfLife)
    {
        _tweener?.Kill();
        (_lifeTime, _halfLife, _tweener) = (lifeTime, halfLife, null);
        _pulseAnimationAnchor.SceneObject.SetActive(false);
    }

    public void Pulse()
    {
        _pulseAnimationAnchor.SceneObject.SetActive(true);
        Ratio = 0;
        if (_tweener is { IsAlive: true })
        {
            _tweener.Restart();
            return;
        }

        // Kept, so that a hint that loops allocates nothing.
        _tweener = Tweens
            .Float(0, 1, _lifeTime, ratio => Ratio = ratio, this)
            .SetEase(Ease.OutQuint)
            .KeepAlive()
            .OnComplete(() => _pulseAnimationAnchor.SceneObject.SetActive(false));
    }

    public void Reset()
    {
        _tweener?.Rewind();
        Ratio = 0;
        _pulseAnimationAnchor.SceneObject.SetActive(false);
    }
}
