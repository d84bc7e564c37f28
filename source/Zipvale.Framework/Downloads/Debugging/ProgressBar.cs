using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A blue bar on black, in the open development window.</summary>
public static class ProgressBar
{
    private static readonly GuiStyle s_back = new() { Background = new Color(0, 0, 0), Alignment = new Vector2(0.5f) };

    /// <summary>Draws the bar in proportion to the window, whose size is given in pixels.</summary>
    public static void Draw(float ratio, string text, float screenWidth, float screenHeight) =>
        Gui.Progress(
            ratio,
            text,
            new Vector2(screenWidth * 0.96875f, screenHeight / 25),
            s_back with
            {
                FontSize = (int)(screenHeight / 48),
            },
            new Color(0, 0, 1)
        );
}
