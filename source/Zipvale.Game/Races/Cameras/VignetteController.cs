using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Tints a player's whole view.</summary>
public class VignetteController : Component
{
    internal Renderer _renderer = null!;

    private readonly Timer _updateTimer = new(0) { IsHandlingPauseManager = true };
    private Color _initialColor;
    private Color _targetColor;

    /// <summary>At once when the duration is 0. A tint without any alpha is not drawn.</summary>
    public void ChangeTo(Color color, float easeDuration)
    {
        _renderer.IsEnabled = true;
        (_initialColor, _targetColor) = (_renderer.Tint, color);
        if (easeDuration == 0)
        {
            _updateTimer.Stop();
            Arrive();
        }
        else
        {
            _updateTimer.Start(easeDuration);
        }
    }

    protected override void OnCreate()
    {
        _updateTimer.OnUpdate = () => _renderer.Tint = Color.Lerp(_initialColor, _targetColor, _updateTimer.Ratio);
        _updateTimer.OnDone = Arrive;
        ChangeTo(new Color(0, 0, 0, 0), 0);
    }

    protected override void Update() => _updateTimer.Update();

    private void Arrive()
    {
        _renderer.Tint = _targetColor;
        _renderer.IsEnabled = _targetColor.A > 0;
    }
}
