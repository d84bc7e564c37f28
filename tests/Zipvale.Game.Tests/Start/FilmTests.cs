/*
 * Tests the films: the splash and intro at the start, and those of the cinema showcase. They
 * follow the current view, the player's normalized time and the logged events to see whether a
 * film runs, waits, is skipped or fails. The recurring rule is that a film can be skipped only
 * after it has been seen, so the order of viewings within a test matters. Focus, locale, pause and
 * broken resources are varied around that.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests;

public sealed class FilmTests : PlayTest
{
    private static readonly Vector2 s_middle = new(640, 360);

    /// <summary>
    /// Use this only while a video view is current; with another kind of view the cast throws.
    /// </summary>
    private static VideoPlayerView Screening => (VideoPlayerView)Flow.CurrentView!;

    [Fact]
    public void TheIntroPlaysOnceAndTheSplashMayBeSkippedFromTheSecondStart()
    {
        // On the first start both films run to their end despite the taps. On the second the
        // splash is skipped and the intro does not play at all.
        Assert.Equal(
            ["Tavro_Started", "Tavro_Completed not skipped", "Game_Started", "Game_Completed not skipped"],
            StartTappingTwice()
        );
        QuitGame();
        Assert.Equal(["Tavro_Started", "Tavro_Completed skipped"], StartTappingTwice());
        Assert.Empty(Errors);
        Assert.DoesNotContain(Logged, static line => line.Contains("twice"));
    }

    [Fact]
    public void TheFirstFilmsWaitForWhoeverHasLookedAway()
    {
        Application.SetFocus(false);
        Screen.StaysAwake = true;
        StartGame();
        Play(20);
        Assert.Equal("SPLASH", CurrentViewKey);

        Application.SetFocus(true);
        WaitUntil(static () => CurrentViewKey == "VIDEO_PLAYER");
        Application.SetFocus(false);
        Play(20);
        // Without focus the film is open but must stay within its first 5%, however long the game
        // runs.
        Assert.InRange(Screening.Player!.NormalizedTime, 0, 0.05f);

        Application.SetFocus(true);
        Play(1);
        Assert.InRange(Screening.Player.NormalizedTime, 0.1f, 0.9f);
        WaitForView("MAIN_MENU", seconds: 15);
        Play(0.5f);
        Assert.Empty(Errors);
        // The film must leave the setting as it found it. The test then resets it, because it is
        // static and would reach other tests.
        Assert.True(Screen.StaysAwake);
        Screen.StaysAwake = false;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFilmThatCannotBePlayedCountsAsItsEnd(bool hasResource)
    {
        StartGame();
        WaitForView("MAIN_MENU");
        // One case has a registered resource without a film set in it, the other a path that was
        // not registered.
        Resources.Register("Videos/Broken", static () => DataAsset.Create<VideoResource>());
        var reference = new AssetReference<VideoResource>(hasResource ? "Videos/Broken" : "Videos/Absent");
        Flow.TriggerAction("GO_TO_INTRO", new() { [VideoView.FlowParameterKeys.VideoResourceReference] = reference });
        // The error has to come first: the main menu is already the current view, so waiting for
        // it alone could succeed before the film was tried.
        WaitUntil(() => Errors.Any());
        WaitForView("MAIN_MENU", seconds: 2);
        Resources.Withdraw("Videos/Broken");
    }

    /// <summary>
    /// Index 0 is also passed as the second argument below, so only the German case shows that a
    /// different track is chosen.
    /// </summary>
    [Theory]
    [InlineData("en", 0)]
    [InlineData("de", 1)]
    [InlineData("ja", 0)]
    public void TheTrackFollowsTheLanguage(string locale, int track)
    {
        OpenCinema();
        CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse(locale);
        Assert.Equal(track, TavroVideoPlayer.GetLocalizedAudioTrackIndex(Screening.Resource, 0));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheSliderSeeksAndKeepsAPause(bool isPaused)
    {
        OpenCinema();
        if (isPaused)
        {
            Tap("Pause");
        }

        var y = ScreenPointOf(Find("Position")!).Y;
        FingerDown(400, y);
        Play(0.1f);
        // The slider is dragged to 640, the middle of the window, which stands for half of the
        // film.
        FingerMove(640, y);
        Play(0.5f);
        // Holding the slider pauses the film in both cases; the release must restore what was
        // before, not simply resume.
        Assert.True(Screening.Player!.IsPaused);
        FingerUp(640, y);
        Play();
        Assert.Equal(0.5, Screening.Player.NormalizedTime, 0.02);
        Assert.Equal(isPaused, Screening.Player.IsPaused);
    }

    [Fact]
    public void EscapeSkipsOnlyWhatHasBeenSeen()
    {
        OpenCinema();
        // During the first viewing Escape has no effect, and the film runs to its end. Only the
        // second viewing can be left, within half a second.
        Press(Key.Escape);
        Play(1);
        Assert.Equal("VIDEO_PLAYER", CurrentViewKey);
        WaitForView("CINEMA");
        Tap("Play");
        WaitForView("VIDEO_PLAYER");
        Press(Key.Escape);
        WaitForView("CINEMA", seconds: 0.5f);
        Assert.Empty(Errors);
    }

    private void OpenCinema()
    {
        StartShowcase("Cinema");
        Tap("Play");
        WaitForView("VIDEO_PLAYER");
        Play(0.5f);
    }

    /// <summary>
    /// Starts the game, taps the first film twice and returns the intro events up to the main menu.
    /// The film must survive the first tap, so only the second can skip it.
    /// </summary>
    private List<string> StartTappingTwice()
    {
        var events = new IntroEvents();
        StartGame();
        TavroTelemetry.AddEventHandler(events);
        WaitForView("VIDEO_PLAYER");
        Play(0.3f);
        Tap(s_middle);
        Play(0.3f);
        Assert.True(Screening.Player!.VideoPlaying);
        Tap(s_middle);
        WaitForView("MAIN_MENU");
        // A copy is returned, so events heard later do not change the result.
        return [.. events.Heard];
    }

    private sealed class IntroEvents : IEventHandler
    {
        public List<string> Heard { get; } = [];

        public void OnEventLogged(string name, IDictionary<string, string>? parameters, bool isWhitelisted)
        {
            // Accepts names of exactly two parts: "Intro.Tavro_Started" gives "Tavro_Started".
            if (name.Split('.') is ["Intro", var what])
            {
                // Without parameters the result is empty, and Trim removes the space left at the
                // end.
                Heard.Add($"{what} {parameters?["result"]}".Trim());
            }
        }
    }
}
