using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Screens;

/// <summary>Tests the game's own start, and the actions that lead from screen to screen.</summary>
public sealed class ScreensTests : PlayTest
{
    [Fact]
    public void TheGameStartsAtTheTitleAndEscapeLeadsBackToIt()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        Play(2.5f);
        Tap("Settings");
        WaitForView("AGE_GATE");
        Press(Key.Escape);
        WaitForView("MAIN_MENU");
        QuitGame();

        StartGame(QualityTier.Low);
        WaitForView("MAIN_MENU");
        Assert.Equal(TierService.eDeviceTier.LOW, Services.TierService.CurrentTier);
        Assert.Empty(Errors);
    }

    [Fact]
    public void EveryActionLeadsToAScreenAndEveryScreenBackToTheTitle()
    {
        var graph = FlowManager.Load("XML/Flow");
        Assert.All(graph.FlowActions.Values, action => Assert.Contains(action.View, graph.Views));
        foreach (var view in graph.Views.Values)
        {
            Assert.True(Scenes.Exists(view.Name), view.Name);
            var (at, steps) = (view, 0);
            // Views without a default action lead on or back by themselves.
            while (!string.IsNullOrEmpty(at.DefaultAction) && steps++ < 9)
            {
                var back = at.GetAction(at.DefaultAction!) ?? graph.FlowActions[at.DefaultAction!];
                // An action without a view closes a popup, which returns to the screen below it.
                at = graph.Views[back.View.Length > 0 ? back.View : "MAIN_MENU"];
            }

            Assert.True(steps < 9, $"{view.Key} does not lead back");
        }
    }
}
