namespace Zipvale.Game;

/// <summary>Drives the computer's train: taps at an interval, and boosts a while after the boost is ready.</summary>
internal sealed class ComputerDriver
{
    private readonly BasicTrainState _state;

    /// <summary>Seconds until the first tap in a state. Later intervals follow the child's measured skill.</summary>
    private readonly float _tapInterval;
    private readonly Timer _tapIntervalTimer = new(0) { IsHandlingPauseManager = true };
    private readonly Timer _boostReadyTimer = new(0) { IsHandlingPauseManager = true };
    private float _alreadyWaited;

    public ComputerDriver(BasicTrainState state)
    {
        (_state, _tapInterval) = (state, state.RacingStats.AIntervalBetweenTaps);
        _tapIntervalTimer.OnDone = Tap;
        _boostReadyTimer.OnDone = Boost;
    }

    /// <summary>Whether the computer only taps, as in the mode for video recordings.</summary>
    public static bool IsPassive => ApplicationServices.Instance.VideoRecordingMode;

    public void Begin() => _tapIntervalTimer.Start(_tapInterval);

    public void Update()
    {
        _tapIntervalTimer.Update();
        _boostReadyTimer.Update();
    }

    public void OnBoostReady()
    {
        var stats = _state.RacingStats;
        (_alreadyWaited, stats.BoostDelayTimeElapsed) = (stats.BoostDelayTimeElapsed, 0);
        _boostReadyTimer.Start(MathF.Max(stats.AIBoostDelay - _alreadyWaited, 0));
    }

    /// <summary>Stores how long a ready boost has already waited, so that the next state continues the wait.</summary>
    public void End()
    {
        if (_boostReadyTimer.IsStarted)
        {
            _state.RacingStats.BoostDelayTimeElapsed = _alreadyWaited + _boostReadyTimer.TimeSpent;
        }

        _tapIntervalTimer.Stop();
        _boostReadyTimer.Stop();
    }

    private void Tap()
    {
        _state.OnTap();
        _tapIntervalTimer.Start(_state.RacingStats.AIntervalBetweenTaps);
    }

    private void Boost()
    {
        if (!IsPassive)
        {
            _state.Hud?.PlayerControls.OnBoostButtonFired();
        }
    }
}
