using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A control with a needle. Lightning shakes it until a new zone opens, into which the needle revs.</summary>
public abstract class DialUpgradePanel : StatUpgradePanel
{
    public const float START_RATIO_ROTATION = 0;
    public const float PANEL_SHAKE_DURATION = 1.5f;
    public const int PANEL_SHAKE_VIBRATION = 20;
    public const float REV_UP_DURATION = 1;
    public const float REV_DOWN_DURATION = 2;
    public const float SPARKS_DURATION = 0.5f;
    public const float LIGHTNING_BOLT_INSERT_TIME = 0;
    public const float LIGHTNING_WAVE_INSERT_TIME = 0.2f;

    internal ParticleEmitter _lightningBoltParticleSystem = null!;
    internal ParticleEmitter _lightningWaveParticleSystem = null!;
    internal ParticleEmitter _lightningNovaParticleSystem = null!;
    internal ParticleEmitter _sparksParticleSystem = null!;
    internal Transform _lightningWaveEndPosition = null!;

    private Sequence? _sequence;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _sequence?.Kill();
    }

    /// <summary>
    /// Returns the zone below the next one to open. If all zones are open, the last one opens again; below a dial's only
    /// zone there is none, so this returns -1.
    /// </summary>
    protected static int HighestOpenZone(int stat, int zoneCount) => Math.Min(Math.Max(stat, 0), zoneCount - 2);

    /// <summary>Stops the running animation, and returns a sequence for the next one.</summary>
    protected Sequence NewSequence()
    {
        _sequence?.Kill();
        return _sequence = new Sequence(this);
    }

    protected Tween Shake() =>
        Transform
            .ShakePosition(PANEL_SHAKE_DURATION, Vector3.One, PANEL_SHAKE_VIBRATION, isFading: false)
            .SetEase(Ease.Linear);

    protected void InsertLightning(Sequence sequence, string sound, float waveDuration, float novaTime) =>
        sequence
            .InsertCallback(
                LIGHTNING_BOLT_INSERT_TIME,
                () =>
                {
                    _lightningBoltParticleSystem.Play();
                    PlaySound(sound);
                }
            )
            .InsertCallback(LIGHTNING_WAVE_INSERT_TIME, () => _lightningWaveParticleSystem.Play())
            .Join(_lightningWaveParticleSystem.Transform.MoveTo(_lightningWaveEndPosition.Position, waveDuration))
            .InsertCallback(novaTime, () => _lightningNovaParticleSystem.Play());

    /// <summary>Revs from 0 up to `top`, throws sparks, and falls from 1 back to 0.</summary>
    protected Sequence AppendRev(Sequence sequence, float top, Action<float> rev) =>
        sequence
            .Append(Tweens.Float(0, top, REV_UP_DURATION, rev).SetEase(Ease.InQuad))
            .AppendCallback(() =>
            {
                _sparksParticleSystem.Play();
                PlaySound("ZVL2_Accel_Upgrade_Sparks_Update");
            })
            .AppendInterval(SPARKS_DURATION)
            .AppendCallback(() => _sparksParticleSystem.StopEmitting())
            .Append(Tweens.Float(1, 0, REV_DOWN_DURATION, rev).SetEase(Ease.Linear));
}
