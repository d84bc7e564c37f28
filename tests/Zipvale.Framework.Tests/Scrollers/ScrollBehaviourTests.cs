using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Scrollers;

public class ScrollBehaviourTests : ScrollTest
{
    [Fact]
    public void AFlickLetsTheRowRunOnAndComeToRestAtAnItem()
    {
        MakeScroller(
            12,
            static scroller =>
                (scroller._isLoopable, scroller._scrollBehaviourType, scroller._snapSpeed) = (
                    true,
                    ScrollItemBehaviour.Momentum,
                    300
                )
        );
        Drag(700, 550, frames: 3, rest: 0);
        Assert.True(Scroller.IsScrollingMomentum);
        Frames(200, 0.02f);
        Assert.False(Scroller.IsScrolling);
        Assert.Equal(0, AtCenter.Distance);
        Assert.NotEqual("0", AtCenter.Item);
    }

    [Fact]
    public void ADragBeginsWithoutAJumpAndCatchesUpWithTheFinger()
    {
        MakeScroller(12, static scroller => scroller._isLoopable = true);
        Area.DragDeltaTolerance = new(40);
        FingerDown(700, 300);
        Frame(0.02f);
        var places = new[] { 661, 659, 649, 639, 659, 699, 710 }
            .Select(x =>
            {
                FingerMove(x, 300);
                Frame(0.02f);
                return AtCenter.Distance;
            })
            .ToArray();
        Assert.Equal([0, -1, -16, -31, -21, -1, 10], places);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATouchStopsARowThatRunsAndLeavesItAtAnItem(bool isOnTheRow)
    {
        MakeScroller(
            12,
            static scroller =>
                (scroller._isLoopable, scroller._scrollBehaviourType) = (true, ScrollItemBehaviour.Momentum)
        );
        Drag(700, 400, frames: 3, rest: 0);
        Frames(3, 0.02f);
        var y = isOnTheRow ? 300 : 390;
        FingerDown(700, y);
        Frames(2, 0.02f);
        Assert.False(Scroller.IsScrolling);
        FingerUp(700, y);
        Frames(100, 0.02f);
        Assert.Equal(0, AtCenter.Distance);
        Assert.False(Scroller.IsItemControllerMoved);
    }

    [Theory]
    [InlineData(640, 660, 0.5f, "5")]
    [InlineData(640, 705, 0.5f, "4")]
    [InlineData(640, 575, 0.5f, "6")]
    [InlineData(640, 580, 0, "6")]
    [InlineData(300, 1000, 0, "4")]
    public void PagesTurnOneAtATime(float from, float to, float rest, string expected)
    {
        MakePages();
        Scroller.SnapToItem(5);
        Drag(from, Math.Clamp(to, from - 74, from + 74), frames: rest > 0 ? 4 : 1, rest);
        Frames(50, 0.02f);
        Assert.Equal((expected, 0), AtCenter);
    }

    [Theory]
    [InlineData(0, 700)]
    [InlineData(11, 580)]
    public void AtTheEndsAPageThatIsNotThereLeavesTheRowInPlace(int item, float to)
    {
        MakePages();
        Scroller.SnapToItem(item);
        Drag(640, to, frames: 2, rest: 0);
        Frames(50, 0.02f);
        Assert.Equal(($"{item}", 0), AtCenter);
        Assert.False(Scroller.IsItemControllerMoved);
        TakeRecorded();
        Drag(640, 640, frames: 1);
        Assert.Equal($"tapped {item}", TakeRecorded());
    }

    [Fact]
    public void ARestingFingerShiftsAnItemOnlyAsLongAsItRests()
    {
        MakeScroller(12, static scroller => scroller._isLoopable = true);
        foreach (var item in Scroller.ScrollData!.ComponentList)
        {
            item._enableItemTappedFeedback = true;
            item._feedbackPositionOffset = new(0, 8, 0);
        }

        Scroller.SnapToItem(3);
        var container = Scroller.ItemContainers[Scroller.SelectedIndex].Transform;
        FingerDown(640, 300, 0);
        Frame();
        Assert.Equal(308, container.Position.Y);
        FingerDown(900, 300, 1);
        Frame();
        FingerMove(700, 300, 1);
        Frame();
        FingerUp(640, 300, 0);
        FingerUp(700, 300, 1);
        Frames(30);
        Assert.Equal(300, container.Position.Y);
        Assert.Equal(0, AtCenter.Distance);
    }

    [Theory]
    [InlineData(ScrollItemBehaviour.Standard)]
    [InlineData(ScrollItemBehaviour.Momentum)]
    [InlineData(ScrollItemBehaviour.Oneslide)]
    public void HoweverFingersButtonsAndListsMixTheRowComesToRestAtAnItem(ScrollItemBehaviour kind)
    {
        var random = new Random(5);
        MakeScroller(
            12,
            scroller => (scroller._isLoopable, scroller._scrollBehaviourType, scroller._snapSpeed) = (true, kind, 300)
        );
        var lists = new[] { 0, 1, 3, 12, 30 }.Select(MakeList).ToArray();
        Action[] acts =
        [
            () => Scroller.ScrollData = lists[random.Next(lists.Length)],
            () => Scroller.ResetScrollController(),
            () => Scroller.SnapToItem(random.Next(12)),
            () => Scroller.ScrollTo(2000, random.Next(12), random.Next(2) == 0, random.Next(2) == 0),
            () => Scroller.ScrollToPrevious(),
            () => Scroller.Scroll360Momentum(),
            () => Scroller.StopScroll(),
            () => Scroller.SceneObject.SetActive(!Scroller.SceneObject.IsActive),
        ];
        for (var round = 0; round < 20; round++)
        {
            for (var i = 0; i < 100; i++)
            {
                var (x, y, finger) = (random.Next(100, 1200), random.Next(9) == 0 ? 500 : 300, random.Next(3));
                (
                    random.Next(4) switch
                    {
                        0 => acts[random.Next(acts.Length)],
                        1 => () => FingerDown(x, y, finger),
                        2 => () => FingerMove(x, y, finger),
                        _ => () => FingerUp(x, y, finger),
                    }
                )();
                Frame(random.Next(30) == 0 ? 0.3f : 0.02f);
            }

            Scroller.SceneObject.SetActive(true);
            for (var finger = 0; finger < 3; finger++)
            {
                FingerUp(600, 300, finger);
            }

            Frames(500, 0.02f);
            Assert.False(Scroller.IsScrolling || Scroller.IsItemControllerMoved);
            Assert.True(!Scroller.IsScrollable || AtCenter.Distance == 0);
        }

        Assert.Empty(Logged);
    }

    private void MakePages() =>
        MakeScroller(
            12,
            static scroller =>
            {
                scroller._scrollBehaviourType = ScrollItemBehaviour.Oneslide;
                scroller._areLimitItemsCentered = true;
            }
        );
}
