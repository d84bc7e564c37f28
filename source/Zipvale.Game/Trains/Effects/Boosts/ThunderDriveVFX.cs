/*
 * Plays storm particles on the engine and the wagons, shakes the scale of the cars and makes the
 * train's material blink. Init collects the engine's emitters. InitPosition places them, renews
 * the shakes and, if they do not exist yet, makes the wagons' sparks and the blinking material.
 * StartVFX clears what is left of the last boost and plays everything; StopVFX lets the particles
 * run out and Reset removes them, while both end the shaking and blinking through CalmDown.
 */
using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Game.TrainVisual;

namespace Zipvale.Game;

/// <summary>Lightning strikes the train from a storm cloud: every car shakes, blinks and crackles.</summary>
public class ThunderDriveVFX : TrainBoostVFX
{
    /// <summary>Height above the rails of the sparks that stay behind.</summary>
    private const float HORIZONTAL_LINGERING_HEIGHT = 1;
    private const float FALLBACK_BOOST_DURATION = 4;
    private const float SHAKE_STRENGTH = 0.25f;
    private const int SHAKE_VIBRATION = 5;
    private const float SHAKE_RANDOM = 90;
    /// <summary>
    /// Time for one direction: on and off again takes 0.25 seconds, which makes four blinks a
    /// second.
    /// </summary>
    private const float COLOR_BLINK_DURATION = 0.125f;

    private static readonly int s_blinkAlpha = Shader.PropertyId("_ColorOverrideAlpha");

    internal ParticleEmitter _lingeringParticleSystemHorizontal = null!;
    internal ParticleEmitter _lingeringParticleSystemVertical = null!;
    internal ParticleEmitter _boltParticleSystem = null!;
    internal ParticleEmitter _loopingParticleSystem = null!;
    internal ParticleEmitter _lightningTrailParticleSystem = null!;
    internal ParticleEmitter _thunderStormCloudParticleSystem = null!;
    internal Color _blinkColor;

    private readonly List<Tween> _scaleTweeners = [];
    /// <summary>
    /// The wagons' copies alone. While it is empty, InitPosition takes them as not yet made.
    /// </summary>
    private readonly List<ParticleEmitter> _instantiatedWagonParticleSystems = [];

    /// <summary>The engine's emitters, and their copies on the wagons.</summary>
    private readonly List<ParticleEmitter> _emitters = [];
    private Material? _trainMaterialCopy;
    private Tween? _blinkingTweener;

    public override GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.THUNDER_DRIVE;

    public override void Init(TrainVisual trainVisual, TrainController? trainController)
    {
        base.Init(trainVisual, trainController);
        _emitters.AddRange([
            _lingeringParticleSystemHorizontal,
            _lingeringParticleSystemVertical,
            _boltParticleSystem,
            _loopingParticleSystem,
            _lightningTrailParticleSystem,
            _thunderStormCloudParticleSystem,
        ]);
    }

    public override void InitPosition()
    {
        // A train that is not driven gets no shakes, wagon sparks or blinking material, and the
        // other methods cope with their absence.
        if (_trainController == null || _trainVisual == null)
        {
            return;
        }

        // The bolt and the cloud start one bolt height above the roof: with the roof at 3 and a
        // bolt of 10, they are placed at 13.
        var sky =
            AnchorOf(_trainVisual, eTrainVisualAnchors.TOP).Position + Vector3.UnitY * _boltParticleSystem.MaxSize.Y;
        _boltParticleSystem.Transform.Position = _thunderStormCloudParticleSystem.Transform.Position = sky;
        _lingeringParticleSystemVertical.Transform.Position = _loopingParticleSystem.Transform.Position = AnchorOf(
            _trainVisual,
            eTrainVisualAnchors.CENTER
        ).Position;
        _lingeringParticleSystemHorizontal.Transform.Position = _lightningTrailParticleSystem.Transform.Position =
            AboveRails(_trainVisual);

        // The old shakes go first, or each restart would add one more to every car. A shake's
        // length is fixed when it is made, so new ones are needed for the current duration.
        KillShakes();
        var duration = BoostDurationOr(FALLBACK_BOOST_DURATION);
        AddShake(BodyOf(_trainVisual), duration);
        foreach (var wagon in _trainController.Wagons)
        {
            AddShake(wagon.TrainVisualAnchor, duration);
        }

        // A train is placed again at every restart; it keeps the sparks and the material that it has.
        if (_instantiatedWagonParticleSystems.Count == 0)
        {
            _trainController.Wagons.ForEach(wagon => AddSparks(wagon.TrainVisual));
            // Added to the common list as well, so that starting, stopping and pausing reach the
            // wagons too.
            _emitters.AddRange(_instantiatedWagonParticleSystems);
        }

        // If the train yields no material, the field stays null, the boost runs without blinking,
        // and the next placement tries again.
        if (_trainMaterialCopy == null && _trainVisual.DuplicateTrainMaterial().OrNull() is { } blinking)
        {
            _trainMaterialCopy = blinking;
            blinking.SetColor("_ColorOverride", _blinkColor);
            // Swings between 0 and the colour's own alpha without end; CalmDown has to rewind it.
            _blinkingTweener = Tweens
                .Float(
                    0,
                    _blinkColor.A,
                    COLOR_BLINK_DURATION,
                    alpha => blinking.SetFloat(s_blinkAlpha, alpha),
                    blinking
                )
                .SetLoops(-1, LoopKind.BackAndForth)
                .Reusable();
        }
    }

    public override void StartVFX(float duration)
    {
        // Must come before the base call: Reset clears _isActive, and PauseVFX and ResumeVFX would
        // then ignore the running boost.
        Reset();
        base.StartVFX(duration);
        _emitters.Play();
        _scaleTweeners.ForEach(static shake => shake.Play());
        if (_trainMaterialCopy != null)
        {
            // The train wears the blinking copy during the boost, until CalmDown gives it its own
            // material back.
            _trainVisual.OrNull()?.SetTrainMaterial(_trainMaterialCopy);
            _blinkingTweener?.Play();
        }
    }

    public override void StopVFX()
    {
        base.StopVFX();
        _emitters.StopEmitting();
        CalmDown();
    }

    public override void Reset()
    {
        base.Reset();
        _emitters.StopAndClear();
        CalmDown();
    }

    public override void PauseVFX()
    {
        base.PauseVFX();
        if (_isActive)
        {
            _emitters.Pause();
        }
    }

    public override void ResumeVFX()
    {
        base.ResumeVFX();
        // An idle effect must not begin to crackle because the game resumes.
        if (_isActive)
        {
            _emitters.Play();
        }
    }

    public override void CleanUp()
    {
        base.CleanUp();
        Destroy(_trainMaterialCopy);
        _instantiatedWagonParticleSystems.StopAndClear();
        // Emptied so that the next InitPosition makes sparks for the wagons of its own train.
        _instantiatedWagonParticleSystems.Clear();
        _emitters.Clear();
        _blinkingTweener?.Kill();
        _scaleTweeners.ForEach(static shake => shake.Kill());
        _scaleTweeners.Clear();
    }

    /// <summary>
    /// Takes the place along the track from the car's centre but the height from the ground: a
    /// centre of (4, 2.5, 7) over ground at 0.5 gives (4, 1.5, 7).
    /// </summary>
    private static Vector3 AboveRails(TrainVisual car) =>
        AnchorOf(car, eTrainVisualAnchors.CENTER).Position with
        {
            Y = AnchorOf(car, eTrainVisualAnchors.FRONT_GROUND_ANCHOR).Position.Y + HORIZONTAL_LINGERING_HEIGHT,
        };

    private void AddShake(Transform? car, float duration)
    {
        if (car != null)
        {
            // Without fading, the shake keeps its strength to the end. It is reusable because
            // StartVFX plays the same one for each boost until the train is placed again.
            _scaleTweeners.Add(
                car.ShakeScale(duration, new Vector3(SHAKE_STRENGTH), SHAKE_VIBRATION, SHAKE_RANDOM, isFading: false)
                    .Reusable()
            );
        }
    }

    private void AddSparks(TrainVisual? wagon)
    {
        if (wagon == null)
        {
            return;
        }

        // As children of the wagon's centre the copies ride along with it. Their world positions
        // are set afterwards, because the lingering sparks belong near the rails and not at the
        // centre.
        var center = AnchorOf(wagon, eTrainVisualAnchors.CENTER);
        var lingering = SceneObject.Copy(_lingeringParticleSystemHorizontal, center);
        var looping = SceneObject.Copy(_loopingParticleSystem, center);
        (lingering.Transform.Position, looping.Transform.Position) = (AboveRails(wagon), center.Position);
        _instantiatedWagonParticleSystems.AddRange([lingering, looping]);
    }

    private void KillShakes()
    {
        foreach (var shake in _scaleTweeners)
        {
            // Killing alone would leave the car at the scale of that moment, and the next shake
            // would start from there.
            shake.Rewind();
            shake.Kill();
        }

        _scaleTweeners.Clear();
    }

    private void CalmDown()
    {
        _scaleTweeners.ForEach(static shake => shake.Rewind());
        // Without a copy the train never changed its material, so there is nothing to take back.
        if (_trainMaterialCopy != null)
        {
            _blinkingTweener?.Rewind();
            _trainVisual.OrNull()?.RevertMaterial();
        }
    }
}
