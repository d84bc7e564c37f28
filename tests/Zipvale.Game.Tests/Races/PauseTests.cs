/*
 * Interrupts real races with the pause menu, popups, the back key and a lost focus, and checks
 * that they stay halted, resume after a countdown and leave nothing behind when left. The tests
 * act through taps, keys and flow actions and read the outcome mainly from RaceState, IsPaused and
 * IsMenuShown. The random test stores its trains and track in _choice, then repeats DoAnything,
 * re-enters with EnterAgain when the race has been left, and calls AssertThatTheRaceCanGoOn to
 * prove that play can resume. AssertLeftCleanly checks what an exit must restore.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Races;

public sealed class PauseTests : HudTest
{
    /// <summary>
    /// Must be set before EnterAgain runs, which writes these two trains and this track back into
    /// the run.
    /// </summary>
    private (ZVLTrainDataItem?, ZVLTrainDataItem?, ZVLTrackDataItem?) _choice;

    /// <summary>All audible loops except the music.</summary>
    private static List<AudioSource> SoundingLoops =>
        [
            .. Scenes
                .FindComponents<AudioSource>()
                .Where(static source =>
                    source is { IsPlaying: true, IsLooping: true, IsMuted: false, Volume: > 0 }
                    && !source.Clip!.Name.Contains("Music")
                ),
        ];

    [Fact]
    public void NothingCountsOrMovesUntilTheCountdownHasEndedThePause()
    {
        StartRacing();
        var analytics = TelemetryListener.Begin();
        MakeBoostReady(Hud.PlayerOneRaceUI);
        var inputs = Listen(Hud.PlayerOneRaceUI);
        // The points are read while the buttons rest in the race, because the taps during and
        // after the pause must hit these same places.
        var (go, boost) = (ScreenPointOf(Find("Go")!), ScreenPointOf(Find("Boost")!));
        FingerDown(go.X, go.Y, 1);
        KeyDown(Key.A);
        Play();

        Pause();
        var distance = Race.TrainControllerLeft!.TotalDistance + Race.TrainControllerRight!.TotalDistance;
        // Go and the A key were pressed before the pause and are let go inside it; neither half
        // may count as an input.
        FingerUp(go.X, go.Y, 1);
        KeyUp(Key.A);
        Play(2);
        Tap("Play");
        Tap(boost);
        Array.ForEach([Key.Space, Key.Up], Press);
        Play(3);

        // Three seconds after Play the countdown is still running, so the taps and keys above were
        // lost; 0.7 seconds later the same taps count.
        Assert.True(IsPaused);
        Assert.Empty(inputs);
        Assert.Equal(distance, Race.TrainControllerLeft.TotalDistance + Race.TrainControllerRight.TotalDistance);
        Play(0.7f);
        Tap(go);
        Tap(boost);
        Assert.Equal([PlayerControls.ePlayerInput.TAP, PlayerControls.ePlayerInput.BOOST], inputs);
        Assert.True(FTUXUtilities.PlayedPauseMenuFTUX);
        Assert.Equal("VOREN", analytics.Events["Race.PauseTapped"]["name"]);
        Assert.Equal(["2", "second", "return"], analytics.Events["close_pause_menu_individual"].Values.Take(3));
    }

    [Fact]
    public void ARaceWaitsUnderAPopupWhichTakesTheTouches()
    {
        StartRacing();
        FlowManager.Instance.TriggerAction(GameConstants.GO_TO_RETURNING_USERS_POPUP);
        WaitForView("RETURNING_USERS_POPUP");
        Play(1);

        Tap(ScreenPointOf(Find("Play")!));

        WaitForView("GAME_SCENE", seconds: 1);
        // Had the tap reached the Play button under the popup, the countdown would be over after
        // these four seconds.
        Play(4);
        Assert.True(IsPaused);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APopupOverARaceMayCloseOrLeadToAnotherScreen(bool isMenuOpen)
    {
        StartRacing();
        if (isMenuOpen)
        {
            Pause();
        }

        Flow.TriggerAction(GameConstants.GO_TO_RETURNING_USERS_POPUP);
        WaitForView("RETURNING_USERS_POPUP");
        Press(Key.Escape);
        WaitForView(GameConstants.GAME_SCENE_VIEW_KEY, seconds: 1);
        Play(0.4f);
        Assert.True(IsPaused && IsMenuShown);
        // A single handler means that the popup has removed its own and the race has not added a
        // second.
        Assert.Single(Flow.BackButtonReleasedAction()!.GetInvocationList());

        Flow.TriggerAction(GameConstants.GO_TO_RETURNING_USERS_POPUP);
        WaitForView("RETURNING_USERS_POPUP");
        Flow.TriggerAction(GameConstants.GO_TO_MAIN_MENU);
        AssertLeftCleanly();
        Assert.True(CameraManager.Instance.MainCamera!.IsEnabled);
        Assert.Equal(["Initialization", "MainMenu"], Scenes.All.Select(static scene => scene.Name));
    }

    [Fact]
    public void TheCountdownAfterAPauseBeginsWithThree()
    {
        StartRacing();
        Play(30);
        Pause();
        var heard = new List<string>();
        VoiceoverManager.VoiceoverStarted += Hear;
        Tap("Play");
        Play(1);
        // The event is static, so a handler left on it would outlive this test.
        VoiceoverManager.VoiceoverStarted -= Hear;

        Assert.Equal(["RACESTART_COUNTDOWN_3"], heard);

        void Hear(ManagedVoiceover line) => heard.Add(line.Resource.ResourceName);
    }

    [Fact]
    public void ASecondPauseInTheCountdownLosesNeitherSoundNorSlowMotion()
    {
        StartRacing();
        DriveUntil(static () => Race.TrainControllerLeft!.TotalDistance > 300, Key.Space);
        GameSceneServices.Instance!.TimeScaleService.SetTimeScale(0.3f, 0);
        var loops = SoundingLoops;

        Pause();
        // The menu and the countdown run at normal speed, so 0.3 has to be remembered through both
        // pauses and come back at the end.
        Assert.Equal(1, Time.Scale);
        Assert.NotEmpty(loops.Except(SoundingLoops));
        Tap("Play");
        Play(1);
        // Focus is lost one second into the countdown; the four seconds that follow would
        // otherwise have finished it.
        Application.SetFocus(false);
        Play(4);
        Application.SetFocus(true);
        Assert.True(IsPaused && IsMenuShown);
        Play(0.4f);
        Tap("Play");
        WaitUntil(static () => !IsPaused);

        Assert.Equal(0.3f, Time.Scale);
        // Loops that are gone or have stopped in the meantime are left out; those still playing
        // must be audible again, neither muted nor at volume 0.
        Assert.Empty(loops.Where(static loop => loop != null && loop.IsPlaying).Except(SoundingLoops));
    }

    [Fact]
    public void TheBackButtonHasOneMeaningInEachPhase()
    {
        StartRacing();

        Press(Key.Escape);
        Assert.True(IsMenuShown);
        Play(0.4f);
        Tap("Play");
        // Two seconds on either side of the back key make four, longer than one countdown, so a
        // race that is still paused proves that it began anew.
        Play(2);
        Press(Key.Escape);
        Play(2);
        Assert.True(IsPaused && !IsMenuShown, "Back begins the countdown anew, and does not leave.");
        WaitForRacing();
        Assert.Single(Flow.BackButtonReleasedAction()!.GetInvocationList());
        Press(Key.Escape);
        Press(Key.Escape);

        WaitForView("PLAYER_SELECTION");
        Assert.False(IsPaused);
        Assert.Empty(Errors);
    }

    [Fact]
    public void MinimisingHoldsTheFirstCountdownAndOpensTheMenuInTheRace()
    {
        StartShowcase("Race");
        WaitUntil(static () => RaceState == "START");
        Play(2);

        // The two seconds before and the two after do not end the START phase; the ten in between
        // must not count.
        Application.SetPaused(true);
        Play(10);
        Assert.False(IsMenuShown);
        Application.SetPaused(false);
        Play(2);
        Assert.Equal("START", RaceState);

        WaitForRacing();
        Application.SetPaused(true);
        Application.SetPaused(false);
        Assert.True(IsPaused && IsMenuShown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheVersusScreenWaitsForWhoeverHasLookedAway(bool isRaceLoading)
    {
        StartShowcase("Race");
        // Focus is lost either as soon as the versus screen shows or once the game scene already
        // exists behind it.
        WaitUntil(() => isRaceLoading ? Scenes.FindComponent<GameSceneView>() != null : Find("VS") != null);
        Application.SetFocus(false);
        Play(15);
        Assert.NotNull(Find("VS"));
        Assert.Null(RaceState);

        Application.SetFocus(true);
        WaitUntil(static () => RaceState == "PREVIEW", 5);
        WaitForRacing();
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("Again")]
    [InlineData("AgainRound")]
    public void ARestartWaitsForWhoeverHasLookedAwayAndSilencesTheRaceBefore(string button)
    {
        StartRacing();
        if (button == "Again")
        {
            MakeBoostReady(Hud.PlayerOneRaceUI);
            Tap("Boost");
            Pause();
        }
        else
        {
            TrainController[] trains = [Race.TrainControllerLeft!, Race.TrainControllerRight!];
            // False sorts before true, so the computer finishes first and the child loses; a win
            // could lead to the payoff screen instead of AgainRound.
            Array.ForEach([.. trains.OrderBy(static train => train.IsHuman)], CrossLine);
            WaitUntil(() => FindShown(button) != null);
        }

        var audio = AudioManager.Instance;
        AudioClip[] sounds = [.. audio.SFXSourceList.Where(AudioManager.IsSourcePlaying).Select(static s => s.Clip!)];
        // With no sound playing here, the check after the restart would pass without testing
        // anything.
        Assert.NotEmpty(sounds);
        Tap(button);
        Play(0.1f);
        Application.SetFocus(false);
        Play(15);
        Assert.True(IsPaused);

        Application.SetFocus(true);
        WaitUntil(static () => RaceState == "START", 2);
        Assert.DoesNotContain(sounds, audio.IsSFXPlaying);
        WaitForRacing();
        Assert.Empty(Errors);

        static void CrossLine(TrainController train)
        {
            for (var lap = Services.GameStatusService.LapCount; lap > 0; lap--)
            {
                Race.OnLapCompleted(train.Vehicle!);
            }
        }
    }

    [Fact]
    public void OfTwoButtonsTouchedTogetherOnlyTheFirstCounts()
    {
        StartRacing("RaceForTwo");
        Pause();
        Assert.Null(Find("Lefty"));
        var (again, other) = (ScreenPointOf(Find("Again")!), ScreenPointOf(Find("OtherTrain")!));

        // Both fingers go down before a frame is played, so the game sees them together. START
        // within three seconds shows that Again won, and that neither the second button nor Escape
        // led away.
        FingerDown(again.X, again.Y, 0);
        FingerDown(other.X, other.Y, 1);
        Play();
        FingerUp(again.X, again.Y, 0);
        FingerUp(other.X, other.Y, 1);
        Press(Key.Escape);

        WaitUntil(static () => RaceState == "START", 3);
        WaitForRacing();
        Pause();
        Tap("OtherTrain");
        WaitForView("TWO_PLAYER_SELECTION");
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("Race", QualityTier.High, 1, 120)]
    [InlineData("RaceForTwo", QualityTier.Low, 2, 120)]
    public void PausingRestartingLeavingAndLookingAwayAtRandomBreaksNothing(
        string showcase,
        QualityTier tier,
        int seed,
        int seconds
    )
    {
        StartRacing(showcase, tier);
        var run = Services.GameStatusService;
        _choice = (run.TrainData1, run.TrainData2, run.TrackData);
        // With no reward, a won race ends at AgainRound, which the recovery loop can tap, and not
        // at a payoff.
        run.CurrentMissionReward = 0;
        // The fixed seed repeats the same draws, so adding or removing a call to random shifts the
        // actions that follow.
        var random = new Random(seed);
        // At 60 frames a second, 120 seconds are 7200 frames; those spent on re-entering and
        // recovering count too.
        for (var end = Time.FrameCount + seconds * 60; Time.FrameCount < end; )
        {
            if (RaceState is null)
            {
                EnterAgain();
            }

            DoAnything(random);
            Assert.Empty(Errors);
            if (random.Next(25) == 0)
            {
                AssertThatTheRaceCanGoOn();
            }
        }

        AssertThatTheRaceCanGoOn();
        Pause();
        Tap("OtherTrain");
        AssertLeftCleanly();
    }

    private static void DoAnything(Random random)
    {
        // Of the 40 equally likely draws, 3 toggle the focus, 1 minimises, 2 press Escape, 14 tap
        // a button and 20 drive.
        switch (random.Next(40))
        {
            case < 3:
                Application.SetFocus(!Application.HasFocus);
                break;
            case < 4:
                Application.SetPaused(true);
                Application.SetPaused(false);
                break;
            case < 6:
                Press(Key.Escape);
                break;
            case < 20:
                // Four of the eleven entries are Play, so that a paused race is resumed often
                // enough to go on.
                string[] buttons =
                [
                    "Pause",
                    "Play",
                    "Play",
                    "Play",
                    "Play",
                    "Again",
                    "Lefty",
                    "Skip",
                    "AgainRound",
                    "OtherTrain",
                    "Boost",
                ];
                TapIfInSight(buttons[random.Next(buttons.Length)]);
                break;
            default:
                for (var taps = random.Next(30); taps > 0 && RaceState is not null; taps--)
                {
                    Array.ForEach([Key.A, Key.L, random.Next(2) == 0 ? Key.W : Key.I], Press);
                    Play(0.1f);
                }

                break;
        }

        // The product of two fractions averages a quarter of a second and favours short waits, so
        // actions often follow closely on each other.
        Play(random.NextSingle() * random.NextSingle());
    }

    private static void TapIfInSight(string name)
    {
        // A button can exist while it is off the screen, so being found is not enough.
        if (
            RaceState is not null
            && Find("Hud/" + name).OrNull() is { } button
            && ScreenUtility.IsPointOnScreen(button.Transform.Position, -10)
        )
        {
            Tap(button);
        }
    }

    /// <summary>Taps "Play" or "AgainRound" wherever one is shown, until a race runs again.</summary>
    private void AssertThatTheRaceCanGoOn()
    {
        // A random step may have left the game without focus, and the race would then not resume.
        Application.SetFocus(true);
        Play(0.5f);
        WaitUntil(
            () =>
            {
                if (RaceState is null)
                {
                    EnterAgain();
                }

                Array.ForEach(["Play", "AgainRound"], TapIfInSight);
                // RACING alone also holds during a pause, so the pause, the button and the back
                // handler are checked as well.
                return RaceState == "RACING"
                    && !IsPaused
                    && Hud._pauseButton.IsEnabled
                    && Flow.BackButtonReleasedAction() is not null;
            },
            90
        );
        Assert.Equal(WhiteScreenController.eWhiteScreenStatus.HIDDEN, Hud.WhiteScreenController.CurrentStatus);
    }

    private void AssertLeftCleanly()
    {
        WaitUntil(static () => CurrentViewKey is not ("GAME_SCENE" or "BUFFER") && !Flow.IsBusy);
        Application.SetFocus(true);
        Play(3);
        Assert.Equal((1, false), (Time.Scale, IsPaused));
        Assert.Empty(AudioManager.Instance.LoopingSFXs);
        Assert.Empty(SoundingLoops);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Checks the exit before it starts a new race, and returns as soon as a state exists, which
    /// may be well before RACING.
    /// </summary>
    private void EnterAgain()
    {
        var run = Services.GameStatusService;
        AssertLeftCleanly();
        (run.TrainData1, run.TrainData2, run.TrackData) = _choice;
        Services.LoadingScreenService.Show();
        Play(4);
        Flow.TriggerAction(GameConstants.GO_TO_GAMESCENE);
        WaitUntil(static () => RaceState is not null);
    }
}
