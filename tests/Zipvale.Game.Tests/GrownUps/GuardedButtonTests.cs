/*
 * Places a framework button on an overlay above the showcase's main menu, taps it, and follows the
 * path through the gate to its target. The constructor brings up the menu, and AddButton must run
 * after that, since the tests expect to return to that menu when a gate or dialog is dismissed.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.GrownUps;

/// <summary>Tests the framework's buttons that open an age gate first. This game uses none of them.</summary>
public sealed class GuardedButtonTests : GateTest
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so this start is repeated for every row of
    /// data.
    /// </summary>
    public GuardedButtonTests()
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheSettingsButtonAsksAtTheGateUnlessConfiguredOtherwise(bool usesGate)
    {
        var button = AddButton<TUISettingsButton>();
        // An empty document leaves the gate on, which makes asking the default.
        SettingsInitializer.Configuration!.LoadFromJsonString(usesGate ? "{}" : """{"ShouldUseAgeGate": false}""");

        Tap(button.SceneObject);
        if (usesGate)
        {
            WaitForView("AGE_GATE", 2);
            // Leaving the gate must not open the settings, and the button must work a second time.
            Press(Key.Escape);
            Play(1);
            Assert.Equal("MAIN_MENU", CurrentViewKey);
            Tap(button.SceneObject);
            PassGate();
        }

        WaitForView("SETTINGS", 3);
        Assert.Empty(Errors);
    }

    [Fact]
    public void MoreAppsNeedsTheInternetAndTheGateAndThenOnlyReportsThatItIsGone()
    {
        var button = AddButton<TUIButton>().AddComponent<MoreAppsButtonEffect>().SceneObject;
        // Without a network a dialog comes up in place of the gate.
        TavroInternetReachability.Instance.NetworkReachability = (int)NetworkKind.None;
        Tap(button);
        WaitForView("DIALOG_PROMPT", 2);
        Press(Key.Escape);
        WaitForView("MAIN_MENU", 2);

        TavroInternetReachability.Instance.NetworkReachability = (int)NetworkKind.LocalNetwork;
        Play(0.5f);
        Tap(button);
        // No error may be logged before the gate is passed. The single error below is what the
        // effect reports afterwards, and no address is opened.
        Assert.Empty(Errors);
        PassGate();
        WaitForView("MAIN_MENU", 3);

        Assert.Contains("MoreApps is no longer supported.", Assert.Single(Errors));
        Assert.Empty(Opened);
    }

    /// <summary>Adds a button in the upper left corner of an overlay, where nothing else takes touches.</summary>
    private static T AddButton<T>()
        where T : TUIButton, new()
    {
        var canvas = new SceneObject("Canvas", typeof(RectTransform));
        canvas.AddComponent<Canvas>(static canvas => canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay);
        canvas.AddComponent<TUIEventSystem>();
        var image = new SceneObject("Button", canvas.Transform, typeof(RectTransform)).AddComponent<TUIImage>();
        // Equal anchors pin the button to one point, 2 percent in from the left edge and 2 percent
        // down from the top.
        image.RectTransform.SetAnchors(new(0.02f, 0.98f), new(0.02f, 0.98f));
        return image.AddComponent<T>();
    }
}
