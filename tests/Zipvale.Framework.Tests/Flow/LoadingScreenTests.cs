/*
 * Tests two kinds of loading screen, one that plays clips and one that keeps a picture of what was
 * last drawn. Show and Hide take callbacks that run when the screen has come or gone; the tests
 * write these into _reports and compare their order, and in one case their frame numbers. A plain
 * frame lasts 0.1 seconds, so a clip of 0.2 takes two of them. The picture tests read pixels and
 * the state of the cameras instead.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Flow;

public sealed class LoadingScreenTests : WorldTest
{
    private readonly List<string> _reports = [];

    /// <summary>Each clip takes two frames.</summary>
    [Theory]
    [InlineData(1, true, "shown 2, hidden 6")]
    [InlineData(3, true, "shown 2, hidden 10")]
    [InlineData(0, true, "shown 2, hidden 4")]
    [InlineData(1, false, "shown 1, hidden 1")]
    public void AnAnimatedScreenComesCyclesAndGoes(int minimumLoops, bool hasClips, string expected)
    {
        // The expected numbers add up from the clips: two frames for "Start", two for each loop
        // and two for "End", so three loops give 2 + 6 + 2 = 10. Without a clip player the
        // callbacks run inside Show and Hide themselves, hence frame 1 for both.
        var holder = new SceneObject("Screen");
        if (hasClips)
        {
            holder.AddComponent<ClipPlayer>(static player =>
                player.Clips.AddRange([new("Start", 0.2f), new("Cycle", 0.2f, isLooping: true), new("End", 0.2f)])
            );
        }

        var screen = holder.AddComponent<WavingScreen>(screen => screen.MinimumLoops = minimumLoops);
        var frame = 1;
        // The lambda captures the variable, not its value, and the loop calls Frame before it
        // counts up, so a report carries the number of the frame being run.
        screen.Show(() => _reports.Add($"shown {frame}"), null);
        // The limit of 12 ends the loop even if a callback does not come.
        for (; frame < 12 && _reports.Count < 2; Frame(), frame++)
        {
            if (_reports.Count == 1 && !screen.IsBusy)
            {
                screen.Hide(() => _reports.Add($"hidden {frame}"));
            }
        }

        Assert.Equal(expected, string.Join(", ", _reports));
        Assert.False(screen.IsBusy);
        Assert.False(screen.SceneObject.IsActive);
    }

    [Fact]
    public void AnAnimatedScreenGoesWheneverItPlaysAnotherClip()
    {
        // Takes a new screen for each moment and cuts in with another clip at frame 0, 1 and so on
        // up to 7. Whichever clip is cut short, both callbacks must come once and in order.
        for (var moment = 0; moment < 8; moment++)
        {
            _reports.Clear();
            var holder = new SceneObject("Screen");
            holder.AddComponent<ClipPlayer>(static player =>
                player.Clips.AddRange([new("Start", 0.2f), new("Cycle", 0.2f), new("End", 0.2f), new("Wave", 0.3f)])
            );
            var screen = holder.AddComponent<WavingScreen>();
            screen.Show(() => _reports.Add("shown"), null);
            for (var frame = 0; frame < 20; frame++, Frame())
            {
                if (frame == moment)
                {
                    screen.Wave();
                }

                if (_reports.Count == 1 && !screen.IsBusy)
                {
                    screen.Hide(() => _reports.Add("hidden"));
                }
            }

            Assert.Equal(["shown", "hidden"], _reports);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void ItsCallbacksMayHideAScreenAndShowItAgain(int minimumLoops)
    {
        var holder = new SceneObject("Screen");
        holder.AddComponent<ClipPlayer>(static player =>
            player.Clips.AddRange([new("Start", 0.2f), new("Cycle", 0.2f, isLooping: true), new("End", 0.2f)])
        );
        var screen = holder.AddComponent<AnimatedLoadingScreen>(screen => screen.MinimumLoops = minimumLoops);
        // The second Show starts inside the callback of Hide, so the end of hiding must not switch
        // the screen off again. With one loop this takes 2 + 2 + 2 + 2 = 8 frames, with none 6, so
        // 12 are enough.
        screen.Show(() => screen.Hide(() => screen.Show(() => _reports.Add("shown again"), null)), null);
        Frames(12);
        Assert.Equal(["shown again"], _reports);
        Assert.Equal((true, false), (holder.IsActive, screen.IsBusy));
    }

    [Fact]
    public void AnAnimatedScreenStandsStillWithTheGame()
    {
        var holder = new SceneObject("Screen");
        holder.AddComponent<ClipPlayer>(static player => player.Clips.Add(new AnimationClip("Start", 0.2f)));
        var screen = holder.AddComponent<AnimatedLoadingScreen>();
        screen.Show(() => _reports.Add("shown"), null);
        PauseManager.Instance.Pause();
        // Ten times the length of the clip, so an empty list shows that the pause held it back.
        Frames(20);
        Assert.Empty(_reports);
        PauseManager.Instance.Resume();
        Frames(7);
        Assert.Equal(["shown"], _reports);
    }

    [Theory]
    [InlineData(LoadingScreenMode.Camera)]
    [InlineData(LoadingScreenMode.RenderTexture)]
    public void TheKeptPictureStaysWhileEverythingBeneathChanges(LoadingScreenMode mode)
    {
        UseGraphics(64, 64);
        var camera = new SceneObject("Camera").AddComponent<Camera>(static camera =>
            (camera.ClearMode, camera.BackgroundColor) = (ClearMode.Color, Color.FromHex("FF0000"))
        );
        // Off from the start, so the test can tell whether the screen gives back just the cameras
        // that it switched off itself.
        var idle = new SceneObject("Idle").AddComponent<Camera>(static camera => camera.IsEnabled = false);
        var screen = new SceneObject("Screen").AddComponent<ScreenBufferLoadingScreen>(screen => screen._mode = mode);
        Frame();
        screen.Show(() => _reports.Add("shown"), null);
        Assert.Empty(_reports);
        Frames(2);
        Assert.Equal(["shown"], _reports);

        camera.BackgroundColor = Color.FromHex("00FF00");
        Frames(3);
        // The camera would clear to green by now, so red shows that the kept picture covers it.
        Assert.Equal(new Color32(255, 0, 0, 255), Middle());
        screen.Hide(null);
        Frames(2);
        Assert.Equal(new Color32(0, 255, 0, 255), Middle());
        Assert.Equal((true, ClearMode.Color), (camera.IsEnabled, camera.ClearMode));
        Assert.False(idle.IsEnabled);

        // Hides from within the callback of Show; the camera must come back on this path too.
        screen.Show(() => screen.Hide(null), null);
        Frames(2);
        Assert.True(camera.IsEnabled);

        // Row 32 and column 32 of a picture 64 pixels wide, which is index 2080.
        static Color32 Middle() => Graphics.ReadPixels()[32 * 64 + 32];
    }

    [Fact]
    public void AKeptPictureGoesWithItsScreen()
    {
        UseGraphics(64, 64);
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        var screen = new SceneObject("Screen").AddComponent<ScreenBufferLoadingScreen>();
        screen.Show(null, null);
        Frames(2);
        Assert.False(camera.IsEnabled);
        // Destroyed without a call to Hide, so the screen has to give the camera back as it goes.
        EngineObject.DestroyNow(screen.SceneObject);
        Assert.True(camera.IsEnabled);
    }

    /// <summary>Also plays a clip that it may not have.</summary>
    private sealed class WavingScreen : AnimatedLoadingScreen
    {
        public void Wave() => PlayAnimation("Wave");

        protected override void OnShown()
        {
            base.OnShown();
            // In the first test the player lacks this clip, and the request must not change the
            // timing. In the second it cuts in as soon as the screen is shown.
            Wave();
        }
    }
}
