using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Scrollers;

public class ItemManagerTests : ScrollTest
{
    private sealed class Reporter : ItemManager
    {
        public List<string> Told = [];

        protected override void OnButtonDown(UIButton button)
        {
            base.OnButtonDown(button);
            Told.Add("button down");
        }

        protected override void OnButtonUp(UIButton button)
        {
            base.OnButtonUp(button);
            Told.Add("button up");
        }

        protected override void OnButtonFire(UIButton button) => Told.Add("button fire");

        protected override void OnItemTouchTap(ItemContainer itemContainer) => Told.Add("tap " + itemContainer.ItemID);

        protected override void OnScrollTouchEnd(ScrollTouchController scrollTouchController) => Told.Add("drag end");

        protected override void OnScrollTouchCancel(ScrollTouchController scrollTouchController) => Told.Add("nothing");
    }

    [Theory]
    [InlineData(640, "tap 0")]
    [InlineData(715, "nothing")]
    public void ATouchIsATapOnlyOnAnItem(float x, string expected)
    {
        var told = Observe();
        Drag(x, x, frames: 1);
        Assert.Equal([expected], told);
    }

    [Fact]
    public void AButtonInsideAnItemFiresOnATapAndGivesUpWhenTheRowIsDragged()
    {
        var told = Observe(hasButtons: true);
        Drag(640, 640, frames: 1);
        Assert.Equal(["button down", "button fire"], told.Where(static what => what.StartsWith("button")));
        told.Clear();
        Drag(640, 600, frames: 2);
        Assert.Equal("button down", told[0]);
        Assert.Contains("button up", told);
        Assert.Contains("drag end", told);
        Assert.DoesNotContain("button fire", told);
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
        return reporter.Told;
    }
}
