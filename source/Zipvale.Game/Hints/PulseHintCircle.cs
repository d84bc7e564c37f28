using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>One ring of a hint: it grows, and fades out in the second part of its life.</summary>
public class PulseHintCircle : Component
{
    internal TavroSprite _pulseSprite = null!;
    internal Transform _pulseAnimationAnchor = null!;

    private Tween? _tweener;
    private float _lifeTime = 1;
    private float _halfLife = 0.5f;

    /// <summary>The ring's size, from 0 to 1. Also sets how opaque it is.</summary>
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

    /// <param name="halfLife">The size, below 1, up to which the ring is opaque.</param>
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

        // The tween is reused, so that a looping hint allocates nothing.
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
