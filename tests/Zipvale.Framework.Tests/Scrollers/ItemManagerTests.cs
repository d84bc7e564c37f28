using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Scrollers;

public class ItemManagerTests : ScrollTest
{
    private sealed class Reporter : ItemManager
    {
        public List<string> Recorded = [];

        protected override void OnButtonDown(UIButton button)
        {
            base.OnButtonDown(button);
            Recorded.Add("button down");
        }

        protected override void OnButtonUp(UIButton button)
        {
            base.OnButtonUp(button);
            Recorded.Add("button up");
        }

        protected override void OnButtonFire(UIButton button) => Recorded.Add("button fire");

        protected override void OnItemTouchTap(ItemContainer itemContainer) =>
            Recorded.Add("tap " + itemContainer.ItemID);

        protected override void OnScrollTouchEnd(ScrollTouchController scrollTouchController) =>
            Recorded.Add("drag end");

        protected override void OnScrollTouchCancel(ScrollTouchController scrollTouchController) =>
            Recorded.Add("nothing");
    }

    [Theory]
    [InlineData(640, "tap 0")]
    [InlineData(715, "nothing")]
    public void ATouchIsATapOnlyOnAnItem(float x, string expected)
    {
        var recorded = Observe();
        Drag(x, x, frames: 1);
        Assert.Equal([expected], recorded);
    }

    [Fact]
    public void AButtonInsideAnItemFiresOnATapAndGivesUpWhenTheRowIsDragged()
    {
        var recorded = Observe(hasButtons: true);
        Drag(640, 640, frames: 1);
        Assert.Equal(["button down", "button fire"], recorded.Where(static what => what.StartsWith("button")));
        recorded.Clear();
        Drag(640, 600, frames: 2);
        Assert.Equal("button down", recorded[0]);
        Assert.Contains("button up", recorded);
        Assert.Contains("drag end", recorded);
        Assert.DoesNotContain("button fire", recorded);
    }

    private List<string> Observe(bool hasButtons = false)
    {
        MakeScroller(
            12,
            scroller => (scroller._isLoopable, scroller._detectButtonsInItemContainer) = (true, hasButtons)
        );
        if (hasButtons)
        {
            foreach (var item in Scroller.ScrollData!.ComponentList)
            {
                item.ToBeDisplayed!.AddComponent<UIButton>();
            }

            Scroller.ResetScrollController();
        }

        var reporter = new SceneObject("Reporter").AddComponent<Reporter>(reporter =>
            reporter.SubjectsList = [Scroller]
        );
        Frame();
        return reporter.Recorded;
    }
}
