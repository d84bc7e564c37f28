/*
 * Tests on-screen debug displays by running frames of chosen length and reading the texts drawn by
 * the interface.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class DebugDisplayTests : WorldTest
{
    /// <summary>
    /// The switch is stored in the preferences, so a value from an earlier run would change the
    /// start.
    /// </summary>
    public DebugDisplayTests() => Preferences.Delete("ShowDebug");

    private static IEnumerable<string> Texts => Gui.Items.Select(static item => item.Text);

    private static void Click(Vector2 point)
    {
        Input.Post(new InputEvent(InputKind.MouseDown, 0, point));
        Input.Post(new InputEvent(InputKind.MouseUp, 0, point));
        Frame();
        Frame();
        Frame();
    }

    [Fact]
    public void DevelopersSwitchTheirDisplaysWithAButton()
    {
        new SceneObject("debug", typeof(DisplayDebugButtons), typeof(FPSDisplay));
        Frame(0.02f);
        Assert.Empty(Texts);
        Application.IsDevelopmentBuild = true;
        Frame(0.02f);
        // The 2.0 ms are a tenth of the one 20 ms frame, and 1000 / 2.0 gives 500 fps.
        Assert.Equal(["Debug Buttons: ON", "2.0 ms (500 fps)"], Texts);
        Assert.Equal(Screen.Height * 2 / 100, Gui.Items[1].Style.FontSize);
        Click(new Vector2(Screen.Width - 1, Screen.Height - 1));
        Assert.Equal(["Debug Buttons: OFF"], Texts);
        Assert.Equal(0, Preferences.GetInt("ShowDebug", 1));
    }

    [Fact]
    public void TheFrameRateIsRenewedEveryHalfSecond()
    {
        new SceneObject("rate").AddComponent<ShowFPS>(display => display._showFPS = true);
        for (var i = 0; i < 24; i++)
        {
            Frame(0.02f);
        }

        Assert.Empty(Texts);
        Frame(0.03f);
        // Averages the rates of the frames: (24 * 50 + 33.33) / 25 = 49.33. The first 24 frames
        // last 0.48 seconds, just under the half second.
        Assert.Equal(["49.33 fps 49.33 avg fps"], Texts);
        Time.Scale = 0;
        Frame(0.25f);
        Frame(0.25f);
        // The stopped frames count as 0 fps, so the average is 1233.33 / 27 = 45.68, while the
        // half second still runs in real time.
        Assert.Equal(["0.00 fps 45.68 avg fps"], Texts);
    }
}
