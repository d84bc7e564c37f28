namespace Zipvale.Game;

/// <summary>
/// Measures how long a ready boost waits for the child. If a jump interrupts the wait, the next state continues it.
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

    /// <summary>Reports the measured time. Called when the child has pressed the boost button.</summary>
    public void Report(PlayerEvaluationService evaluation)
    {
        evaluation.NotifyPlayerBoost(_boostDelayTime);
        _boostDelayTime = 0;
    }

    /// <summary>
    /// Stores the time measured so far, so that the next state can continue from it, unless a boost has ended the wait.
    /// </summary>
    public void End(EngineRacingStats stats)
    {
        // Added, not assigned: a state that ends before it has begun to measure must keep the time that was stored
        // before.
        stats.BoostDelayTimeElapsed += _boostDelayTime;
        _boostDelayTime = 0;
        _boostDelayTimer.Stop();
    }
}
