/*
 * Runs the game against a local test server and checks when ads appear, why they are refused and
 * what telemetry they leave. StartServed starts a session, helpers such as VisitCollection and
 * StartRace lead to a place that requests an ad, and CloseAd or ExpectRefusal checks the outcome.
 * The tests share a clock that is moved by hand and the text of the ad console, which is cleared
 * where older lines could be mistaken for new ones.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.Races;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game.Tests.GrownUps;

/// <summary>Plays the whole game against the development server, and reads the log of the ad console.</summary>
public sealed class ServedAdTests : RealRaceTest, IDisposable
{
    private readonly TestServer _server;
    private readonly TelemetryListener _analytics = TelemetryListener.Begin();
    /// <summary>
    /// The tests' own time, which LetTheGapPass and CloseAd move forward. It carries over when the
    /// game is started again within a test.
    /// </summary>
    private DateTime _now = new(2030, 5, 5, 12, 0, 0, DateTimeKind.Utc);

    public ServedAdTests()
    {
        _server = new TestServer();
        Application.IsDevelopmentBuild = true;
    }

    /// <summary>
    /// Put together anew at each reading, so a condition that waits on it sees lines added since.
    /// </summary>
    private static string Console => string.Join('\n', AdvertisementConsole.Lines.Select(static line => line.Log));

    /// <summary>
    /// Hides the base method instead of overriding it. Because the class names IDisposable again,
    /// xUnit's call through the interface arrives here. The game is cleaned up first, while the
    /// server still answers.
    /// </summary>
    public new void Dispose()
    {
        base.Dispose();
        _server.Dispose();
    }

    internal static void AwaitAd() => AwaitWithAds(TavroNetworkHubAdService.MoreTavroHubIsShowing);

    /// <summary>
    /// Plays until the condition holds. Game time is stopped while an ad loads, so that nothing times out.
    /// </summary>
    private static void AwaitWithAds(Func<bool> holds) =>
        Await(() =>
        {
            if (AdvertisementHelper.CurrentProcessingAdService is null)
            {
                Play();
            }

            return holds();
        });

    [Fact]
    public void FromTheSecondRunEachLocationHasItsAdAndEachRefusalItsReason()
    {
        // The first run gets no launch ad. Quitting and starting again makes the second run, in
        // which the same location is served.
        StartServed();
        ExpectRefusal("Location Launch failed not first launch");
        QuitGame();

        StartServed();
        WaitForView(LANDING_PAGE);
        Play(1);
        Tap("Play");
        CloseAd("Launch", "INTERSTITIAL");
        // This visit comes too soon after the launch ad and is refused by the timer. The same
        // visit succeeds once the clock has moved by 60 seconds.
        VisitCollection();
        ExpectRefusal("Location HomeButton failed Global Timer Check");
        LetTheGapPass();
        VisitCollection();
        CloseAd("HomeButton", "INTERSTITIAL");

        LetTheGapPass();
        Tap("OnePlayer");
        StartRace();
        // The order at the line decides the race. With the rival first, the child loses and the
        // end menu requests the ad; further down the child wins and the payoff brings a video.
        CrossLine(Rival);
        CrossLine(Child);
        CloseAd(AD_LOCATION_END_RACE_MENU, "INTERSTITIAL");

        LetTheGapPass();
        WaitUntil(static () => FindShown("OtherTrain") != null);
        Play(1);
        Tap("OtherTrain");
        CloseAd(AD_LOCATION_CHARACTER_SELECTION, "INTERSTITIAL");

        LetTheGapPass();
        StartRace();
        CrossLine(Child);
        WaitForView(MISSION_SELECTION_VIEW_KEY);
        CloseAd(AD_LOCATION_RACE_PAYOFF, "VIDEO");

        Assert.Equal(5, TavroNetworkService.UserTelemetry!.TotalAdsSeen);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The screen that requested the ad stays the current one for a while after the child has chosen.
    /// </summary>
    [Theory]
    [InlineData("Rival", GAME_SCENE_VIEW_KEY)]
    [InlineData("AgainRound", GAME_SCENE_VIEW_KEY)]
    [InlineData("Confirm", MISSION_SELECTION_VIEW_KEY)]
    [InlineData("OnePlayer", PLAYER_SELECTION_VIEW_KEY)]
    public void AnAdThatComesLateDoesNotCoverTheNextScreen(string button, string nextView)
    {
        StartServed();
        QuitGame();
        StartServed();
        WaitForView(LANDING_PAGE);
        Play(1);
        Tap("Play");
        CloseAd("Launch", "INTERSTITIAL");
        LetTheGapPass();
        Tap("OnePlayer");
        if (button == "OnePlayer")
        {
            WaitForView(PLAYER_SELECTION_VIEW_KEY);
            Play(1);
        }
        else
        {
            StartRace();
        }

        var isServed = new TaskCompletionSource();
        // Holds back every answer of the server until isServed is completed, so the ad is still
        // loading when the child taps. It must be in place before the steps below request the ad.
        HttpRequest.Exchange = async (request, cancellation) =>
        {
            await isServed.Task;
            return await HttpRequest.AskServer(request, cancellation);
        };
        // Removes the lines of the launch ad, so that the messages awaited below belong to the
        // late one.
        AdvertisementConsole.ClearConsole();
        // Each case leads to the screen on which its button is shown: a won race, a lost one, a
        // change of train after pausing, and the way back from the choice of player.
        switch (button)
        {
            case "Rival":
                CrossLine(Child);
                break;
            case "AgainRound":
                CrossLine(Rival);
                CrossLine(Child);
                break;
            case "Confirm":
                Play(0.5f);
                Tap("Pause");
                Play(0.5f);
                Tap("OtherTrain");
                WaitForView(PLAYER_SELECTION_VIEW_KEY);
                Play(2);
                break;
            default:
                Press(Key.Escape);
                break;
        }

        WaitUntil(() => Console.Contains("Added Request to queue: SHOW_AD") && FindShown(button) != null);
        // The order is the point of the test: the tap chooses the next screen, and only then may
        // the server answer. The request is then dropped, since its view is no longer the current
        // one.
        Tap(button);
        isServed.SetResult();
        AwaitWithAds(static () => Console.Contains("Process next request in Queue SHOW_AD"));
        Assert.Contains("The request view is different from the current view", Console);
        WaitForView(nextView);
        // Gives a wrongly accepted ad the time to appear before its absence is checked.
        Play(2);
        Assert.False(TavroNetworkHubAdService.MoreTavroHubIsShowing());
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheKeyCOnTheLandingPageLeadsToTheConsoleAndItsFilters()
    {
        StartServed();
        QuitGame();
        StartServed();
        WaitForView(LANDING_PAGE);
        Press(Key.C);
        Assert.True(IsOnGui(TavroUserData.Instance.PrivateId));
        TapGui("Ad Console Button");
        TapGui("Close");
        TapGui("Show Ad\nConsole");
        // With this filter the line about the services remains and the one about the helper
        // disappears.
        TapGui("SUCCESS");
        Assert.True(IsOnGui("All services initialized"));
        Assert.False(IsOnGui("Did Initialize AdvertisementHelper"));

        // The console's window covers the play button.
        var play = ScreenPointOf(Find("Play")!);
        // The pointer is moved over the window and a frame is played before the tap, so that the
        // GUI can claim it. The tap must not reach the play button until the console is hidden.
        MoveMouse(play.X, play.Y);
        Play();
        Tap(play);
        Play(1);
        Assert.Equal(LANDING_PAGE, CurrentViewKey);
        TapGui("Hide Ad\nConsole");
        Play(0.1f);
        Tap(play);
        WaitForView(MAIN_MENU_VIEW_KEY);
        Assert.Empty(Errors);

        // Plays first, so that the list of GUI items comes from a fresh frame.
        static bool IsOnGui(string text)
        {
            Play();
            return Gui.Items.Any(item => item.Text == text);
        }
    }

    /// <summary>Starts the game, but opens its first screen only when the ad services have started.</summary>
    private void StartServed()
    {
        SetClock(_now);
        StartGame();
        var start = Scenes.FindComponent<AppInitializer>()!;
        // The action is taken out of the list right after the start, before the game has run it,
        // and is invoked by hand once the console reports the services. Single throws unless there
        // is exactly one such action.
        var firstScreen = start._postInitializationActions!.OfType<FlowPostInitializationAction>().Single();
        start._postInitializationActions = [.. start._postInitializationActions!.Except([firstScreen])];
        AwaitWithAds(static () => !ApplicationServices.IsInstanceNull && Console.Contains("All services initialized"));
        Play(1);
        firstScreen.Invoke();
    }

    private void LetTheGapPass() => SetClock(_now = _now.AddSeconds(60));

    private void VisitCollection()
    {
        Play(1);
        Tap("Collection");
        WaitForView(CARD_COLLECTION_VIEW_KEY);
        Play(1);
        // Cleared just before Escape, the step that requests the ad for HomeButton, so that a
        // refusal found later comes from this visit.
        AdvertisementConsole.ClearConsole();
        Press(Key.Escape);
    }

    private void StartRace()
    {
        WaitUntil(static () => CurrentViewKey == PLAYER_SELECTION_VIEW_KEY);
        Play(2);
        Tap("Confirm");
        WaitForView(MISSION_SELECTION_VIEW_KEY);
        Play(8);
        Tap("Rival");
        WaitForPhase(eRaceStateId.RACING);
    }

    private static void ExpectRefusal(string reason)
    {
        // Waits for the reason to be logged before checking that no ad shows, since an earlier
        // check would pass without proving anything.
        AwaitWithAds(() => Console.Contains(reason));
        Assert.False(TavroNetworkHubAdService.MoreTavroHubIsShowing());
    }

    private void CloseAd(string location, string type)
    {
        var ends = 0;
        AwaitAd();
        Assert.Equal(location, AdvertisementHelper.LocationBeingShown);
        Assert.Contains("CROSSPROMO, CanShowInterstitial : SUCCESS", Console);
        Play(3.5f);
        // The reported duration follows this clock and not the frames played: it is 4, although
        // 3.5 seconds of game time went by.
        SetClock(_now = _now.AddSeconds(4));
        // Subscribed for this one ad and removed again below, because the event is static and a
        // test calls this method several times. A handler left behind would go on counting later
        // ads.
        AdvertisementHelper.OnAdSuccess += Count;
        Tap("WaysOut/Close");
        WaitUntil(static () => !AdvertisementHelper.IsAttemptingToShowAd, 2);
        AdvertisementHelper.OnAdSuccess -= Count;

        Assert.Equal(1, ends);
        // The location is in capitals in the name of the event, as in
        // ADIMPRESSION.INTERSTITIAL.HOMEBUTTON.CROSSPROMO, but keeps its own spelling as a
        // parameter of CompleteAd.
        Assert.Contains($"ADIMPRESSION.{type}.{location.ToUpperInvariant()}.CROSSPROMO", _analytics.Events.Keys);
        var completed = _analytics.Events["CompleteAd"];
        Assert.Equal(
            (type, "CROSSPROMO", location, "4"),
            (completed["ad_type"], completed["provider"], completed["location_name"], completed["duration"])
        );

        void Count() => ends++;
    }
}
