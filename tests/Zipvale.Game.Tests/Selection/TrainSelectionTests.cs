/*
 * Drives the screens on which one or two players choose trains, by taps, swipes, arrows and
 * Escape, and checks that carousel, preview, lit card and stored choice agree. OpenAlone brings
 * the screen for one player to rest, and After runs a touch, waits for rest and makes the common
 * checks before it returns the train in the middle. Tests about moving cards leave out that wait
 * and look at the carousel in the midst of a scroll. A tap on a card beside the middle brings it
 * there, and a tap on the middle card chooses it.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Selection;

public sealed class TrainSelectionTests : MenuTest
{
    /// <summary>
    /// Both properties search below the current selection screen at each use, so they must not be
    /// read after that screen has closed.
    /// </summary>
    private static ZVLCharacterScrollController Cards => Shown<ZVLCharacterScrollController>("PlayerSelection");

    private static CharacterPreview Preview => Shown<CharacterPreview>("PlayerSelection");

    [Fact]
    public void CardsSpinToTheFirstTrainAndFollowArrowsAndTapsAndTheNextVisitOpensAtTheChosenOne()
    {
        // Listening starts before the game does, so that the event sent on leaving the screen is
        // caught.
        var analytics = TelemetryListener.Begin();
        OpenAlone();
        // The spin with which the screen opens ends at the first train and does not count as a
        // scroll.
        Assert.Equal((eTrainIDs.VOREN, 0), (Cards.TrainCard!.TrainID, Cards.NbScrolls));
        Assert.Equal(2, Cards.GetRow(0).FirstAnchor.Transform.LocalScale.X, 0.01);

        // The carousel is a ring: one step above the first train is the last. This step, the one
        // back and the tap on row 1 make the three scrolls that are checked here and in the
        // telemetry.
        Assert.Equal(Services.GameStatusService.TrainCollection.Trains[^1].TrainID, After(() => Tap("Above")));
        Assert.Equal(eTrainIDs.VOREN, After(() => Tap("Below")));
        Assert.Equal(eTrainIDs.DUMLO, After(() => Tap(Cards.GetRow(1).FirstAnchor.SceneObject)));
        Assert.Equal(3, Cards.NbScrolls);
        // Trains that were shown before must be gone from the stage, not just hidden behind the
        // new one.
        Assert.Single(Find("Stage")!.GetComponentsInChildren<TrainVisual>());

        Tap(Cards.GetRow(1).FirstAnchor.SceneObject);
        WaitForView("MISSION_SELECTION");
        Assert.Equal(eTrainIDs.DUMLO, Status.TrainData1!.TrainID);
        Assert.Equal(
            ["main_menu", "race", "dumlo", "copper", "3"],
            new[]
            {
                "entry_point",
                "exit_reason",
                "characters_1_selected",
                "characters_1_tier",
                "number_scroll_character_1",
            }.Select(key => analytics.Events["close_single_race_screen"][key])
        );

        Flow.TriggerAction(GameConstants.GO_TO_PLAYER_SELECTION);
        WaitForView("PLAYER_SELECTION");
        // The preview loads its train some time after the view opens. The first train it shows
        // must already be the chosen one, not the first of the list.
        WaitUntil(static () => Preview.ActiveTrain != null);
        Assert.Equal(eTrainIDs.DUMLO, Preview.ActiveTrain!.TrainID);
        Assert.Equal(eTrainIDs.DUMLO, After(static () => { }));
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheTrainsAreReleasedWhenAPopupLeadsToAnotherScreen()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        foreach (var view in new[] { "PLAYER_SELECTION", "CARD_COLLECTION" })
        {
            // Each round leaves the screen by way of a popup, so the title is reached from the
            // popup and not from the screen that loaded the trains.
            foreach (var next in new[] { view, "RETURNING_USERS_POPUP", "MAIN_MENU" })
            {
                Flow.TriggerAction("GO_TO_" + next);
                WaitForView(next);
            }

            // The train has to be loaded again.
            Assert.NotNull(Services.TrainResourcesService.LoadTrain(eTrainIDs.VOREN));
        }
    }

    [Fact]
    public void AFlickBuildsOnlyTheTrainAtWhichItEndsAndCatchingItChoosesNothing()
    {
        OpenAlone();
        var middle = ScreenPointOf(Cards.SceneObject);
        Swipe(middle, new Vector2(0, 300), frames: 4);
        Play(0.4f);
        // After 0.4 seconds other cards are passing, but the preview still shows the old train.
        Assert.Equal(eTrainIDs.VOREN, Preview.ActiveTrain!.TrainID);

        // This tap stops the moving cards. Although it hits the middle, it must not count as a
        // choice.
        Assert.NotEqual(eTrainIDs.VOREN, After(() => Tap(middle)));
        Assert.Null(Status.TrainData1);
    }

    [Fact]
    public void CardsThatAFlickOnlyPassesStayDim()
    {
        OpenAlone();
        Swipe(ScreenPointOf(Cards.SceneObject), new Vector2(0, 300), frames: 4);
        var (lit, passed) = (new HashSet<int>(), new HashSet<int>());
        // Collects, frame by frame, the rows that are lit and the rows that pass the middle. At
        // least three must pass, or the test would prove nothing, and the only row ever lit must
        // be the one at which the scroll ends.
        while (Cards.ScrollItemController.IsScrolling)
        {
            lit.UnionWith(FindLitRows(Cards));
            passed.Add(Cards.CurrentScrollItemIndex);
            Play();
        }

        Assert.InRange(passed.Count, 3, 12);
        Assert.Equal([Cards.CurrentScrollItemIndex], lit);
    }

    [Fact]
    public void CardsThatAreCaughtOrLetGoLightUp()
    {
        OpenAlone();
        var middle = ScreenPointOf(Cards.SceneObject);
        Swipe(middle, new Vector2(0, 300), frames: 4);
        FingerDown(middle.X, middle.Y);
        // The finger still holds the cards, so the light must come on without waiting for it to
        // lift.
        Play(0.6f);
        Assert.Equal([Cards.CurrentScrollItemIndex], FindLitRows(Cards));
        FingerUp(middle.X, middle.Y);
        Play();
        WaitForRest(Cards);

        var arrow = ScreenPointOf(Find("Below")!);
        FingerDown(arrow.X, arrow.Y);
        // A held arrow keeps the cards moving, and for that long no card may light up. Letting go
        // lights the one that is reached, within the limit of 1.
        Play(1.5f);
        Assert.Empty(FindLitRows(Cards));
        FingerUp(arrow.X, arrow.Y);
        WaitUntil(() => FindLitRows(Cards).Any(), 1);
        Assert.Equal([Cards.CurrentScrollItemIndex], FindLitRows(Cards));
    }

    [Fact]
    public void ATrainThatIsConfirmedInPassingIsLitWhenItIsTakenBack()
    {
        Open("TwoPlayers", "TWO_PLAYER_SELECTION");
        var violet = Shown<ZVLCharacterScrollController>("Violet");
        WaitForRest(violet);
        Swipe(ScreenPointOf(violet.SceneObject), new Vector2(0, 300), frames: 4);
        Tap("Violet/Confirm");
        // Confirming during the flick takes the card that is in the middle at that moment.
        Assert.Equal(violet.TrainCard, Status.TrainData2);
        Play(0.6f);
        Tap("Violet/TakeBack");
        // Taking the train back has to light its card, although no scroll comes to rest then to
        // cause it.
        WaitUntil(() => FindLitRows(violet).Any(), 1);
        Assert.Equal([violet.CurrentScrollItemIndex], FindLitRows(violet));
    }

    [Fact]
    public void AFingerThatMovesALittleStillSoundsTheWhistleAndChoosesTheCardButAFlickDoesNot()
    {
        OpenAlone();
        // The finger travels about 32 pixels, the length of (20, 25), which still counts as a tap.
        Swipe(ScreenPointOf(Preview.SceneObject), new Vector2(20, 25));
        Assert.True(AudioManager.Instance.IsSFXPlaying(Preview.ActiveTrain!.TrainSFXWhistle));

        var card = ScreenPointOf(Cards.GetRow(0).FirstAnchor.SceneObject);
        // 45 pixels in a single frame are a flick and choose nothing. Further down, 35 pixels
        // spread over ten frames still choose the card.
        After(() => Swipe(card, new Vector2(0, 45), frames: 1));
        Assert.Null(Status.TrainData1);
        // Brings card 0 back to the middle, where the stored point lies, before the next swipe
        // starts there.
        Tap(Cards.GetRow(0).FirstAnchor.SceneObject);
        After(static () => { });
        Swipe(card, new Vector2(0, 35));
        WaitForView("MISSION_SELECTION");
    }

    /// <summary>
    /// Touches of 0.05 and 0.4 seconds move one card. Holding for a whole second repeats the step
    /// and reaches row 3, as three short taps do.
    /// </summary>
    [Theory]
    [InlineData(1, 0.05f, 1)]
    [InlineData(1, 0.4f, 1)]
    [InlineData(1, 1, 3)]
    [InlineData(3, 0.1f, 3)]
    public void ATapOnAnArrowBringsOneCardAlsoWhenItIsSlow(int taps, float seconds, int row)
    {
        OpenAlone();
        var arrow = ScreenPointOf(Find("Below")!);
        for (var i = 0; i < taps; i++)
        {
            FingerDown(arrow.X, arrow.Y);
            Play(seconds / 2);
            // A shift of two pixels halfway through must neither end the touch nor turn it into a
            // swipe.
            FingerMove(arrow.X + 2, arrow.Y);
            Play(seconds / 2);
            FingerUp(arrow.X, arrow.Y);
            Play(0.2f);
        }

        WaitForRest(Cards);
        Assert.Equal(row, Cards.CurrentScrollItemIndex);
    }

    [Fact]
    public void AnArrowWhoseTouchIsCancelledStopsTheCards()
    {
        OpenAlone();
        var arrow = ScreenPointOf(Find("Below")!);
        FingerDown(arrow.X, arrow.Y);
        Play(1);
        TouchManager.Instance.CancelAllTouches();
        Play();
        Assert.False(Cards.ScrollItemController.IsScrolling);
        // One second on the arrow reaches row 3, as in the test of slow taps. The cancelled touch
        // must stop the cards there by the next frame.
        Assert.Equal(3, Cards.CurrentScrollItemIndex);
    }

    [Theory]
    [InlineData(1.1f)]
    [InlineData(2)]
    public void OnceATrainIsChosenNoTapAndNoEscapeChangesTheWay(float chosenAfter)
    {
        Open("OnePlayer", "PLAYER_SELECTION");
        // Waits a fixed time and not for rest, so the choice is made at two different moments
        // after opening.
        Play(chosenAfter);
        // The carousel is kept in a local, because it is still needed after the choice, when the
        // screen may be on its way out.
        var (cards, checkmark) = (Cards, ScreenPointOf(Find("Confirm")!));
        Tap(checkmark);
        var chosen = Status.TrainData1;
        Tap(checkmark);
        Press(Key.Escape);
        Tap("Back");
        // Taps the neighbour of the chosen card. Mod wraps the index, so the last row is followed
        // by row 0.
        Tap(cards.GetRow(cards.Mod(cards.CurrentScrollItemIndex + 1)).FirstAnchor.SceneObject);
        Play(0.7f);
        Assert.Same(chosen, cards.TrainCard);

        WaitForView("MISSION_SELECTION", 3);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(0.15f)]
    [InlineData(0.5f)]
    [InlineData(0.9f)]
    public void AnEarlyCheckmarkChoosesNoTrainThatIsPassing(float tappedAfter)
    {
        OpenAlone();
        // The first visit chooses DUMLO, so the second visit spins towards DUMLO. Any other train
        // in the result would be one that the early tap caught in passing.
        Assert.Equal(eTrainIDs.DUMLO, After(() => Tap("Below")));
        Tap("Confirm");
        WaitForView("MISSION_SELECTION");
        Play(1);
        Tap("Back");
        WaitForView("PLAYER_SELECTION");

        Play(tappedAfter);
        TapIfShown("Confirm");
        WaitForRest(Cards);
        Tap("Confirm");
        WaitForView("MISSION_SELECTION");
        Assert.Equal(eTrainIDs.DUMLO, Status.TrainData1!.TrainID);
    }

    [Fact]
    public void EscapeBeforeTheFirstCardLeadsToTheTitle()
    {
        Open("TwoPlayers", "TWO_PLAYER_SELECTION");
        Press(Key.Escape);
        WaitForView("MAIN_MENU");
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheFoilGreetingIsSaidOnce()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        // The name is saved before the selection opens. EnableVOs is off when the screen appears
        // and comes on later by itself.
        SaveManager.Instance.Save(GameConstants.SavingManagerRelated.FOIL_UPSELL_CHARACTER_NAME, "Voren");
        OpenFromTitle("OnePlayer", "PLAYER_SELECTION");
        Assert.False(Cards.EnableVOs);
        WaitUntil(() => Cards.EnableVOs);
        Assert.Equal("", CharactersService.GetFoilUpSellCharacterName());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TwoPlayersMayShareATrainUnlessThatIsLocked(bool isLocked)
    {
        Open("TwoPlayers", "TWO_PLAYER_SELECTION");
        var violet = Shown<ZVLCharacterScrollController>("Violet");
        WaitForRest(violet);
        // A static setting that outlives the test, which is why the finally block turns it off
        // again.
        GameABTestConfiguration.TWO_PLAYERS_LOCK_DUPLICATE_TRAIN = isLocked;
        try
        {
            Tap("Red/Confirm");
            // Both carousels stand at VOREN. With the lock on, Red's choice takes away Violet's
            // checkmark, and taking it back returns the checkmark.
            Assert.Equal(!isLocked, Find("Violet/Confirm") != null);
            Play(0.6f);
            Tap("Red/TakeBack");
            Assert.Null(Status.TrainData1);
            Assert.NotNull(Find("Violet/Confirm"));

            Play(0.6f);
            Tap("Red/Confirm");
            // Taps the card itself, so the lock has to hold there too and not just hide the
            // checkmark.
            Tap(violet.GetRow(0).FirstAnchor.SceneObject);
            Assert.Equal(isLocked ? null : eTrainIDs.VOREN, Status.TrainData2?.TrainID);
        }
        finally
        {
            GameABTestConfiguration.TWO_PLAYERS_LOCK_DUPLICATE_TRAIN = false;
        }
    }

    [Fact]
    public void TheFirstTrainThatWasChosenTurnsRoundToTheSecond()
    {
        Open("TwoPlayers", "TWO_PLAYER_SELECTION");
        var (view, violet) = ((TwoPlayerSelectionView)Flow.CurrentView!, Shown<ZVLCharacterScrollController>("Violet"));
        WaitForRest(violet);
        Tap("Red/Confirm");
        // The first train stands alone for ten seconds before the second is chosen, long enough
        // for their angles to drift apart. Soon after the second choice they may differ by at most
        // 15.
        Play(10);
        Tap("Violet/Confirm");
        Play(0.6f);
        var (first, second) = (view._p1Preview!.RotationAnchor, view._p2Preview!.RotationAnchor);
        Assert.InRange(Rotations.AngleBetween(first.LocalRotation, second.LocalRotation), 0, 15);
    }

    private void OpenAlone()
    {
        Open("OnePlayer", "PLAYER_SELECTION");
        // An empty touch: it waits out the opening spin and makes the common checks, so tests
        // start from a known state.
        After(static () => { });
    }

    /// <summary>Touches, waits until nothing moves, and returns the train of the card in the middle.</summary>
    private eTrainIDs After(Action touch)
    {
        touch();
        WaitForRest(Cards);
        // Gives the preview and the light time to follow the card after the carousel has come to
        // rest.
        Play(1.5f);
        Assert.Equal(Cards.TrainCard!.TrainID, Preview.ActiveTrain!.TrainID);
        Assert.Equal([Cards.CurrentScrollItemIndex], FindLitRows(Cards));
        return Cards.TrainCard.TrainID;
    }
}
