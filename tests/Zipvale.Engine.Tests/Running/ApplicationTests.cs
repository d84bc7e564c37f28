using System.Numerics;

namespace Zipvale.Engine.Tests;

public class ApplicationTests : WorldTest
{
    private sealed class Hearer : Component
    {
        public string Heard { get; private set; } = "";

        protected override void OnApplicationPause(bool isPaused)
        {
            Heard += $"pause {isPaused},";
            Preferences.SetInt("paused", 1);
        }

        protected override void OnApplicationFocus(bool hasFocus) => Heard += $"focus {hasFocus},";

        protected override void OnApplicationQuit() => Heard += "quit,";

        protected override void OnDestroyed() => Heard += "destroyed";
    }

    [Fact]
    public void ComponentsHearWhatHappensToTheProgram()
    {
        var hearer = new SceneObject("hearer").AddComponent<Hearer>();
        Application.SetFocus(false);
        Application.SetPaused(true);
        Application.SetPaused(true);
        Preferences.Open(DataFolder);
        Assert.Equal(1, Preferences.GetInt("paused"));
        Application.SetPaused(false);
        Application.SetFocus(true);
        Application.End();
        Assert.Equal("focus False,pause True,pause False,focus True,quit,destroyed", hearer.Heard);
    }

    [Fact]
    public void AnAbsenceCountsFromItsEndAndOnlyOnce()
    {
        Frame(1);
        Time.AdvanceUnscaled(30);
        Time.AdvanceUnscaled(3600);
        Assert.Equal(3601, Time.RealSinceStart);
        Frame(3602);
        Assert.Equal(3603, Time.RealSinceStart);
    }

    [Fact]
    public void ATestCanLookAtWhatIsDrawn()
    {
        UseGraphics();
        new SceneObject("camera").AddComponent<Camera>(camera =>
        {
            camera.ClearMode = ClearMode.Color;
            camera.BackgroundColor = Color.FromHex("FF8000");
        });
        Frame();
        var pixels = Graphics.ReadPixels();
        Assert.Equal(320 * 180, pixels.Length);
        Assert.All(pixels, static pixel => Assert.Equal((255, 128, 0), (pixel.R, pixel.G, pixel.B)));
        Assert.Equal(new Vector2(320, 180), Screen.SafeArea.Size);
    }
}
