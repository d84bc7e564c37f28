using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Starts and ends slow motion, at once or gradually. Menus over a paused race run at normal speed.</summary>
public class TimeScaleService : ZVLGameService
{
    private readonly Timer _updateTimer = new(0) { IsHandlingPauseManager = true };
    private float _startTimeScale = 1;
    private float _targetTimeScale = 1;

    /// <summary>Null while the race runs.</summary>
    private float? _timeScaleBeforePause;

    public override void Init()
    {
        base.Init();
        _updateTimer.OnUpdate = OnTimerUpdate;
        _updateTimer.OnDone = OnTimerDone;
    }

    protected override void Update() => _updateTimer.Update();

    protected override void OnDestroyed() => CleanUp();

    /// <summary>The transition runs in scaled time: the slower the game gets, the longer it takes.</summary>
    public void SetTimeScale(float timeScale, float easeDuration)
    {
        _updateTimer.Stop();
        (_startTimeScale, _targetTimeScale) = (Time.Scale, timeScale);
        if (easeDuration == 0)
        {
            Time.Scale = timeScale;
        }
        else
        {
            _updateTimer.Start(easeDuration);
        }
    }

    public void ResetTimeScale(float duration) => SetTimeScale(1, duration);

    public override void OnPause()
    {
        // A second pause, in the countdown that ends the first, must not remember the menu's speed.
        _timeScaleBeforePause ??= Time.Scale;
        Time.Scale = 1;
    }

    public override void OnResume()
    {
        Time.Scale = _timeScaleBeforePause ?? Time.Scale;
        _timeScaleBeforePause = null;
    }

    public override void Reset()
    {
        _timeScaleBeforePause = null;
        ResetTimeScale(0);
    }

    public override void CleanUp() => Reset();

    private void OnTimerUpdate() =>
        Time.Scale = Interpolation.Lerp(_startTimeScale, _targetTimeScale, _updateTimer.Ratio);

    private void OnTimerDone() => Time.Scale = _targetTimeScale;
}
