namespace Zipvale.Game;

/// <summary>
/// Measures how long a ready boost waits for the child. A wait that a jump interrupts goes on in the next state.
/// </summary>
internal sealed class BoostReaction
{
    private readonly Timer _boostDelayTimer = new(0) { IsHandlingPauseManager = true };
    private float _alreadyWaited;
    private float _boostDelayTime;

    public BoostReaction()
    {
        _boostDelayTimer.OnUpdate = () => _boostDelayTime = _alreadyWaited + _boostDelayTimer.TimeSpent;
        _boostDelayTimer.OnDone = () => _boostDelayTime = LongestWait;
    }

    /// <summary>Upper limit of the measured wait, in seconds.</summary>
    private static float LongestWait => PlayerEvaluationConfiguration.BOOST_DELAY_COMPARISON_TIME;

    public void Begin(EngineRacingStats stats)
    {
        _alreadyWaited = _boostDelayTime = stats.BoostDelayTimeElapsed;
        stats.BoostDelayTimeElapsed = 0;
        _boostDelayTimer.Start(MathF.Max(LongestWait - _alreadyWaited, 0));
    }

    public void Update() => _boostDelayTimer.Update();

    /// <summary>The boost was pressed.</summary>
    public void Report(PlayerEvaluationService evaluation)
    {
        evaluation.NotifyPlayerBoost(_boostDelayTime);
        _boostDelayTime = 0;
    }

    /// <summary>Passes a wait that no boost has ended to the next state.</summary>
    public void End(EngineRacingStats stats)
    {
        // A state that ends at once has not begun to measure: what it was handed stays.
        stats.BoostDelayTimeElapsed += _boostDelayTime;
        _boostDelayTime = 0;
        _boostDelayTimer.Stop();
    }
}
