using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Fades an image in within about a second and a half of real time. Each frame adds a growing share of the missing
/// alpha.
/// </summary>
public sealed class UIImageAlpha : Component
{
    internal CanvasImage _targetImage = null!;

    private float _duration;
    private bool _isFading;

    protected override void Update()
    {
        if (_isFading)
        {
            _duration += Time.UnscaledDeltaTime / 3;
            var alpha = _targetImage.Color.A;
            alpha += (1 - alpha) * Math.Clamp(MathF.Sin(_duration), 0, 1);
            (_targetImage.Color, _isFading) = (_targetImage.Color.WithAlpha(alpha), alpha < 1);
        }
    }

    public void StartFadeIn() =>
        (_targetImage.Color, _duration, _isFading) = (_targetImage.Color.WithAlpha(0), 0, true);
}
