/*
 * Opens pages that are refused and then one that loads, within a single session, so that anything
 * a refusal leaves behind would disturb the next page. The "News" text gathers the events of a
 * page in order, and the tests read the outcome from it.
 */
using Zipvale.Engine;

namespace Zipvale.Game.Tests.GrownUps;

public class PagesTests : GateTest
{
    [Fact]
    public void ARefusedPageBringsADialogThatTakesTouchesAndTheNextPageOpens()
    {
        StartShowcase("Pages");
        foreach (var refused in new[] { "Page off the list", "Redirect off the list", "Missing page" })
        {
            WaitForView("MAIN_MENU");
            Play(0.5f);
            Tap("Open " + refused);
            WaitForView("DIALOG_PROMPT");
            Play(0.5f);
            // A refusal ends with both events, and its dialog must be confirmed before the menu
            // takes the next tap.
            Assert.Equal(refused + ": Timeout Close", TextOf("News"));
            Tap("Panel/Confirm");
        }

        WaitForView("MAIN_MENU");
        Play(0.5f);
        Tap("Open Redirect");
        WaitUntil(static () => TextOf("News") == "Redirect: PageLoad");
        Assert.Contains(
            Find(nameof(PagePanel))!.GetComponentsInChildren<CanvasText>(),
            static text => text.Text == "Privacy policy"
        );
        Press(Key.Escape);
        // Close is added to the text as the panel goes, and multi-touch must be back by then.
        Assert.Equal(("Redirect: PageLoad Close", true), (TextOf("News"), Input.IsMultiTouchEnabled));
        Assert.Equal("MAIN_MENU", CurrentViewKey);
        Assert.Empty(Errors);
    }
}
