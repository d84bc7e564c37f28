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

    public void Init()
    {
        var width = ScreenUtility.ScreenWidth;
        _particleContainer.LocalPosition -= Vector3.UnitX * width;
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
