/*
 * Smooths the unscaled frame time in Update and draws it as milliseconds and as a rate in
 * OnImmediateDraw. Both stop after their base calls outside development builds. Drawing also needs
 * the debug buttons switched on, while smoothing goes on without them.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows how long frames take, smoothed over the last ones.</summary>
public sealed class FPSDisplay : Component
{
    private static readonly Color s_darkBlue = new(0, 0, 0.5f);

    private float _deltaTime;

    protected override void Update()
    {
        base.Update();
        if (DebuggingBuildInfo.IsDevelopmentBuild)
        {
            // Moves a tenth of the way towards the newest frame: from 0.020, a frame of 0.030
            // gives 0.021.
            _deltaTime += (Time.UnscaledDeltaTime - _deltaTime) * 0.1f;
        }
    }

    protected override void OnImmediateDraw()
    {
        base.OnImmediateDraw();
        if (!DebuggingBuildInfo.IsDevelopmentBuild || !DisplayDebugButtons.DisplayDebugButton)
        {
            return;
        }

        var height = Screen.Height * 2 / 100;
        var text = string.Format(
            CultureInfo.InvariantCulture,
            "{0:0.0} ms ({1:0.} fps)",
            _deltaTime * 1000,
            1 / _deltaTime
        );
        var style = Gui.LabelStyle with { FontSize = height, Color = s_darkBlue };
        Gui.Label(new Rect(0, 0, Screen.Width, height), text, style);
    }
}
