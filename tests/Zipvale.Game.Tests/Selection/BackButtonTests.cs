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
        Status.TrainData1 = Status.TrainCollection.FindById(GameEnums.eTrainIDs.VOREN);
        Flow.TriggerAction(action);
        WaitForView(view);

        new AgeGateBuilder().ShowAgeGate();
        Escape(from: "AGE_GATE", to: view);
        new DialogBuilder { MessageText = "Hello" }.ShowDialog();
        Escape(from: "DIALOG_PROMPT", to: view);
        Escape(from: view, to: viewBefore);
        Assert.Empty(Errors);
    }

    private void Escape(string from, string to)
    {
        WaitForView(from);
        Play(1);
        Press(Key.Escape);
        WaitForView(to, seconds: 5);
    }
}
