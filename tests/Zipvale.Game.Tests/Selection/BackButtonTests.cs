/*
 * Tests the ways back: the Escape key over popups and screens, and quick double presses on small
 * buttons. Each test starts the game, waits for the main menu and, where it needs another screen,
 * triggers the flow action that leads there. Then it presses keys or points on the screen and
 * compares the current view.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Selection;

public sealed class BackButtonTests : MenuTest
{
    [Theory]
    [InlineData("GO_TO_PLAYER_SELECTION", "PLAYER_SELECTION", "MAIN_MENU")]
    [InlineData("GO_TO_TWO_PLAYER_SELECTION", "TWO_PLAYER_SELECTION", "MAIN_MENU")]
    [InlineData("GO_TO_TRACK_SELECTION", "TRACK_SELECTION", "PLAYER_SELECTION")]
    [InlineData("GO_TO_CARD_COLLECTION", "CARD_COLLECTION", "MAIN_MENU")]
    [InlineData("GO_TO_MISSION_SELECTION", "MISSION_SELECTION", "PLAYER_SELECTION")]
    public void EscapeClosesAPopupAndThenLeavesTheScreenBelowIt(string action, string view, string viewBefore)
    {
        StartGame();
        WaitForView("MAIN_MENU");
        // The action jumps past the player selection, so the train that would be chosen there is
        // set by hand.
        Status.TrainData1 = Status.TrainCollection.FindById(GameEnums.eTrainIDs.VOREN);
        Flow.TriggerAction(action);
        WaitForView(view);

        new AgeGateBuilder().ShowAgeGate();
        // The popup must be the only thing that Escape closes, so the same screen is expected
        // below it.
        Escape(from: "AGE_GATE", to: view);
        new DialogBuilder { MessageText = "Hello" }.ShowDialog();
        Escape(from: "DIALOG_PROMPT", to: view);
        Escape(from: view, to: viewBefore);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("PLAYER_SELECTION", "MAIN_MENU", 0.2f)]
    [InlineData("PLAYER_SELECTION", "MAIN_MENU", 0.3f)]
    [InlineData("MISSION_SELECTION", "PLAYER_SELECTION", 0.2f)]
    [InlineData("MISSION_SELECTION", "PLAYER_SELECTION", 0.3f)]
    public void ADoubleTapOnABackArrowLeadsBackOneScreen(string view, string viewBefore, float secondsBetween)
    {
        StartGame();
        WaitForView("MAIN_MENU");
        Play(3);
        Status.TrainData1 = Status.TrainCollection.FindById(GameEnums.eTrainIDs.VOREN);
        Flow.TriggerAction("GO_TO_" + view);
        WaitForView(view);
        Play(1);

        var arrow = ScreenPointOf(Find("Back")!);
        Tap(arrow);
        Play(secondsBetween);
        // The second tap lands 15 pixels away on both axes, like that of a real finger, and must
        // not lead back a second time.
        Tap(arrow + new Vector2(15, -15));
        Play(2);
        Assert.Equal(viewBefore, CurrentViewKey);

        // The same point must react again after a while. This shows that the second tap was
        // ignored, not that it hit an empty spot.
        Tap(arrow);
        Play(2);
        Assert.NotEqual(viewBefore, CurrentViewKey);
    }

    [Fact]
    public void ADoubleClickOnTheSettingsOpensTheirGate()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        Play(3);
        // The point is read once, before the first click, so both clicks hit the same spot even if
        // the screen is already changing.
        var (x, y) = (ScreenPointOf(Find("Settings")!).X, ScreenPointOf(Find("Settings")!).Y);
        for (var click = 0; click < 2; click++)
        {
            PressMouse(x, y);
            Play(0.1f);
            ReleaseMouse(x, y);
            Play(0.1f);
        }

        Play(1);
        Assert.Equal("AGE_GATE", CurrentViewKey);
    }

    /// <summary>
    /// Waits a second after the view has appeared before it presses Escape, and then allows 5
    /// seconds for the way back.
    /// </summary>
    private void Escape(string from, string to)
    {
        WaitForView(from);
        Play(1);
        Press(Key.Escape);
        WaitForView(to, seconds: 5);
    }
}
