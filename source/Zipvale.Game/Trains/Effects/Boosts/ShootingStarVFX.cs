/*
 * Combines trails on a spinning anchor, two particle emitters and a rainbow material that replaces
 * the train's own. Init makes one material for the trails with a fade-in and a fade-out tween, and
 * InitPosition makes the rainbow material with its saturation tween. StartVFX, StopVFX and Reset
 * play or rewind these tweens, while Update fits the trail length and the spin to the velocity.
 * CleanUp ends the tweens and destroys both materials.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The train turns rainbow-coloured, and a spinning star winds coloured trails round it.</summary>
public class ShootingStarVFX : TrainBoostVFX
{
    private const float FULL_SPIN_ROTATION = 360;

    /// <summary>The velocity at which the star turns once a second.</summary>
    private const float SPIN_BASELINE_SPEED = 5;
    private const float MAX_TRAIL_TIME = 0.5f;
    private const float MIN_TRAIL_TIME = 0.15f;
    private const float TRAIL_TIME_PER_VELOCITY_UNIT = 0.05f;
    private const float FADE_DURATION = 0.5f;
    private const float SATURATION_FADE_DURATION = 1;
    private const float SATURATION_RATIO_END_VALUE = 1;

    private static readonly int s_uvSpeed = Shader.PropertyId("_UvSpeed");
    private static readonly int s_saturation = Shader.PropertyId("_RainbowSaturationRatio");

    /// <summary>The part that spins.</summary>
    internal Transform _vfxFrontAnchor = null!;
    internal List<Trail> _shootingStarTrailRenderers = [];
    internal ParticleEmitter _sparklesParticleSystem = null!;
    internal ParticleEmitter _starsParticleSystem = null!;
    /// <summary>
    /// May be null; then no rainbow tween is made, and the boost runs with trails and particles
    /// alone.
    /// </summary>
    internal Material? _rainbowMaterial;

    private readonly List<ParticleEmitter> _emitters = [];

    /// <summary>Number of turns per second.</summary>
    private float _spinAnchorSpeed = 1;
    /// <summary>
    /// The trails' own alpha, at which the fade-in ends and the fade-out begins.
    /// </summary>
    private float _startingAlpha;
    /// <summary>
    /// InitPosition replaces this with the rainbow material's own value before it is used.
    /// </summary>
    private float _startUvSpeed = 50;
    /// <summary>
    /// Shared by the trails, so that one tween fades them together.
    /// </summary>
    private Material? _trailRendererSharedMaterialCopy;
    private Tween? _fadeInTweener;
    private Tween? _fadeOutTweener;
    private Tween? _rainbowSaturationTweener;
    private Material? _trainMaterialCopy;

    public override GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.SHOOTING_STAR;

    protected override void Update()
    {
        // An inactive effect is not excluded, so the trails go on winding while they fade out
        // after StopVFX.
        if (_isPaused || _trainVisual == null)
        {
            return;
        }

        var velocity = _trainVisual.CurrentTrainVelocity;
        // Faster trains get shorter-lived trails: velocity 0 gives 0.5 seconds, 4 gives 0.5 - 0.2
        // = 0.3, and from 7 upwards the value stays at 0.15.
        _shootingStarTrailRenderers.SetSeconds(
            Math.Clamp(MAX_TRAIL_TIME - TRAIL_TIME_PER_VELOCITY_UNIT * velocity, MIN_TRAIL_TIME, MAX_TRAIL_TIME)
        );
        _spinAnchorSpeed = velocity / SPIN_BASELINE_SPEED;
        // At velocity 10 the star makes 2 turns a second, so a frame of 0.02 seconds turns it by
        // 360 * 0.02 * 2 = 14.4 degrees.
        _vfxFrontAnchor.Rotate(new Vector3(0, 0, FULL_SPIN_ROTATION * Time.DeltaTime * _spinAnchorSpeed));
    }

    public override void Init(TrainVisual trainVisual, TrainController? trainController)
    {
        base.Init(trainVisual, trainController);
        Transform.Position = BoostAnchorOf(trainVisual).Position;
        _emitters.AddRange([_sparklesParticleSystem, _starsParticleSystem]);

        var material = _trailRendererSharedMaterialCopy = _shootingStarTrailRenderers.ShareMaterialCopy();
        // Read before any fade has changed the alpha, since both tweens are built on it.
        _startingAlpha = material.GetTintAlpha();
        _shootingStarTrailRenderers.Show(false);
        _fadeInTweener = material.FadeTint(0, _startingAlpha, FADE_DURATION);

        // The trails flare up before they go out.
        _fadeOutTweener = material
            .FadeTint(_startingAlpha, 1, FADE_DURATION)
            .OnComplete(() => _shootingStarTrailRenderers.Show(false));
    }

    public override void InitPosition()
    {
        // The second test keeps the first material when the train is placed again; another copy
        // would leave the tween writing to the old one.
        if (_rainbowMaterial == null || _trainMaterialCopy != null)
        {
            return;
        }

        var rainbow = _trainMaterialCopy = new Material(_rainbowMaterial)
        {
            MainTexture = _trainVisual.OrNull()?.TrainRenderersSharedMaterial?.MainTexture,
            IsOwned = true,
        };
        // Remembered because PauseVFX overwrites the property with 0.
        _startUvSpeed = rainbow.GetFloat(s_uvSpeed);
        _rainbowSaturationTweener = Tweens
            .Float(
                0,
                SATURATION_RATIO_END_VALUE,
                SATURATION_FADE_DURATION,
                ratio => rainbow.SetFloat(s_saturation, ratio),
                rainbow
            )
            .Reusable();
    }

    public override void StartVFX(float duration)
    {
        base.StartVFX(duration);
        _emitters.Play();
        _shootingStarTrailRenderers.Show(true);
        // A fade-out may still be running from a boost that ended less than half a second ago.
        // Left alone, it would hide the new trails when it completes.
        _fadeOutTweener?.Rewind();
        _fadeInTweener?.Restart();
        // Both tweens write this alpha, and rewinding the fade-out can leave it at its starting
        // value. Zero makes the trails begin invisible.
        _trailRendererSharedMaterialCopy.OrNull()?.SetTintAlpha(0);
        if (_rainbowSaturationTweener is not null)
        {
            // After a restart during a pause, the colours would otherwise stand still.
            _trainMaterialCopy.OrNull()?.SetFloat(s_uvSpeed, _startUvSpeed);
            _trainVisual.OrNull()?.SetTrainMaterial(_trainMaterialCopy);
            _rainbowSaturationTweener.Play();
        }
    }

    public override void StopVFX()
    {
        base.StopVFX();
        // Rewound first, so that the two tweens do not write the same alpha at once.
        _fadeInTweener?.Rewind();
        _fadeOutTweener?.Restart();
        _emitters.StopEmitting();
        TakeOffRainbow();
    }

    public override void Reset()
    {
        base.Reset();
        _fadeInTweener?.Rewind();
        // Rewound, not restarted as in StopVFX: the trails vanish now, without the flare.
        _fadeOutTweener?.Rewind();
        TakeOffRainbow();
        _shootingStarTrailRenderers.Show(false);
        _trailRendererSharedMaterialCopy.OrNull()?.SetTintAlpha(0);
        _emitters.StopAndClear();
    }

    public override void PauseVFX()
    {
        base.PauseVFX();
        if (_isActive)
        {
            _trainMaterialCopy.OrNull()?.SetFloat(s_uvSpeed, 0);
            _emitters.Pause();
        }
    }

    public override void ResumeVFX()
    {
        base.ResumeVFX();
        if (_isActive)
        {
            _trainMaterialCopy.OrNull()?.SetFloat(s_uvSpeed, _startUvSpeed);
            _emitters.Play();
        }
    }

    public override void CleanUp()
    {
        base.CleanUp();
        // The tweens write to the materials, so they end before the materials are destroyed.
        _fadeInTweener?.Kill();
        _fadeOutTweener?.Kill();
        _rainbowSaturationTweener?.Kill();
        _emitters.StopAndClear();
        Destroy(_trailRendererSharedMaterialCopy);
        Destroy(_trainMaterialCopy);
    }

    private void TakeOffRainbow()
    {
        // The tween exists just when a rainbow material was made; otherwise the train still wears
        // its own. Rewinding takes the saturation back to 0 for the next boost.
        if (_rainbowSaturationTweener is not null)
        {
            _trainVisual.OrNull()?.RevertMaterial();
            _rainbowSaturationTweener.Rewind();
        }
    }
}
