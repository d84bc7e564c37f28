/*
 * Plays a hint from timers that Update advances. Init builds one timer per ring and must run
 * before PlayHint, which needs the ray's material. PlayHint starts the ring timers together; when
 * looping, the last ring to pulse starts the loop timer, whose end begins the next round. The ray
 * turns and fades on tweens of its own, so its pulse does not keep step with the rings and
 * continues after Stop.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Hint that points out the collection: a pulsing ray of light, slow rings, and stars every second cycle.
/// </summary>
public sealed class ZVLCardCollectionHint : Component
{
    public const float DELAY_BETWEEN_PULSE = 1.5f;
    public const float EXPLOSION_DELAY = 0.2f;

    public static readonly Vector3 FULL_Z_ROTATION = new(0, 0, 360);

    private const float RingLifeTime = 8;
    private const string TintColor = "_TintColor";

    internal List<PulseHintCircle> _pulseHintCircles = [];
    internal ParticleEmitter _starParticles = null!;
    internal MeshRenderer _godRay = null!;

    private readonly List<Timer> _pulseTimers = [];
    private readonly Timer _loopTimer = new(0) { IsHandlingPauseManager = true };
    private readonly Timer _explosionTimer = new(EXPLOSION_DELAY) { IsHandlingPauseManager = true };
    private bool _isLooping;
    /// <summary>
    /// Index of the next ring to pulse. The delays rise with the index, so the timers finish in
    /// list order and the count matches the ring.
    /// </summary>
    private int _timerDoneCount;
    private bool _showStarBurst;
    private float _loopInterval;
    private Tween? _whiteRayRotationTweener;
    private Tween? _whiteRayAppearTweener;
    private Tween? _whiteRayFadeTweener;
    private Material? _cacheWhiteRayMaterial;

    /// <param name="loopInterval">Seconds from the last ring to the next cycle.</param>
    public void Init(float loopInterval)
    {
        _loopTimer.StartTime = _loopInterval = loopInterval;
        _loopTimer.OnDone = RestartLoop;
        _explosionTimer.OnDone = ShowStarExplosion;
        _pulseTimers.Clear();
        // Ring i waits i * 1.5 seconds from a common start: three rings pulse at 0, 1.5 and 3, and
        // with an interval of 2 the next round begins at 5.
        for (var i = 0; i < _pulseHintCircles.Count; i++)
        {
            _pulseHintCircles[i].Init(RingLifeTime, halfLife: 0);
            _pulseTimers.Add(
                new Timer(i * DELAY_BETWEEN_PULSE) { IsHandlingPauseManager = true, OnDone = OnTimerDone }
            );
        }

        _cacheWhiteRayMaterial = _godRay.Material;
    }

    protected override void Update()
    {
        base.Update();
        // No OnDone handler may call Init: it changes this list, and changing a list during
        // foreach throws.
        foreach (var timer in _pulseTimers)
        {
            timer.Update();
        }

        _loopTimer.Update();
        _explosionTimer.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_cacheWhiteRayMaterial);
    }

    public void PlayHint(bool loop)
    {
        _isLooping = loop;
        _godRay.IsEnabled = true;
        _whiteRayRotationTweener ??= _godRay.Transform.TurnBy(FULL_Z_ROTATION, 5).SetEase(Ease.Linear).SetLoops(-1);
        // A fade-out still running would write the same alpha as the fade-in that starts next.
        _whiteRayFadeTweener?.Pause();
        FadeRayIn();
        RestartLoop();
    }

    public void Reset()
    {
        _pulseHintCircles.ForEach(static circle => circle.Reset());
        Stop();
    }

    /// <summary>Stops the rings and the stars. The ray goes on turning and pulsing.</summary>
    public void Stop()
    {
        _pulseTimers.ForEach(static timer => timer.Stop());
        _loopTimer.Stop();
        _explosionTimer.Stop();
        _starParticles.StopEmitting();
    }

    private void RestartLoop()
    {
        _timerDoneCount = 0;
        _pulseTimers.ForEach(static timer => timer.Start());
    }

    private void OnTimerDone()
    {
        _pulseHintCircles[_timerDoneCount++].Pulse();
        if (_timerDoneCount < _pulseHintCircles.Count)
        {
            return;
        }

        // The flag starts false and flips each round, so stars follow rounds 2, 4 and 6. Reset
        // leaves it as it is.
        if (_showStarBurst)
        {
            _explosionTimer.Start();
        }

        _showStarBurst = !_showStarBurst;
        if (_isLooping)
        {
            _loopTimer.Start();
        }
    }

    private void ShowStarExplosion()
    {
        _starParticles.Play();
        var status = ApplicationServices.Instance.GameStatusService;
        // The flag lives in the status service, so a later instance of this hint does not repeat
        // the voice-over either.
        if (!status.NewCardVOPlayedInCurrentSession)
        {
            CustomVOController.PlayVoiceOver(
                "COLLECTION_NEW_CARDS",
                timerDelay: CustomVOController.DEFAULT_VO_WAIT_TIME
            );
            status.NewCardVOPlayedInCurrentSession = true;
        }
    }

    private void FadeRayIn() => (_whiteRayAppearTweener ??= FadeRay(0.1f, 0.2f, 3, FadeRayOut)).Restart();

    /// <summary>
    /// Starts at the alpha where FadeRayIn ends, so the light does not jump. With an interval of 2
    /// it lasts 2 + 1.5 = 3.5 seconds, and a whole pulse 6.5.
    /// </summary>
    private void FadeRayOut() =>
        (_whiteRayFadeTweener ??= FadeRay(0.2f, 0.1f, _loopInterval + DELAY_BETWEEN_PULSE, FadeRayIn)).Restart();

    private Tween FadeRay(float from, float to, float duration, Action then)
    {
        var ray = _cacheWhiteRayMaterial!;
        return Tweens
            .Float(from, to, duration, alpha => ray.SetColor(TintColor, ray.GetColor(TintColor).WithAlpha(alpha)), this)
            .KeepAlive()
            .OnComplete(then);
    }
}
