using System.Globalization;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Watches how a child drives in a race against the computer, which drives accordingly.</summary>
public sealed class PlayerEvaluationService : ZVLGameService
{
    private readonly Timer _tapSampleTimer = new(0) { IsHandlingPauseManager = true };
    private readonly List<float> _boostDelayTimes = [];

    /// <summary>Taps a second in each sample with taps, including those from before a restart.</summary>
    private readonly List<float> _tapSampleAverages = new(1024);

    private PlayerScore? _playerScore;
    private bool _isInit;
    private bool _isTapSamplingActive;
    private int _tapCount;
    private int _jumpAttemptsCount;
    private int _jumpSuccessCount;
    private float _initialBoostPercentage;

    /// <summary>Called with the scores after each sample of taps.</summary>
    public Action<PlayerScore>? OnPlayerScoreUpdated { get; set; }

    public PlayerScore CurrentPlayerScore => _playerScore ??= PlayerScore.Load();

    public override void Init()
    {
        base.Init();
        if (_isInit || ApplicationServices.Instance.GameStatusService.GameMode != GameEnums.eGameModes.SINGLE_PLAYER)
        {
            return;
        }

        _isInit = true;
        _tapSampleTimer.StartTime = PlayerEvaluationConfiguration.TAPS_PER_SECOND_SAMPLE_TIME;
        _tapSampleTimer.OnDone = OnSamplingTimerDone;
        _playerScore = PlayerScore.Load();
    }

    public override void CleanUp()
    {
        base.CleanUp();
        _isInit = false;
        OnPlayerScoreUpdated = null;
        _tapSampleTimer.OnDone = null;
        _tapSampleTimer.Stop();
        _playerScore = null;
        _boostDelayTimes.Clear();
        _tapSampleAverages.Clear();
    }

    /// <summary>Clears the counts of taps, boosts and jumps, but keeps the scores.</summary>
    public override void Reset()
    {
        base.Reset();
        _boostDelayTimes.Clear();
        _tapCount = 0;
        _jumpAttemptsCount = 0;
        _jumpSuccessCount = 0;
        _tapSampleTimer.Reset();
        _isTapSamplingActive = false;
    }

    public override void OnPause()
    {
        base.OnPause();
        _tapSampleTimer.Pause();
    }

    public override void OnResume()
    {
        base.OnResume();
        if (_isTapSamplingActive)
        {
            _tapSampleTimer.Resume();
        }
    }

    /// <summary>Called when taps drive the train again.</summary>
    public void ResumeTapSampling()
    {
        _tapSampleTimer.Resume();
        _isTapSamplingActive = true;
    }

    public void PauseTapSampling()
    {
        _tapSampleTimer.Pause();
        _isTapSamplingActive = false;
    }

    public void NotifyPlayerTap() => _tapCount++;

    /// <param name="playerBoostDelay">Seconds that the boost was ready before it was used.</param>
    public void NotifyPlayerBoost(float playerBoostDelay) =>
        _boostDelayTimes.Add(
            MathF.Max(MathF.Min(playerBoostDelay, PlayerEvaluationConfiguration.BOOST_DELAY_COMPARISON_TIME), 0)
        );

    public void NotifyPlayerJump(bool success)
    {
        _jumpAttemptsCount++;
        _jumpSuccessCount += success ? 1 : 0;
    }

    /// <param name="meterPercent">Share of the unlocked zones reached in the countdown, from 0 to 1.</param>
    public void NotifyPlayerInitialBoost(float meterPercent) => _initialBoostPercentage = meterPercent;

    /// <summary>Rates the finished race and saves the result. Taps were rated during the race.</summary>
    public void OnEvaluationOver()
    {
        var score = CurrentPlayerScore;
        score.BoostScore = JudgeBoosts();
        score.JumpScore = _jumpAttemptsCount == 0 ? 0 : (float)_jumpSuccessCount / _jumpAttemptsCount;
        score.InitialBoostScore = _initialBoostPercentage;
        var speed = _tapSampleAverages.Count == 0 ? 0 : _tapSampleAverages.Average();
        TavroTelemetry.SetUserProperty("avg.acceleration.tap.speed", speed.ToString(CultureInfo.InvariantCulture));
        TavroTelemetry.UpdateUserProperties();
        _tapSampleAverages.Clear();
        Reset();
        score.Save();
    }

    protected override void Update()
    {
        base.Update();
        _tapSampleTimer.Update();
    }

    /// <summary>Returns 0 without any boost, and also if the configured comparison time is 0.</summary>
    private float JudgeBoosts()
    {
        var longest = PlayerEvaluationConfiguration.BOOST_DELAY_COMPARISON_TIME;
        return longest > 0 && _boostDelayTimes.Count > 0 ? 1 - MathF.Min(_boostDelayTimes.Average() / longest, 1) : 0;
    }

    private void OnSamplingTimerDone()
    {
        JudgeTaps();
        _tapCount = 0;
        _tapSampleTimer.Restart();
        OnPlayerScoreUpdated?.Invoke(CurrentPlayerScore);
    }

    private void JudgeTaps()
    {
        if (!(_tapSampleTimer.StartTime > 0))
        {
            return;
        }

        var tapsPerSecond = _tapCount / _tapSampleTimer.StartTime;
        if (_tapCount > 0)
        {
            _tapSampleAverages.Add(tapsPerSecond);
        }

        var wanted = PlayerEvaluationConfiguration.TAPS_PER_SECOND_COMPARISON_RATE;
        CurrentPlayerScore.TapScore =
            wanted > 0 ? Math.Clamp(tapsPerSecond / wanted, 0, 1)
            : _tapCount > 0 ? 1
            : 0;
    }
}
