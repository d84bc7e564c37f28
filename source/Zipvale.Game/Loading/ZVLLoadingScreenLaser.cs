using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The beam that shoots across the versus screen from the left.</summary>
public class ZVLLoadingScreenLaser : Component
{
    private const float CONTAINER_MOVEMENT_DURATION = 0.5f;

    internal Transform _particleContainer = null!;
    internal ParticleEmitter _whiteLaserParticle = null!;

    /// <summary>A child of the white emitter, with which it plays and stops.</summary>
    internal ParticleEmitter _yellowLaserParticle = null!;

    private Tween? _containerMovementTweener;

    /// <summary>Fits the beam to the screen's width, and puts it out of sight on the left.</summary>
    public void Init()
    {
        var width = ScreenUtility.ScreenWidth;
        _containerMovementTweener?.Kill();
        _particleContainer.LocalPosition = _particleContainer.LocalPosition with { X = -width };
        foreach (var beam in (ReadOnlySpan<ParticleEmitter>)[_whiteLaserParticle, _yellowLaserParticle])
        {
            (beam.MinSize, beam.MaxSize) = (
                beam.MinSize with
                {
                    X = width + 100,
                },
                beam.MaxSize with
                {
                    X = width + 100,
                }
            );
        }
    }

    public void StartLaser()
    {
        _whiteLaserParticle.Play();
        _containerMovementTweener = _particleContainer
            .MoveLocalXTo(0, CONTAINER_MOVEMENT_DURATION)
            .SetEase(Ease.InExpo);
    }

    public void StopLaser() => _whiteLaserParticle.StopEmitting();

    public void CleanUp()
    {
        _containerMovementTweener?.Kill();
        _whiteLaserParticle.Clear();
    }
}
