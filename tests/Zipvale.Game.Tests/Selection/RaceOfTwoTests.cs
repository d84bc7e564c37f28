/*
 * Plays the way of two children from the title through the choice of trains and tracks to a race
 * and back, and tests the track carousel on that way. ChooseTrains brings most tests to a track
 * screen at rest, with VOREN chosen on the red side and DUMLO on the violet side. From there they
 * tap, swipe or press Escape, and compare the carousel with the choices kept in Status. Lit cards
 * are read in two ways: by the highlighted rows, and by the render queue of a card's image.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Selection;

public sealed class RaceOfTwoTests : MenuTest
{
    /// <summary>
    /// Looks the carousel up anew at each use, so it works only while the track screen is there.
    /// </summary>
    private static ZVLTrackScrollController Tracks => Shown<ZVLTrackScrollController>("TrackSelection");

    [Theory]
    [InlineData(QualityTier.High)]
    [InlineData(QualityTier.Low)]
    public void TwoChildrenChooseTrainsAndATrackAndRace(QualityTier tier)
    {
        ChooseTrains(tier);
        Assert.Equal((eTrainIDs.VOREN, eTrainIDs.DUMLO), (Status.TrainData1!.TrainID, Status.TrainData2!.TrainID));

        // The point is taken once, so the second tap lands on the same spot whether or not the
        // button is still there. Neither that tap nor Escape may undo or change the choice of the
        // first tap.
        var checkmark = ScreenPointOf(Find("Confirm")!);
        Tap(checkmark);
        Tap(checkmark);
        Press(Key.Escape);
        Assert.Equal(eTrackTypes.FUNNEL_TUNNEL, Status.TrackData!.TrackTypeID);
        WaitForView("GAME_SCENE");

        var taps = 0;
        // Both children tap their Go button every 0.2 seconds until the selection returns. The
        // limit of 300 seconds ends the loop if the race never does, and WaitForView then reports
        // it.
        for (var seconds = 0f; CurrentViewKey != "TWO_PLAYER_SELECTION" && seconds < 300; seconds += 0.2f)
        {
            Play(0.2f);
            taps += TapIfShown("LeftControls/Go", finger: 0) ? 1 : 0;
            taps += TapIfShown("RightControls/Go", finger: 1) ? 1 : 0;
        }

        Assert.True(taps > 100, $"Only {taps} taps were possible.");
        WaitForView("TWO_PLAYER_SELECTION");
        // On the low tier the way back from the race leads through BUFFER, on the high tier it
        // comes straight from the race.
        Assert.Equal(tier == QualityTier.Low ? "BUFFER" : "GAME_SCENE", Flow.LastActiveViewKey);
        var violet = Shown<ZVLCharacterScrollController>("Violet");
        WaitForRest(violet);
        Assert.Equal(eTrainIDs.DUMLO, violet.TrainCard!.TrainID);
        Assert.Empty(Errors);
    }

    [Fact]
    public void AnEarlyCheckmarkTakesNoTrackThatIsPassing()
    {
        StartShowcase("ChooseTwo");
        WaitForView("TWO_PLAYER_SELECTION");
        WaitForRest(Shown<ZVLCharacterScrollController>("Violet"));
        Tap("Red/Confirm");
        Tap("Violet/Confirm");
        WaitForView("TRACK_SELECTION");
        // Four taps at intervals of 0.15 seconds fall within the first 0.6 seconds, while the
        // cards are still turning. They must leave TrackData null, and a tap after the cards rest
        // must still count.
        for (var taps = 0; taps < 4; taps++)
        {
            Tap("Confirm");
            Play(0.15f);
        }

        Assert.Null(Status.TrackData);
        WaitForRest(Tracks);
        Tap("Confirm");
        Assert.Equal(eTrackTypes.FUNNEL_TUNNEL, Status.TrackData!.TrackTypeID);
    }

    [Fact]
    public void TracksTurnOneAtATimeAndTheDirectionBelongsToItsCard()
    {
        ChooseTrains(QualityTier.High);
        // A short swipe to the left moves on by one track, from row 0 to DARING_DOCKS. The tap on
        // the right arrow then leads to row 2, CHILLY_CASTLE, whose toggle may reverse entry 2 and
        // no other of the first eight.
        Swipe(ScreenPointOf(Tracks.SceneObject), new Vector2(-150, 20), frames: 3);
        WaitForRest(Tracks);
        Assert.Equal(eTrackTypes.DARING_DOCKS, Tracks.Track!.TrackTypeID);

        Tap("Right");
        WaitForRest(Tracks);
        Tap(Tracks.GetRow(2).Cards.SceneObject.GetComponentInChildren<UIToggleButton>()!.SceneObject);
        Assert.Equal([2], Enumerable.Range(0, 8).Where(static i => Status.TrackCollection.Tracks[i].IsReversed));

        Tap("Confirm");
        Assert.Equal((eTrackTypes.CHILLY_CASTLE, true), (Status.TrackData!.TrackTypeID, Status.IsReversed));
        Assert.Empty(Errors);
    }

    [Fact]
    public void HoweverFastTracksChangeAtMostTwoASecondLightUp()
    {
        ChooseTrains(QualityTier.High);
        // The last lit row starts at 0, because ChooseTrains leaves row 0 lit and that light must
        // not be counted.
        var (middle, changes, lights, lastLit) = (ScreenPointOf(Tracks.SceneObject), 0, 0, 0);
        for (var i = 0; i < 15; i++)
        {
            var row = Tracks.CurrentScrollItemIndex;
            // The swipes go left and right in turn. Each takes five calls of Play and the loop
            // below seven more, so the 15 swipes span 180 calls, in which at most six lights are
            // allowed.
            Swipe(middle, new Vector2(i % 2 == 0 ? -400 : 400, 0), frames: 3);
            for (var frame = 0; frame < 7; frame++)
            {
                var lit = FindLitRows(Tracks).FirstOrDefault(-1);
                // Counts a light when it appears, not for each frame it stays. With no row lit, -1
                // is remembered, so a card that goes dark and lights up again counts twice.
                lights += lit >= 0 && lit != lastLit ? 1 : 0;
                lastLit = lit;
                Play();
            }

            changes += row != Tracks.CurrentScrollItemIndex ? 1 : 0;
        }

        Assert.Equal(15, changes);
        Assert.InRange(lights, 1, 6);
        Play(0.5f);
        Assert.Equal([Tracks.CurrentScrollItemIndex], FindLitRows(Tracks));
    }

    [Fact]
    public void TheLitCardStaysBelowAPopupAndEscapeLeadsBackToTheTrains()
    {
        ChooseTrains(QualityTier.High);
        var view = Flow.CurrentView!;
        // Reads the render queue of a row's track image. The lit card in the middle has 3005 and
        // is drawn after its neighbours at 3000. It has to fall back to 3000 while a popup is
        // open, and rise again once the popup closes.
        int Queue(int row) =>
            Tracks.GetRow(row).Cards.GetComponentInChildren<TrackCard>()!._trackImage.SharedMaterial!.Queue;
        Assert.Equal((3005, 3000), (Queue(0), Queue(1)));

        Flow.TriggerAction(GameConstants.AGE_GATE_POPUP_KEY);
        WaitUntil(() => view.State == ViewStateId.FocusLost && !Flow.IsBusy);
        Assert.Equal(3000, Queue(0));
        Flow.TriggerAction(GameConstants.FLOW_CLOSE_KEY);
        WaitForView("TRACK_SELECTION");
        Assert.Equal((3005, 3000), (Queue(0), Queue(1)));

        Press(Key.Escape);
        WaitForView("TWO_PLAYER_SELECTION");
        // Going back drops the trains that were chosen, so both children choose again.
        Assert.Null(Status.TrainData1);
        Assert.Empty(Errors);
    }

    private void ChooseTrains(QualityTier tier)
    {
        // Violet moves on by one card, from VOREN to DUMLO, while Red confirms without waiting.
        // Violet confirms after her cards rest, so that DUMLO is in the middle by then. The Escape
        // after both choices must not lead back, and the final wait leaves the first track in the
        // middle.
        Open("TwoPlayers", "TWO_PLAYER_SELECTION", tier);
        var violet = Shown<ZVLCharacterScrollController>("Violet");
        WaitForRest(violet);
        Tap("BelowViolet", finger: 1);
        Tap("Red/Confirm");
        WaitForRest(violet);
        Tap("Violet/Confirm", finger: 1);
        Press(Key.Escape);
        WaitForView("TRACK_SELECTION");
        WaitForRest(Tracks);
    }
}
