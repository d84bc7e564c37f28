/*
 * Draws one toggle button in development builds and keeps its state in the preferences, so the
 * choice outlasts a run. FPSDisplay reads the same static property before it draws, so a click
 * here also shows or hides the frame time.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The button that shows and hides all developers' buttons.</summary>
public sealed class DisplayDebugButtons : Component
{
    private const string SaveKey = "ShowDebug";

    // Fractions of the screen's size.
    internal Vector2 ScreenSpacePosition = new(0.75f, 0);
    internal Vector2 ScreenPercentageSize = new(0.25f, 0.1f);
    internal float FontSize = 0.02f;

    /// <summary>Whether developers' buttons show; remembered between runs.</summary>
    public static bool DisplayDebugButton
    {
        // With nothing stored, the default 1 counts as on; a stored number other than 1 reads as
        // off.
        get => Preferences.GetInt(SaveKey, 1) == 1;
        set => Preferences.SetInt(SaveKey, value ? 1 : 0);
    }

    protected override void OnImmediateDraw()
    {
        base.OnImmediateDraw();
        if (!DebuggingBuildInfo.IsDevelopmentBuild)
        {
            return;
        }

        var screen = new Vector2(Screen.Width, Screen.Height);
        // On a 1000 by 500 screen the button starts at x 750 and is 250 wide and 50 high.
        var (place, size) = (ScreenSpacePosition * screen, ScreenPercentageSize * screen);
        Gui.ButtonStyle = Gui.ButtonStyle with { FontSize = (int)(FontSize * Screen.Width) };
        var text = "Debug Buttons: " + (DisplayDebugButton ? "ON" : "OFF");
        if (Gui.Button(new Rect(place.X, place.Y, size.X, size.Y), text))
        {
            DisplayDebugButton = !DisplayDebugButton;
        }
    }
}
