using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The beam that shoots across the payoff screen behind the card, and throws sparks at both sides.</summary>
public class PayoffLaser : Component
{
    public const float CONTAINER_MOVEMENT_DURATION = 0.5f;

    private const float BeamOverhang = 100;

    internal Transform _particleContainer = null!;
    internal ParticleEmitter _pinkLaserParticle = null!;

    /// <summary>A child of the pink emitter, with which it plays and stops.</summary>
    internal ParticleEmitter _yellowLaserParticle = null!;
    internal ParticleEmitter _leftTopSparks = null!;
    internal ParticleEmitter _leftBottomSparks = null!;
    internal ParticleEmitter _rightTopSparks = null!;
    internal ParticleEmitter _rightBottomSparks = null!;
    internal AudioClip? _laserSFX;

    private readonly List<ParticleEmitter> _sparks = [];
    private Tween? _containerMovementTweener;

    [Stored]
    private float _fittedWidth = SideSparks.AuthoredWidth;

    /// <summary>Refits the beam in every frame, because the window may change its shape.</summary>
    protected override void Update()
    {
        base.Update();
        FitToScreen(_pinkLaserParticle);
        FitToScreen(_yellowLaserParticle);
    }

    /// <summary>Fits the effect to the screen's width, and puts it out of sight on the left.</summary>
    public void Init()
    {
        _containerMovementTweener?.Kill();
        _particleContainer.LocalPosition = _particleContainer.LocalPosition with { X = -ScreenUtility.ScreenWidth };
        FitToScreen(_pinkLaserParticle);
        FitToScreen(_yellowLaserParticle);
        _sparks.Clear();
        _sparks.AddRange(_leftTopSparks, _leftBottomSparks, _rightTopSparks, _rightBottomSparks);
        _sparks.FitToScreen(ref _fittedWidth);
    }

    public void StartLaser(float delay)
    {
        AudioManager.Instance.PlaySFX(_laserSFX);
        _pinkLaserParticle.Play();
        _containerMovementTweener = _particleContainer
            .MoveLocalXTo(0, CONTAINER_MOVEMENT_DURATION)
            .SetEase(Ease.InExpo)
            .SetDelay(delay)
            .OnStart(() => Play(_leftTopSparks, _leftBottomSparks))
            .OnComplete(() => Play(_rightTopSparks, _rightBottomSparks));

        static void Play(ParticleEmitter top, ParticleEmitter bottom)
        {
            top.Play();
            bottom.Play();
        }
    }

    public void StopLaser()
    {
        _pinkLaserParticle.StopEmitting();
        _sparks.ForEach(static sparks => sparks.StopEmitting());
    }

    public void CleanUp()
    {
        _containerMovementTweener?.Kill();
        _pinkLaserParticle.OrNull()?.Clear();
        _sparks.ForEach(static sparks => sparks.OrNull()?.Clear());
        _sparks.Clear();
    }

    private static void FitToScreen(ParticleEmitter beam)
    {
        var width = ScreenUtility.ScreenWidth + BeamOverhang;
        beam.MinSize = beam.MinSize with { X = width };
        beam.MaxSize = beam.MaxSize with { X = width };
    }
}
