/*
 * Fades a renderer's tint with a timer. ChangeTo stores both ends of the fade, Update drives the
 * timer, and the timer calls back to blend the colours and to finish. Init has to come first,
 * because it connects those callbacks.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Tints a player's view.</summary>
public class VignetteController : Component
{
    internal Renderer _renderer = null!;

    private readonly Timer _updateTimer = new(0) { IsHandlingPauseManager = true };
    private Color _initialColor;
    private Color _targetColor;

    public void Init()
    {
        _updateTimer.OnUpdate = OnColorUpdate;
        _updateTimer.OnDone = OnColorDone;
        Reset();
    }

    protected override void Update() => _updateTimer.Update();

    /// <summary>Fades to a tint, or sets it at once if the duration is 0. A transparent tint is not drawn.</summary>
    public void ChangeTo(Color color, float easeDuration)
    {
        // A fade that starts from a transparent tint finds the renderer switched off.
        _renderer.IsEnabled = true;
        (_initialColor, _targetColor) = (_renderer.Tint, color);
        if (easeDuration == 0)
        {
            // A fade still under way would overwrite the tint that is set here.
            _updateTimer.Stop();
            OnColorDone();
        }
        else
        {
            _updateTimer.Start(easeDuration);
        }
    }

    public void Reset() => ChangeTo(new Color(0, 0, 0, 0), 0);

    private void OnColorUpdate() => _renderer.Tint = Color.Lerp(_initialColor, _targetColor, _updateTimer.Ratio);

    private void OnColorDone()
    {
        _renderer.Tint = _targetColor;
        _renderer.IsEnabled = _targetColor.A > 0;
    }
}
