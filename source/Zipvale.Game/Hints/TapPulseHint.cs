using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Shows where to tap: rings spread out one after the other, optionally in a loop.</summary>
public class TapPulseHint : Component
{
    private const float RingLifeTime = 1;
    private const float RingHalfLife = 0.5f;

    internal List<PulseHintCircle> _pulseHintCircles = [];
    internal ParticleEmitter? _starParticles;

    private readonly List<Timer> _pulseTimers = [];
    private readonly Timer _loopTimer = new(0) { IsHandlingPauseManager = true };
    private bool _isLooping;
    private bool _isPulsing = true;
    private int _timerDoneCount;
    private Action? _playVO;

    /// <summary>Raised at the first ring of each cycle. A handler is registered at most once.</summary>
    public event Action? OnPlayVOAction
    {
        add => _playVO = _playVO - value + value;
        remove => _playVO -= value;
    }

    /// <param name="loop">Seconds from the last ring to the next cycle.</param>
    /// <param name="pulse">Seconds from ring to ring.</param>
    public void Init(float loop, float pulse)
    {
        _loopTimer.StartTime = loop;
        _loopTimer.Reset();
        _loopTimer.OnDone = () => PlayHint(true, _isPulsing);
        _pulseTimers.Clear();
        for (var i = 0; i < _pulseHintCircles.Count; i++)
        {
            _pulseHintCircles[i].Init(RingLifeTime, RingHalfLife);
            _pulseTimers.Add(new Timer(pulse * i) { IsHandlingPauseManager = true, OnDone = OnPulseTimerDone });
        }
    }

    /// <summary>Starts a cycle. A hint that has played without looping must be reset first.</summary>
    /// <param name="isPulsing">If false, only the stars show.</param>
    public void PlayHint(bool loop, bool isPulsing)
    {
        (_isLooping, _isPulsing) = (loop, isPulsing);
        foreach (var timer in _pulseTimers)
        {
            timer.Restart();
        }
    }

    /// <summary>Stops emitting rings; existing ones finish.</summary>
    public void Stop()
    {
        foreach (var timer in _pulseTimers)
        {
            timer.Stop();
        }

        _loopTimer.Stop();
        _starParticles.OrNull()?.StopEmitting();
    }

    public void Reset()
    {
        _timerDoneCount = 0;
        HideRings();
        Stop();
    }

    /// <summary>Hides the present rings at once; the cycle goes on.</summary>
    public void HideRings()
    {
        foreach (var circle in _pulseHintCircles)
        {
            circle.Reset();
        }
    }

    public void CleanUp()
    {
        Stop();
        _pulseTimers.Clear();
        _starParticles.OrNull()?.Clear();
        _playVO = null;
    }

    protected override void Update()
    {
        // Not foreach, because the voice-over handler may call CleanUp.
        for (var i = 0; i < _pulseTimers.Count; i++)
        {
            _pulseTimers[i].Update();
        }

        _loopTimer.Update();
    }

    protected override void OnDestroyed() => CleanUp();

    private void OnPulseTimerDone()
    {
        _starParticles.OrNull()?.Play();
        var isFirst = _timerDoneCount == 0;
        if (_isPulsing)
        {
            _pulseHintCircles[_timerDoneCount % _pulseHintCircles.Count].Pulse();
        }

        _timerDoneCount++;
        if (_isLooping && _timerDoneCount >= _pulseTimers.Count)
        {
            _timerDoneCount = 0;
            _loopTimer.Restart();
        }

        if (isFirst)
        {
            // This comes last, because a handler may stop, restart or destroy the hint.
            _playVO?.Invoke();
        }
    }
}
