/*
 * Plays races through the game's real screens, from the versus screen to the finish, the menu or
 * the next round. A test opens the versus screen, waits for a phase of the race, then taps like a
 * child or moves a train over the line with CrossLine. It reads the outcome from the trains, the
 * views and the voiceover events. Handlers on those events are removed within the test that adds
 * them.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Races;

public class WholeRaceTests : RealRaceTest
{
    [Fact]
    public void TwoTapsASecondBeatTheFirstRivalsWhoTapBoostAndJump()
    {
        const int Races = 10;
        var wins = 0;
        for (var seed = 1; seed <= Races; seed++)
        {
            // The race number is the seed, so the ten races differ from each other but repeat from
            // run to run.
            Dice.Seed(seed);
            // Against a child who has not boosted yet, the computer does not boost either.
            Preferences.SetFloat("PlayerBoostScore", 1);
            OpenVersusScreen();
            WaitForPhase(eRaceStateId.START);
            var rivalStates = new HashSet<string?>();
            DriveUntil(
                () =>
                {
                    // The stop condition doubles as a sampler: each check notes the rival's state
                    // before it asks whether the race has ended.
                    rivalStates.Add(StateOf(Rival));
                    return Phase == "END";
                },
                tapsPerSecond: 2
            );
            wins += Race.Winner == Child ? 1 : 0;
            Assert.Superset(new HashSet<string?> { "TAP", "BOOST", "AUTOPILOT" }, rivalStates);
            QuitGame();
        }

        // A lost race adds nothing to the count, so the child may lose two of the ten at most.
        Assert.InRange(wins, 8, Races);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheContentFillsEveryFieldOfARace()
    {
        OpenVersusScreen();
        WaitForPhase(eRaceStateId.RACING);
        Assert.Empty(ForgottenFields.Find());
    }

    [Fact]
    public void AChildWhoNeverTapsIsToldHow()
    {
        OpenVersusScreen();
        WaitForPhase(eRaceStateId.RACING);

        // Listening starts only once the race is running, so lines from the countdown cannot
        // satisfy the test. The 20 seconds then pass without a tap.
        var heard = new List<string?>();
        VoiceoverManager.VoiceoverStarted += Hear;
        Play(20);
        VoiceoverManager.VoiceoverStarted -= Hear;

        Assert.True(Rival.TotalDistance > Child.TotalDistance + 100);
        Assert.Contains(heard, static line => line?.Contains("FTUX_ACCELERATION_HINT_1") == true);

        // A line without a resource is noted as null instead of throwing, which is why the search
        // above allows for null.
        void Hear(ManagedVoiceover line) => heard.Add(line.Resource.OrNull()?.ResourceName);
    }

    [Fact]
    public void TheFlyByCanBeSkippedFromTheSecondVisitOn()
    {
        // This is a function because each race has its own scene services. A value kept from the
        // first race would be out of date after QuitGame.
        var hud = () => GameSceneServices.Instance!.GameUIService;
        OpenVersusScreen();
        WaitForPhase(eRaceStateId.PREVIEW);
        Play(2);
        Assert.NotEqual(EliteUIPanel.ePanelStatus.SHOWN, hud().SkipPanel.CurrentStatus);
        WaitForPhase(eRaceStateId.START);
        QuitGame();

        OpenVersusScreen();
        WaitForPhase(eRaceStateId.PREVIEW);
        Play(2);
        // The second tap must do no harm: the start phase still has to come within a second, with
        // the white screen hidden and no errors.
        Tap("Skip");
        Tap("Skip");

        WaitForPhase(eRaceStateId.START, seconds: 1);
        Play(1);
        Assert.Equal(WhiteScreenController.eWhiteScreenStatus.HIDDEN, hud().WhiteScreenController.CurrentStatus);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheCountdownLetsTheLineBeforeItFinish()
    {
        OpenVersusScreen();
        CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse("es");
        SaveManager.Instance.Save(GameConstants.SavingManagerRelated.FTUX_INITIAL_BOOST_KEY, false);
        var begins = new Dictionary<string, double>();
        VoiceoverManager.VoiceoverStarted += Hear;
        WaitForPhase(eRaceStateId.START);
        Play(3);
        VoiceoverManager.VoiceoverStarted -= Hear;

        var ready = CustomVOController.GetClipLength("RACESTART_COUNTDOWN_READY");
        // The "3" may start only when the whole READY clip has played, and at most a tenth of a
        // second later. A clip of 0.8 seconds allows 0.8 to 0.9.
        Assert.InRange(begins["RACESTART_COUNTDOWN_3"] - begins["RACESTART_COUNTDOWN_READY"], ready, ready + 0.1f);

        // The indexer overwrites, so a line that starts twice keeps its later time.
        void Hear(ManagedVoiceover line) => begins[line.Resource.ResourceName] = Mixer.Time;
    }

    [Fact]
    public void TheWinnerOfTwoIsCongratulatedToTheEnd()
    {
        StartRaceForTwo("Race", QualityTier.High);
        CoreServices.Get<ILocalizationService>()!.Locale = Locale.Parse("nl");
        var heard = new List<float>();
        VoiceoverManager.VoiceoverEnded += Hear;
        // The child crosses the line again and again until the phase is END, so the test needs no
        // number of laps.
        while (Phase != "END")
        {
            CrossLine(Child);
            Play();
        }

        // The handler stays until the next view is there, because the congratulations may still be
        // playing after the race has ended.
        WaitForView("TWO_PLAYER_SELECTION");
        VoiceoverManager.VoiceoverEnded -= Hear;
        Assert.Equal(2, heard.Count);
        Assert.All(heard, static share => Assert.True(share >= 1, $"Cut off after {share:P0}"));

        void Hear(ManagedVoiceover line)
        {
            if (line.Resource.ResourceName.StartsWith("RACING_FINISH"))
            {
                // The share is 1 for a line played in full. One stopped after 1.5 of 3 seconds
                // gives 0.5 and fails.
                heard.Add(line.PlaybackTime / line.PlaybackDuration);
            }
        }
    }

    [Fact]
    public void TheLampsCountDownAndTheBannersWaitUntilTheTrainsHaveLeft()
    {
        OpenVersusScreen();
        WaitForPhase(eRaceStateId.START);
        var lamps = new List<RaceGate.eLightState>();

        DriveUntil(
            () =>
            {
                lamps.Add(RaceUtilities.Instance!.RaceGate!.CurrentState);
                return Phase == "RACING";
            },
            tapsPerSecond: 4
        );

        // The samples repeat each state many times, and Distinct reduces them to the order of
        // first appearance. The lamps must therefore pass through every state except the first, in
        // ascending order and without a gap.
        Assert.Equal(Enum.GetValues<RaceGate.eLightState>()[1..], lamps.Distinct());
        Assert.Null(Find("BannerRed"));
        // The banners are absent when racing begins and appear while the trains drive on. Crossing
        // the line must take them away again.
        DriveUntil(() => Find("BannerRed") != null && Find("BannerViolet") != null, tapsPerSecond: 4);
        CrossLine(Child);
        Assert.Null(Find("BannerRed"));
    }

    [Theory]
    [InlineData("track")]
    [InlineData("train")]
    [InlineData("boost")]
    public void WhatCannotBeLoadedLeadsBackToTheTitleOnce(string missing)
    {
        const string Wagon = "Prefabs/Wagons/Visuals/PeldorWagon";
        OpenVersusScreen();
        // Kept because the second attempt, which starts from the menu, sets the same rival again.
        var rival = Run.TrainData2;
        // Each case breaks another step of loading: the track's scene throws when it is built, the
        // wagon's prefab is gone, or each boost effect throws when it is requested.
        if (missing == "track")
        {
            Scenes.Register("FunnelTunnel", static () => new BrokenScene());
        }
        else if (missing == "train")
        {
            Resources.Withdraw(Wagon);
        }
        else
        {
            foreach (var path in TrainVFXController.BOOST_TO_TRAIN_VFX_TEMPLATE.Values)
            {
                Resources.Register(path, static () => throw new MissingResourceException("Textures/Gust"));
            }
        }

        try
        {
            // The first attempt must end in the menu without a failure of the application. The
            // second attempt, with the same content still broken, must report one.
            WaitForView("MAIN_MENU");
            Assert.Null(Application.Failure);
            Run.TrainData2 = rival;
            Flow.TriggerAction(GameConstants.GO_TO_GAMESCENE);
            WaitUntil(static () => Application.Failure is not null, seconds: 20);
        }
        finally
        {
            // The content is registered again even when an assertion above fails, so that the
            // broken entries do not stay behind.
            Resources.RegisterAll(typeof(Content.GameStart).Assembly);
        }

        Assert.Contains(Errors, static error => error.Contains("could not be loaded") || error.Contains("is missing"));
        Assert.Null(Find("VS"));
    }

    [Fact]
    public void TheRivalEasesForAChildWhoLosesAndTriesAgainAtOnce()
    {
        OpenVersusScreen();
        Run.RivalLevel = 6;
        // Both races are driven at level 6, since one loss only starts a streak. The second loss
        // lowers the offset by one, so the third race has level 5.
        for (var losses = 0; losses < 2; losses++)
        {
            WaitForPhase(eRaceStateId.RACING);
            Assert.Equal("Level 6", Rival.EngineRacingStats.RivalLevelDifficulty!.LevelName);
            // The rival crosses a second before the child, which makes the race a loss.
            CrossLine(Rival);
            Play(1);
            CrossLine(Child);
            WaitUntil(static () => FindShown("AgainRound") != null);
            Play(1);
            Tap("AgainRound");
            WaitForPhase(eRaceStateId.START);
        }

        Assert.Equal("Level 5", Rival.EngineRacingStats.RivalLevelDifficulty!.LevelName);
    }

    [Fact]
    public void LeavingARaceTakesItsTrackLightAndSoundsAlong()
    {
        OpenVersusScreen();
        WaitForPhase(eRaceStateId.RACING);
        // Leaves while the child is on autopilot and time is slowed, so that the time scale really
        // has something to restore.
        DriveUntil(() => StateOf(Child) == "AUTOPILOT" && Time.Scale < 1, tapsPerSecond: 6);
        var raceLight = Ambience.Current;
        Assert.NotNull(raceLight);

        Tap("Pause");
        Play(1);
        Tap("OtherTrain");
        WaitForView("PLAYER_SELECTION");

        // The selection scene has a light of its own.
        Assert.NotEqual(raceLight, Ambience.Current);
        Assert.Equal((null, 1), (Scenes.Find("FunnelTunnel"), Time.Scale));
        Assert.DoesNotContain(
            Scenes.FindComponents<LoopingSFX3DHandler>(),
            static loop => loop.LoopingAudioSource.IsPlaying
        );
        Assert.False(AudioManager.Instance.MusicSource1.GetComponent<AudioLowPassFilter>()!.IsEnabled);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Throws only when it is built, so registering it succeeds and the failure comes while the
    /// race loads.
    /// </summary>
    private sealed class BrokenScene : SceneRecipe
    {
        protected override void Build() => throw new MissingResourceException("Models/Scenery/Snail");
    }
}
