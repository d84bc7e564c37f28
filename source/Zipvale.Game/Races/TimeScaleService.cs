using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Slows a race down and lets it go on, at once or little by little.</summary>
public class TimeScaleService : Component
{
    private readonly Timer _updateTimer = new(0) { IsHandlingPauseManager = true };
    private float _startTimeScale = 1;
    private float _targetTimeScale = 1;

    public void SetTimeScale(float timeScale, float easeDuration)
    {
        _updateTimer.Stop();
        _targetTimeScale = timeScale;
        _startTimeScale = Time.Scale;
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

    protected override void OnCreate()
    {
        _updateTimer.OnUpdate = () =>
            Time.Scale = Interpolation.Lerp(_startTimeScale, _targetTimeScale, _updateTimer.Ratio);
        _updateTimer.OnDone = () => Time.Scale = _targetTimeScale;
    }

    protected override void Update() => _updateTimer.Update();

    protected override void OnDestroyed() => SetTimeScale(1, 0);
}
