/*
 * Sends out a row of rings, each started by a timer of its own with a longer delay than the one
 * before. Init builds these timers and must come before PlayHint, which starts a round; Update
 * drives them. They share OnPulseTimerDone, which counts the finished timers to know which ring is
 * due and, when looping, starts the wait for the next round after the last.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Shows where to tap: rings go out one after the other, again and again if asked.</summary>
public class TapPulseHint : Component
{
    private const float RingLifeTime = 1;
    private const float RingHalfLife = 0.5f;

    internal List<PulseHintCircle> _pulseHintCircles = [];

    private readonly List<Timer> _pulseTimers = [];
    private readonly Timer _loopTimer = new(0) { IsHandlingPauseManager = true };
    private bool _isLooping;
    private bool _isPulsing = true;
    private int _timerDoneCount;

    /// <summary>Told as each round begins: somebody may say something.</summary>
    public event Action? OnPlayVOAction;

    /// <param name="loop">Seconds from the last ring to the next round.</param>
    /// <param name="pulse">Seconds from ring to ring.</param>
    public void Init(float loop, float pulse)
    {
        _loopTimer.StartTime = loop;
        _loopTimer.OnDone = () => PlayHint(true, _isPulsing);
        _pulseTimers.Clear();
        // With a pulse of 0.3, three rings get delays of 0, 0.3 and 0.6 seconds.
        for (var i = 0; i < _pulseHintCircles.Count; i++)
        {
            _pulseHintCircles[i].Init(RingLifeTime, RingHalfLife);
            _pulseTimers.Add(new Timer(pulse * i) { IsHandlingPauseManager = true, OnDone = OnPulseTimerDone });
        }
    }

    public void PlayHint(bool loop, bool isPulsing)
    {
        (_isLooping, _isPulsing) = (loop, isPulsing);
        foreach (var timer in _pulseTimers)
        {
            timer.Restart();
        }
    }

    public void Stop()
    {
        foreach (var timer in _pulseTimers)
        {
            timer.Stop();
        }

        _loopTimer.Stop();
        // A round cut short leaves a count behind. Without this the next round would begin at a
        // later ring and skip its opening event.
        _timerDoneCount = 0;
    }

    public void Reset()
    {
        Stop();
        foreach (var circle in _pulseHintCircles)
        {
            circle.Reset();
        }
    }

    protected override void Update()
    {
        foreach (var timer in _pulseTimers)
        {
            timer.Update();
        }

        _loopTimer.Update();
    }

    private void OnPulseTimerDone()
    {
        if (_timerDoneCount == 0)
        {
            OnPlayVOAction?.Invoke();
        }

        // Without pulsing no ring goes out, but the event, the count and the loop carry on.
        if (_isPulsing)
        {
            _pulseHintCircles[_timerDoneCount].Pulse();
        }

        _timerDoneCount++;
        if (_timerDoneCount == _pulseTimers.Count)
        {
            _timerDoneCount = 0;
            if (_isLooping)
            {
                _loopTimer.Restart();
            }
        }
    }
}
