/*
 * Drives the card collection with taps, swipes and keys, and checks its cards, preview, slider and
 * the editor that moves a train's cogs between three stats. OpenCollection goes to the screen
 * directly, while OpenEditor starts from the title with a known set of cogs and opens the first
 * card's editor. The static properties look their objects up at each read, so Cogs gives the
 * values of that moment. A test that wants to check what was saved calls Voren.LoadAll before it
 * reads them.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.Selection;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Collection;

public sealed class CollectionTests : MenuTest
{
    private static readonly string[] s_rows = ["RowStartingSpeed", "RowAcceleration", "RowBoost"];

    private static ZVLCardScrollController Grid => Shown<ZVLCardScrollController>("Grid");

    private static CharacterData Voren => Services.CharactersService.CharacterDatas.GetData(eTrainIDs.VOREN)!;

    private static (int Start, int Acceleration, int Boost) Cogs =>
        (Voren.CurrentStartingSpeedStat, Voren.CurrentAccelerationStat, Voren.CurrentBoostStat);

    [Fact]
    public void OneCardTurnsAtATimeAndAnOpenOneShowsItsTrain()
    {
        var analytics = TelemetryListener.Begin();
        OpenCollection();
        Tap(Slot(0, 1));
        // This tap comes while the first card is still turning and has no effect: card 1 can no
        // longer flip afterwards, but card 2 still can.
        Tap(Slot(0, 2));
        Play(2.5f);
        Assert.Equal([false, false, true], Grid.TrainDataList.Take(3).Select(static train => train.CanFlip));
        // The dot product of two unit quaternions is the cosine of half the angle between them, so
        // 0.99999 lets the camera be about half a degree away from no rotation.
        Assert.True(
            Quaternion.Dot(Quaternion.Identity, CameraManager.Instance.MainCamera!.Transform.Rotation) > 0.99999f
        );

        // This card has been turned already, so the same tap now opens the preview instead of
        // flipping it.
        Tap(Slot(0, 1));
        Play(0.1f);
        Assert.Equal(eTrainIDs.DUMLO, Shown<CharacterPreview>("Overlay").ActiveTrain!.TrainID);
        Assert.Null(Find("MoveCogs"));
        Assert.Equal(0, Find("Whistle")!.Transform.LocalPosition.X);

        Press(Key.Escape);
        Assert.Null(Find("Overlay"));
        Assert.Equal("CARD_COLLECTION", CurrentViewKey);
        Press(Key.Escape);
        WaitForView("MAIN_MENU");
        var report = analytics.Events["close_collecting_screen"];
        Assert.Equal(
            ("main_menu", "main_menu", $"{Services.GameStatusService.TrainCollection.Trains.Count}"),
            (report["entry_point"], report["exit_reason"], report["nb_trains_unlocked"])
        );
        Assert.Empty(Errors);
    }

    [Fact]
    public void GridAndSliderMoveEachOtherAndADragTurnsNoCard()
    {
        OpenCollection();
        var slider = Shown<CardCollectionUISlider>("Slider");
        var top = Grid.GetRow(0).Cards.Position.Y;
        // The grid is at its top already, so it must spring back to where it was; the drag starts
        // on a card and must not count as a tap on it.
        Swipe(ScreenPointOf(Slot(0, 1)), new Vector2(0, -60));
        Assert.Equal(top, Grid.GetRow(0).Cards.Position.Y, 0.1);
        Assert.Equal(0, ZVLScrollRowItemAnchor.NumbersOfFlippingCards);

        Swipe(ScreenPointOf(Slot(1, 1)), new Vector2(0, 200));
        Assert.InRange(slider.CurrentValue, 0.4f, 0.8f);
        Assert.Equal(0, ZVLScrollRowItemAnchor.NumbersOfFlippingCards);

        // The slider is pulled to its end at 0, which brings the grid to its lowest position. A
        // swipe of the grid beyond that end must then change neither of them.
        Swipe(ScreenPointOf(slider.SceneObject), new Vector2(0, -250));
        var lowest = Grid.GetRow(0).Cards.Position.Y;
        Swipe(ScreenPointOf(Grid.SceneObject), new Vector2(0, 200));
        Assert.Equal(lowest, Grid.GetRow(0).Cards.Position.Y, 0.1);
        Assert.Equal(0, slider.CurrentValue, 0.001);

        Swipe(ScreenPointOf(slider.SceneObject), new Vector2(0, 300));
        Assert.Equal(top, Grid.GetRow(0).Cards.Position.Y, 0.1);
    }

    [Fact]
    public void CogsMoveByTapsAndDragsButNotOntoAFullRow()
    {
        var editor = OpenEditor();
        // The cogs start as (2, 0, 4). This tap lifts one from the first row, and there is no
        // confirm button while it is unplaced. The boost row is full with 4 and refuses it, so the
        // sum stays at 5 until the acceleration row takes it: (1, 1, 4).
        Tap("RowStartingSpeed");
        Assert.Null(Find("Editor/Confirm"));
        Tap("RowBoost");
        Assert.Equal((1, 0, 4), Cogs);
        Tap("RowAcceleration");
        Assert.Equal((1, 1, 4), Cogs);

        var cog = ScreenPointOf(editor.GetLastCogData(CharacterCard.eCharacterStat.BOOST)!.Cog.SceneObject);
        // The swipe is the difference of two screen points, so the finger ends on the acceleration
        // row and carries one boost cog there: (1, 1, 4) becomes (1, 2, 3).
        Swipe(cog, ScreenPointOf(Find("RowAcceleration")!) - cog);
        Tap("Editor/Confirm");
        // Reloading replaces the values in memory, so the next check proves that confirming has
        // saved them.
        Voren.LoadAll();
        Assert.Equal((1, 2, 3), Cogs);
        var card = Grid.GetRow(0).FirstAnchor.Card!;
        Assert.Equal(
            2,
            card.GetRow(CharacterCard.eCharacterStat.ACCELERATION).Count(static slot => slot.StatCog.IsActiveAndEnabled)
        );

        Press(Key.Escape);
        WaitForView("MAIN_MENU");
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACogThatIsLiftedWhenTheScreenIsLeftGoesBack(bool byEscape)
    {
        OpenEditor();
        // The tap lifts a boost cog and nothing places it, so the expected (2, 0, 4) holds only if
        // leaving the screen puts it back.
        Tap("RowBoost");
        if (byEscape)
        {
            Press(Key.Escape);
            Voren.LoadAll();
        }
        else
        {
            // Leaves through the flow rather than the escape key, so the editor is not closed by
            // the player first.
            Flow.TriggerAction(GameConstants.GO_TO_MAIN_MENU);
            WaitForView("MAIN_MENU");
            Play(0.5f);
        }

        Assert.Equal((2, 0, 4), Cogs);
    }

    [Fact]
    public void MoreCogsThanSocketsDoNotMultiply()
    {
        var editor = OpenEditor();
        // Four cogs fill this row, so the fifth has no socket. Neither the taps nor a drag that is
        // dropped beside the rows may change the counts.
        Voren.CurrentBoostStat = 5;
        Tap("RowBoost");
        Tap("RowAcceleration");
        Assert.Equal((2, 0, 5), Cogs);

        Swipe(ScreenPointOf(editor.GetLastCogData(CharacterCard.eCharacterStat.BOOST)!.Cog.SceneObject), new(90, 90));
        Play(1);
        Assert.Equal((2, 0, 5), Cogs);
        // A ratio of 0 means that no colour override is left on the empty socket after the drag.
        var socket = editor._cogUpgradePanel.AccelerationCogStats[0].EmptyCog.SharedMaterial!;
        Assert.Equal(0, socket.GetFloat(GameConstants.ShaderRelated.CARD_COLOR_OVERRIDE_RATIO_PROPERTY));
    }

    [Fact]
    public void TheCopyOfAnOpenPreviewOpensForAnotherTrain()
    {
        OpenCollection();
        Tap(Slot(0, 0));
        Play(0.1f);
        var overlay = Shown<ZVLTrainPreviewOverlay>("Overlay");

        // The original still shows the train of slot 0, so the check for train 3 fails if the copy
        // holds on to the state of the open preview.
        var copy = SceneObject.Copy(overlay, overlay.Transform.Parent!);
        copy.Init();
        copy.SetActive(Grid.TrainDataList[3]);
        Play(0.1f);

        Assert.Equal(Grid.TrainDataList[3].TrainID, copy._chrPreview.ActiveTrain!.TrainID);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheBackButtonLeavesTheScreenAfterAnEditorThatEndedBadly(bool isSaved)
    {
        var editor = OpenEditor();
        // The saved case ends in a listener that throws, the other in the editor's destruction
        // without any confirmation. After both, the editor must be gone and the escape key must
        // still work.
        editor.OnProceedAction += static _ => throw new InvalidOperationException("A listener has failed.");
        if (isSaved)
        {
            Tap("Editor/Confirm");
        }
        else
        {
            EngineObject.Destroy(editor.SceneObject);
        }

        Play();
        Assert.True(editor.IsDestroyed);
        Press(Key.Escape);
        WaitForView("MAIN_MENU");
    }

    [Fact]
    public void TwoWildFingersNeverChangeTheNumberOfCogs()
    {
        var editor = OpenEditor();
        // The fixed seed repeats the same sequence of touches, so a failing step can be
        // reproduced.
        var random = new Random(17);
        var places = s_rows
            .Select(static row => ScreenPointOf(Find(row)!))
            .Append(ScreenPointOf(Find("CogHome")!))
            .ToArray();
        // Holds the last position of each finger, or null while it is up. A finger is therefore
        // never moved or lifted before it is down, and it is lifted where it was last.
        var held = new Vector2?[2];
        for (var step = 0; step < 3000; step++)
        {
            var finger = random.Next(2);
            // The offsets reach from -140 to 199 and from -30 to 29, as the upper bounds are
            // exclusive, so fingers land beside the cogs and rows as well as on them.
            var at = places[random.Next(places.Length)] + new Vector2(random.Next(-140, 200), random.Next(-30, 30));
            if (held[finger] is not { } last)
            {
                FingerDown(at.X, at.Y, finger);
                held[finger] = at;
            }
            else if (random.Next(3) == 0)
            {
                FingerMove(at.X, at.Y, finger);
                held[finger] = at;
            }
            else
            {
                FingerUp(last.X, last.Y, finger);
                held[finger] = null;
            }

            Play();
            var (start, acceleration, boost) = Cogs;
            // An unplaced cog counts in none of the rows: the 6 cogs of (2, 0, 4) add up to 5
            // while one is in the air.
            Assert.Equal(editor.CurrentlyUnplacedCog is null ? 6 : 5, start + acceleration + boost);
            Assert.Equal(boost, editor.GetCogDatas(CharacterCard.eCharacterStat.BOOST).Count);
        }

        // A cog may still be lifted after the last step; leaving must return it, so that the saved
        // values add up to 6 again.
        Press(Key.Escape);
        Voren.LoadAll();
        Assert.Equal(6, Cogs.Start + Cogs.Acceleration + Cogs.Boost);
        Assert.Empty(Errors);
    }

    private static SceneObject Slot(int row, int column) => Grid.GetRow(row)._anchors[column].SceneObject;

    private void OpenCollection()
    {
        Open("Collection", "CARD_COLLECTION");
        WaitForRest(Grid);
    }

    /// <summary>
    /// Returns the open editor of the first card with the cogs at (2, 0, 4). The values are saved
    /// before the collection opens, and the waits let the grid come to rest and the editor appear
    /// before a test touches them.
    /// </summary>
    private CharacterStatsEditablePanel OpenEditor()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        // Save the progress only after the title's intro: otherwise the title would greet a returning player.
        Play(2.5f);
        (Voren.CurrentStartingSpeedStat, Voren.CurrentBoostStat, Voren.CogPiecesCollected) = (2, 4, 36);
        Voren.SaveAll();
        OpenFromTitle("Collection", "CARD_COLLECTION");
        WaitForRest(Grid);
        Tap(Slot(0, 0));
        Tap("MoveCogs");
        Play(0.6f);
        return Shown<CharacterStatsEditablePanel>("CardCollection");
    }
}
