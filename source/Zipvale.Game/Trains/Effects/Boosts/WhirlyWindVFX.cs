/*
 * Runs streaks, clouds and car movement side by side for one boost. Init prepares the streak
 * material and timer handlers, and InitPosition must follow before StartVFX, because it collects
 * the cars and builds their spin tweens. The cars' scaling is a chain of steps on a single timer:
 * each step stores its target and the action that begins the next one. Update advances that timer
 * and the fade timer, so neither the scaling nor the streak fade moves without it. StopVFX breaks
 * the chain and, if the boost was active, starts a shorter one for the landing.
 */
using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Game.TrainVisual;

namespace Zipvale.Game;

/// <summary>A whirlwind takes the train: every car ducks, leaps and spins about its length, and ducks again as it lands.</summary>
public class WhirlyWindVFX : TrainBoostVFX
{
    private const float FULL_SPIN_ROTATION = 360;

    /// <summary>The velocity at which the streaks go round once a second.</summary>
    private const float SPIN_BASELINE_SPEED = 4;
    private const float MAX_TRAIL_TIME = 0.5f;
    private const float MIN_TRAIL_TIME = 0.15f;
    private const float TRAIL_TIME_PER_VELOCITY_UNIT = 0.05f;
    private const float FADE_DURATION = 0.5f;
    private const float FALLBACK_BOOST_DURATION = 1.5f;

    /// <summary>Seconds for one turn of the train.</summary>
    private const float TRAIN_SPIN_DURATION = 0.5f;
    private const float SQUASH_DURATION = 0.15f;
    private const float STRETCH_DURATION = 0.125f;
    private const float SCALE_TO_NORMAL_DURATION = 0.25f;
    private const float StreakLoopDuration = 0.1f;

    /// <summary>
    /// Wider and lower. Z stays at 1 in both scales because it is the axis the cars roll about, so
    /// their length does not change.
    /// </summary>
    private static readonly Vector3 SQUASH_TARGET_SCALE = new(1.5f, 0.5f, 1);
    private static readonly Vector3 STRETCH_TARGET_SCALE = new(0.5f, 1.5f, 1);

    internal Transform _spinAnchor = null!;
    internal List<Trail> _windStreakTrailRenderers = [];
    internal List<ParticleEmitter> _cloudParticleSystems = [];

    private readonly Timer _fadeTimer = new(FADE_DURATION) { IsHandlingPauseManager = true };
    private readonly Timer _trainScaleTimer = new(0) { IsHandlingPauseManager = true };
    private readonly List<Tween> _trainSpinTweeners = [];

    /// <summary>The engine, then its wagons; and for each, the anchor on the ground at which it is scaled.</summary>
    private readonly List<TrainVisual> _cars = [];
    /// <summary>
    /// Index i here belongs to index i in _cars, so the two lists must be filled and cleared
    /// together.
    /// </summary>
    private readonly List<Transform> _scaleAnchors = [];
    private float _windStreakFadeTarget;
    /// <summary>
    /// The alpha at which the current fade began. With the target it gives the constant speed of
    /// the fade.
    /// </summary>
    private float _windStreakFadeStartValue;
    private float _windStreakCurrentAlpha;
    private float _windStreakInitialAlpha;

    /// <summary>Number of turns per second.</summary>
    private float _spinAnchorSpeed = 1;
    private Material? _windStreakSharedMaterialCopy;
    private Tween? _trailOffsetTweener;
    private Vector3 _scaleTarget;
    private Ease _scaleEase;
    /// <summary>
    /// Run when the scale timer finishes; replaced by each call of ScaleTo.
    /// </summary>
    private Action? _nextScaleAction;
    /// <summary>
    /// True from the leap until RewindSpins, even if the tweens have already reached their end.
    /// </summary>
    private bool _isSpinning;

    public override GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.WHIRLY_WIND;

    protected override void Update()
    {
        var velocity = _trainVisual != null ? _trainVisual.CurrentTrainVelocity : 0;
        // Faster trains get shorter-lived streaks: velocity 4 gives 0.5 - 0.05 * 4 = 0.3 seconds,
        // and from velocity 7 upwards the result stays at 0.15.
        _windStreakTrailRenderers.SetSeconds(
            Math.Clamp(MAX_TRAIL_TIME - TRAIL_TIME_PER_VELOCITY_UNIT * velocity, MIN_TRAIL_TIME, MAX_TRAIL_TIME)
        );
        _spinAnchorSpeed = velocity / SPIN_BASELINE_SPEED;
        _spinAnchor.Rotate(new Vector3(0, 0, FULL_SPIN_ROTATION * Time.DeltaTime * _spinAnchorSpeed));
        _fadeTimer.Update();
        _trainScaleTimer.Update();
    }

    public override void Init(TrainVisual trainVisual, TrainController? trainController)
    {
        base.Init(trainVisual, trainController);
        // Adds one frame's share of the whole change, so the fade is linear. The sum of the shares
        // may miss the target slightly, which OnFaded corrects.
        _fadeTimer.OnUpdate = () =>
            SetStreakAlpha(
                _windStreakCurrentAlpha
                    + (_windStreakFadeTarget - _windStreakFadeStartValue) * Time.DeltaTime / FADE_DURATION
            );
        _fadeTimer.OnDone = OnFaded;
        _trainScaleTimer.OnUpdate = OnScaleTimerUpdate;
        // Reads the field when the timer ends, not now, so this one handler serves every step of
        // the chain.
        _trainScaleTimer.OnDone = () => _nextScaleAction?.Invoke();

        var streak = _windStreakSharedMaterialCopy = _windStreakTrailRenderers.ShareMaterialCopy();
        // Must be read before the alpha is set to 0 below, or StartVFX would fade the streaks in
        // to nothing.
        _windStreakInitialAlpha = streak.GetTintAlpha();
        // Slides the texture by one full width every 0.1 seconds. Linear easing keeps the speed
        // the same from one loop to the next.
        _trailOffsetTweener = Tweens
            .Float(0, -1, StreakLoopDuration, x => streak.MainTextureOffset = new Vector2(x, 0), streak)
            .SetEase(Ease.Linear)
            .SetLoops(-1)
            .Reusable();
        _windStreakTrailRenderers.Show(false);
        SetStreakAlpha(0);
    }

    public override void InitPosition()
    {
        if (_trainVisual == null)
        {
            return;
        }

        Transform.Position = BoostAnchorOf(_trainVisual).Position;

        // A train is placed again at every restart, so the cars and tweens of the last start are removed first.
        RewindSpins();
        ForgetCars();
        _cars.Add(_trainVisual);
        _cars.AddRange(
            _trainController.OrNull()?.Wagons.Select(static wagon => wagon.TrainVisual).OfType<TrainVisual>() ?? []
        );

        // The spin begins only after the first squash, so that time is taken off the boost's
        // duration.
        var seconds = BoostDurationOr(FALLBACK_BOOST_DURATION) - SQUASH_DURATION;
        // The cast drops any part turn so that the cars end upright. With the fallback, 1.35 / 0.5
        // = 2.7 becomes 2 turns, or 720 degrees spread over the 1.35 seconds.
        var degrees = FULL_SPIN_ROTATION * (int)(seconds / TRAIN_SPIN_DURATION);
        foreach (var car in _cars)
        {
            var body = BodyOf(car);
            _trainSpinTweeners.Add(
                Tweens
                    .Float(0, degrees, seconds, roll => body.LocalRotation = Rotations.FromEuler(0, 0, roll), body)
                    .SetEase(Ease.InSine)
                    .Reusable()
            );
            _scaleAnchors.Add(AnchorOf(car, eTrainVisualAnchors.FRONT_GROUND_ANCHOR));
        }
    }

    public override void StartVFX(float duration)
    {
        base.StartVFX(duration);
        _cloudParticleSystems.Play();
        _windStreakTrailRenderers.Show(true);
        // FadeTo starts from the current alpha, so this makes every start fade in from
        // transparent, even if the last fade-out was still running.
        SetStreakAlpha(0);
        FadeTo(_windStreakInitialAlpha);
        _trailOffsetTweener?.Play();
        Squash(then: OnJumpSquashed);
    }

    public override void StopVFX()
    {
        FadeTo(0);
        _trainScaleTimer.Stop();
        // Returns the anchors to normal scale first, so the landing squash does not start from a
        // half-finished stretch.
        ResetBodyParents();
        _cloudParticleSystems.StopEmitting();
        _trailOffsetTweener?.Rewind();
        RewindSpins();
        if (_isActive)
        {
            Squash(then: ScaleToNormal);
        }

        base.StopVFX();
    }

    public override void CancelStuntAnimation()
    {
        RewindSpins();
        _spinAnchor.LocalRotation = Quaternion.Identity;
    }

    public override void Reset()
    {
        base.Reset();
        _fadeTimer.Stop();
        SetStreakAlpha(0);
        _windStreakTrailRenderers.Show(false);
        _trainScaleTimer.Stop();
        ResetBodyParents();
        _cloudParticleSystems.StopAndClear();
        _trailOffsetTweener?.Rewind();
        RewindSpins();
    }

    public override void PauseVFX()
    {
        base.PauseVFX();
        if (_isActive)
        {
            _cloudParticleSystems.Pause();
        }
    }

    public override void ResumeVFX()
    {
        base.ResumeVFX();
        // Without this test, resuming the game would start the clouds of a boost that is not
        // running.
        if (_isActive)
        {
            _cloudParticleSystems.Play();
        }
    }

    public override void CleanUp()
    {
        base.CleanUp();
        foreach (var timer in (ReadOnlySpan<Timer>)[_fadeTimer, _trainScaleTimer])
        {
            timer.Stop();
            (timer.OnUpdate, timer.OnDone) = (null, null);
        }

        _cloudParticleSystems.StopAndClear();
        Destroy(_windStreakSharedMaterialCopy);
        _trailOffsetTweener?.Kill();
        ForgetCars();
    }

    private void OnJumpSquashed()
    {
        _isSpinning = true;
        _trainSpinTweeners.ForEach(static spin => spin.Restart());
        // Stretch and return take 0.375 seconds together, so with a boost of usual length the cars
        // are back at normal scale while still spinning.
        ScaleTo(STRETCH_TARGET_SCALE, STRETCH_DURATION, Ease.InSine, then: ScaleToNormal);
    }

    private void Squash(Action then)
    {
        // As a child of its anchor on the ground, a body is squashed towards the rails, not towards its centre.
        for (var i = 0; i < _cars.Count; i++)
        {
            BodyOf(_cars[i]).SetParent(_scaleAnchors[i]);
        }

        ScaleTo(SQUASH_TARGET_SCALE, SQUASH_DURATION, Ease.InQuad, then);
    }

    private void ScaleToNormal() =>
        ScaleTo(Vector3.One, SCALE_TO_NORMAL_DURATION, Ease.InOutQuad, then: ResetBodyParents);

    /// <summary>
    /// There is only one timer, so a new step replaces the one in progress together with its
    /// follow-up. The fields are set before the timer starts, so its handlers see the new step.
    /// </summary>
    private void ScaleTo(Vector3 target, float seconds, Ease ease, Action then)
    {
        (_scaleTarget, _scaleEase, _nextScaleAction) = (target, ease, then);
        _trainScaleTimer.Start(seconds);
    }

    private void OnScaleTimerUpdate()
    {
        var share = Easing.Evaluate(_scaleEase, _trainScaleTimer.Ratio);
        foreach (var anchor in _scaleAnchors)
        {
            // Blends from the current scale, not from the one at the start of the step, so it
            // closes in faster than the ease alone. From 1 towards 1.5, a share of 0.5 gives 1.25,
            // and a share of 0.6 on the next frame gives 1.4.
            anchor.LocalScale = Interpolation.Lerp(anchor.LocalScale, _scaleTarget, share);
        }
    }

    /// <summary>
    /// Puts each body back under its centre anchor, at normal scale and zero offset. Rotation is
    /// left alone, because the spin tweens may still be turning the body when the last scale step
    /// ends here.
    /// </summary>
    private void ResetBodyParents()
    {
        for (var i = 0; i < _cars.Count; i++)
        {
            // A squash that was cut short would otherwise distort the next one.
            _scaleAnchors[i].LocalScale = Vector3.One;
            var body = BodyOf(_cars[i]);
            body.SetParent(AnchorOf(_cars[i], eTrainVisualAnchors.CENTER));
            (body.LocalScale, body.LocalPosition) = (Vector3.One, Vector3.Zero);
        }
    }

    /// <summary>
    /// Stops the spins and turns the cars upright. Does nothing if they are not spinning, because a train that leans in
    /// a bend would jerk upright.
    /// </summary>
    private void RewindSpins()
    {
        if (_isSpinning)
        {
            _isSpinning = false;
            _trainSpinTweeners.ForEach(static spin => spin.Rewind());
        }
    }

    private void ForgetCars()
    {
        // Reusable tweens stay alive until killed, so they must be killed before the list lets go
        // of them.
        _trainSpinTweeners.ForEach(static spin => spin.Kill());
        _trainSpinTweeners.Clear();
        _scaleAnchors.Clear();
        _cars.Clear();
    }

    /// <summary>
    /// Starts from whatever alpha the streaks have now, so reversing a fade halfway causes no jump.
    /// Each fade lasts the full 0.5 seconds, however small the change.
    /// </summary>
    private void FadeTo(float alpha)
    {
        (_windStreakFadeStartValue, _windStreakFadeTarget) = (_windStreakCurrentAlpha, alpha);
        _fadeTimer.Restart();
    }

    private void OnFaded()
    {
        SetStreakAlpha(_windStreakFadeTarget);
        // Disables the trails only once a fade-out has ended; after a fade-in they stay enabled.
        _windStreakTrailRenderers.Show(_windStreakFadeTarget > 0);
    }

    private void SetStreakAlpha(float alpha)
    {
        // Stored even when there is no material, because the fade handler adds its next step to
        // this value. One write to the shared material changes all the streaks.
        _windStreakCurrentAlpha = alpha;
        _windStreakSharedMaterialCopy.OrNull()?.SetTintAlpha(alpha);
    }
}
