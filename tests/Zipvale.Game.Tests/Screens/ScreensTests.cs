using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Screens;

/// <summary>The game's own start and its ways from screen to screen.</summary>
public sealed class ScreensTests : WorldTest
{
    private static FlowManager Flow => FlowManager.Instance;

    [Fact]
    public void TheGameStartsAtTheTitleAndEscapeLeadsBackToIt()
    {
        // Not the first start, which measures the device for a second.
        Preferences.SetInt("BENCHMARK_COUNT", 1);
        Application.Start(GameStart.Plan);
        WaitFor("MAIN_MENU");

        // The gear at the upper left, and back again.
        FingerDown(85, 640);
        Frame();
        FingerUp(85, 640);
        WaitFor("SETTINGS");
        KeyDown(Key.Escape);
        WaitFor("MAIN_MENU");
        KeyUp(Key.Escape);

        Flow.TriggerAction("GO_TO_GAMESCENE");
        WaitFor("GAME_SCENE");
        Assert.DoesNotContain(
            Logged,
            static line =>
                line.StartsWith("Error", StringComparison.Ordinal)
                || line.StartsWith("Exception", StringComparison.Ordinal)
        );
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
            while (at.Key is not ("MAIN_MENU" or "SPLASH") && steps++ < 9)
            {
                var back = at.GetAction(at.DefaultAction!) ?? graph.FlowActions[at.DefaultAction!];
                // What opens above another screen only has to close.
                at = graph.Views[back.View.Length > 0 ? back.View : "MAIN_MENU"];
            }

            Assert.True(steps < 9, $"{view.Key} does not lead back");
        }
    }

    private static void WaitFor(string view)
    {
        for (var i = 0; i < 200 && (Flow.IsBusy || Flow.CurrentViewNode?.Key != view); i++)
        {
            Frame();
        }

        Assert.Equal(view, Flow.CurrentViewNode?.Key);
    }
}
