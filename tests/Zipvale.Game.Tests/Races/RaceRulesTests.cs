/*
 * Checks who wins a race, what a win or a loss saves, where the game goes afterwards and how long
 * a boost has to wait. The tests that play a race open the versus screen, set the run and the
 * progress as needed, and wait for the RACING phase. Most then complete laps at once with
 * CrossLine instead of driving, and read the result from the race, its phase or the saved keys.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Races;

public class RaceRulesTests : RealRaceTest
{
    /// <summary>
    /// The presence of this key tells that the win on a track has been saved.
    /// </summary>
    private const string DefeatedKey = "Voren_RecentlyDefeatedTrack";

    /// <param name="crossings">
    /// The order in which the first player (1) and the other train (2) complete laps. A race has two laps.
    /// </param>
    [Theory]
    [InlineData("Race", "121", 1, "END", "END_AUTOPILOT")]
    [InlineData("Race", "211", 1, "END", "END_AUTOPILOT")]
    [InlineData("Race", "1122", 1, "END", "END")]
    [InlineData("Race", "2211", 2, "END_AUTOPILOT", "END")]
    [InlineData("Race", "1221", 2, "END_AUTOPILOT", "END")]
    [InlineData("RaceForTwo", "122", 2, "END_AUTOPILOT", "END")]
    [InlineData("RaceForTwo", "2112", 1, "END", "END")]
    public void WhoFinishesFirstWins(
        string showcase,
        string crossings,
        int winner,
        string firstState,
        string secondState
    )
    {
        OpenVersusScreen(showcase);
        Progress.CogPiecesCollected = 12;
        WaitForPhase(eRaceStateId.RACING);

        // With two laps, 121 makes the child win while the rival still has a lap to go and is put
        // in END_AUTOPILOT. After a computer comes first, the race lasts until the child is home,
        // hence 2211; between two players, 122 ends it at once.
        foreach (var train in crossings)
        {
            CrossLine(train == '1' ? Child : Rival);
        }

        Assert.Equal(2, Run.LapCount);
        Assert.Equal((winner == 1 ? Child : Rival, winner == 1 ? Rival : Child), (Race.Winner, Race.Loser));
        Assert.Equal(("END", firstState, secondState), (Phase, StateOf(Child), StateOf(Rival)));
    }

    [Theory]
    [InlineData("Race", 2, 3, 5, true)]
    [InlineData("Race", 2, 4, 4, false)]
    [InlineData("Race", 0, 5, 5, true)]
    [InlineData("RaceForTwo", 2, 3, 3, false)]
    public void AWinIsSavedAtTheLineUnlessItFillsTheWheel(
        string showcase,
        int reward,
        int wheel,
        int saved,
        bool isTrackSaved
    )
    {
        OpenVersusScreen(showcase);
        Run.CurrentMissionReward = reward;
        // Saved beforehand, so that the load below finds the old count when the win adds nothing;
        // -1 would mean a missing key.
        Progress.CogPiecesCollected = Progress.CogWheelProgression = wheel;
        Progress.SaveAll();
        WaitForPhase(eRaceStateId.RACING);

        CrossLine(Child);

        // A wheel of 3 + 2 = 5 is saved at once, but 4 + 2 = 6 fills it and leaves 4 in the save,
        // and a race for two leaves the 3 untouched.
        Assert.Equal(saved, SaveManager.Instance.Load("Voren_COG_PIECES_COLLECTED", -1));
        Assert.Equal(saved, SaveManager.Instance.Load("Voren_COG_PROGRESSION", -1));
        Assert.Equal(saved > wheel, CogPayoff.WasCogProgressionSavedOnRaceWon);
        Assert.Equal(isTrackSaved, SaveManager.Instance.ContainsKey(DefeatedKey));
    }

    [Fact]
    public void AComputerThatFinishesFirstWaitsForTheChildAndAgainStartsWithoutTheFlyBy()
    {
        OpenVersusScreen();
        Progress.CogPiecesCollected = 12;
        WaitForPhase(eRaceStateId.RACING);

        CrossLine(Rival);
        CrossLine(Rival);
        Play(5);
        Assert.Equal("RACING", Phase);
        CrossLine(Child);
        CrossLine(Child);
        WaitUntil(() => Find("AgainRound") != null);

        Assert.Equal((true, false), (Saved("LAST_MISSION_FAILED"), Saved("FREE_LOOP_COMPLETED")));
        Assert.Equal(12, Progress.CogPiecesCollected);
        Assert.False(SaveManager.Instance.ContainsKey(DefeatedKey));
        Assert.True(AudioManager.Instance.IsLoopingSFXPlaying(RaceController.AMBIENT_ENDING_SFX_TAG));

        Play(1);
        Tap("AgainRound");
        WaitForPhase(eRaceStateId.START, seconds: 1);

        Assert.Equal((null, 0, 1), (Race.Winner, Child.TotalDistance, Time.Scale));
        Assert.False(AudioManager.Instance.IsLoopingSFXPlaying(RaceController.AMBIENT_ENDING_SFX_TAG));

        WaitForPhase(eRaceStateId.RACING);
        // The two laps from before the restart are forgotten, so one crossing is not yet a win.
        CrossLine(Child);
        Assert.Null(Race.Winner);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABoostOverTheLineDoesNotComeBackBesideTheButtons(bool wins)
    {
        OpenVersusScreen();
        // Without a reward the winning case also ends at the AgainRound button that is looked for
        // below.
        Run.CurrentMissionReward = 0;
        WaitForPhase(eRaceStateId.RACING);
        Child.SetState(eTrainStateID.BOOST);

        CrossLine(wins ? Child : Rival);
        CrossLine(Child);
        Play(25);

        Assert.NotNull(Find("AgainRound"));
        Assert.False(Child.PlayerRaceUI!.PlayerControls.BoostButtonPanel.IsShownOrShowing);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(72, false)]
    public void AWinLeadsToThePayoffUnlessTheCardIsFoil(int pieces, bool paysOff)
    {
        OpenVersusScreen();
        Progress.CogPiecesCollected = pieces;
        WaitForPhase(eRaceStateId.RACING);

        // Laps are completed until there is a winner, so the test does not depend on how many the
        // race has.
        while (Race.Winner == null)
        {
            CrossLine(Child);
        }

        WaitUntil(() => paysOff ? CurrentViewKey == "CARD_EVOLUTION" : Find("AgainRound") != null);
        Assert.Equal((false, true), (Saved("LAST_MISSION_FAILED"), Saved("FREE_LOOP_COMPLETED")));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The reduction begins with a step: a gap of 199 gives nothing, and 200 gives 2 seconds at
    /// once.
    /// </summary>
    [Theory]
    [InlineData(199, 0)]
    [InlineData(200, 2)]
    [InlineData(650, 6)]
    public void TheWiderTheGapTheSoonerTheBoost(float gap, float seconds) =>
        Assert.Equal(seconds, RubberbandController.GetBoostCooldownReduction(gap));

    [Theory]
    [InlineData(0, 12)]
    [InlineData(2000, 6)]
    public void TheChildWhoIsBehindWaitsLessForItsBoost(float gap, float seconds)
    {
        OpenVersusScreen("RaceForTwo");
        WaitForPhase(eRaceStateId.RACING);
        // The gap is made by raising the counter directly, without driving. Even 2000 takes only 6
        // of the 12 seconds off.
        Child._totalDistance += gap;
        Play(1.9f);
        var controls = Rival.PlayerRaceUI!.PlayerControls;
        controls.StartBoostTimer(12);
        var start = Time.Now;

        WaitUntil(() => controls.IsBoostReady);

        Assert.Equal(seconds, Time.Now - start, 0.3f);
    }
}
