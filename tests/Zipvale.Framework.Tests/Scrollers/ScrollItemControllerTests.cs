using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Scrollers;

public class ScrollItemControllerTests : ScrollTest
{
    private static readonly Action<ScrollItemController> s_endless = static scroller => scroller._isLoopable = true;

    [Fact]
    public void TheRowIsLaidOutFromTheBeginClippingPoint()
    {
        MakeScroller(20, static scroller => scroller._firstItemAtBegin = true);
        var places = Scroller.ItemContainers.Take(3).Select(static container => container.Transform.Position.X);
        Assert.Equal([240, 390, 540], places);
        Assert.Equal(10, Scroller.ItemContainers.Count);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(7)]
    [InlineData(19)]
    public void AnyItemOfAnEndlessRowCanBeginAtTheCentre(int item)
    {
        MakeScroller(20, s_endless);
        Scroller.SnapToItem(item);
        Assert.Equal(($"{item}", 0), AtCenter);
        Assert.Equal(item, Scroller.GetSelectedComponentIndex());
    }

    [Theory]
    [InlineData(true, 365, 640, 915)]
    [InlineData(false, 240, 390, 540)]
    public void AShortListDoesNotScroll(bool isSpreadEvenly, float first, float second, float third)
    {
        MakeScroller(
            3,
            scroller => (scroller._firstItemAtBegin, scroller._evenlySpaceNonScrollable) = (true, isSpreadEvenly)
        );
        Assert.Equal([first, second, third], Places());
        Drag(600, 200);
        Scroller.SnapToItem(2);
        Assert.Equal([first, second, third], Places());

        IEnumerable<float> Places() =>
            Scroller.ItemContainers.Select(static container => container.Transform.Position.X);
    }

    [Fact]
    public void APointedDragBringsTheItemsRoundAndSettlesAtTheNearest()
    {
        MakeScroller(12, s_endless);
        for (var i = 0; i < 5; i++)
        {
            Drag(1000, 1000 - 460);
        }

        // Each drag moves three items, fifteen in all.
        Assert.Equal(("3", 0), AtCenter);
        Assert.False(Scroller.IsItemControllerMoved);
    }

    [Theory]
    [InlineData("next", 0, "1")]
    [InlineData("previous", 0, "11")]
    [InlineData("next", 11, "0")]
    [InlineData("to 6", 1, "6")]
    public void AScrollEndsAtItsItem(string way, int from, string expected)
    {
        MakeScroller(12, s_endless);
        Scroller.SnapToItem(from);
        Drag(700, 690);
        TakeRecorded();
        switch (way)
        {
            case "next":
                Scroller.ScrollToNext();
                break;
            case "previous":
                Scroller.ScrollToPrevious();
                break;
            default:
                Scroller.ScrollTo(5000, "6", scrollToClosest: true, ignoreCurrentIndex: false);
                break;
        }

        // These frames are long: the scroll must end correctly at a low frame rate too.
        Frames(30);
        Assert.Equal((expected, 0), AtCenter);
        Assert.StartsWith("ScrollStarted, ItemSelected", TakeRecorded());
        Assert.False(Scroller.IsScrolling);
    }

    [Fact]
    public void AnObserverMayScrollOnWhenTheRowHasSnapped()
    {
        MakeScroller(12, s_endless);
        Scroller.RegisterObserver(
            new StateObserver(
                ScrollItemNotifyState.ItemSnapped,
                () =>
                {
                    if (Scroller.GetSelectedComponentIndex() == 2)
                    {
                        Scroller.ScrollTo(1000, 5, true, false);
                    }
                }
            )
        );
        Recorded.Clear();
        Scroller.ScrollTo(1000, 2, true, false);
        Frames(100, 0.02f);

        Assert.Equal(("5", 0), AtCenter);
        Assert.Equal(1, Recorded.Count(static state => state == "ScrollFinished"));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(false, 0.2f)]
    [InlineData(true, 0)]
    [InlineData(true, 0.2f)]
    public void ARowThatMovesWhileItGrowsKeepsItsSpaces(bool isDragged, float scale)
    {
        MakeScroller(12, s_endless);
        Scroller.Transform.LocalScale = new Vector3(scale);
        if (isDragged)
        {
            FingerDown(900, 300);
        }
        else
        {
            Scroller.ScrollTo(2000, 6, true, false);
        }

        for (var i = 0; i <= 20; i++)
        {
            Scroller.Transform.LocalScale = new Vector3(float.Lerp(scale, 1, i / 20f));
            if (isDragged)
            {
                FingerMove(900 - 30 * i, 300);
            }

            Frame(0.02f);
        }

        var places = Scroller.ItemContainers.Select(static container => container.Transform.LocalPosition.X).Order();
        Assert.All(places.Zip(places.Skip(1)), static pair => Assert.Equal(150, pair.Second - pair.First, 0.1f));
    }

    [Fact]
    public void ARowCanGetItsBehaviourBeforeItGrows()
    {
        MakeScroller(12, s_endless);
        Scroller.Transform.LocalScale = Vector3.Zero;
        Scroller.CurrentScrollBehaviour = new ScrollBehaviour(Scroller);
        Scroller.Transform.LocalScale = Vector3.One;
        Scroller.ScrollTo(1000, 6, true, false);
        Frames(60, 0.02f);
        Assert.Equal(("6", 0), AtCenter);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    public void ATouchedItemIsBackInItsPlaceWhenTheRowHasShrunk(float scale)
    {
        MakeScroller(12, s_endless);
        var touched = Scroller.ItemContainers[0];
        touched.GetComponent<ItemContainer>()!.FeedbackPositionOffset = new Vector3(0, 10, 0);
        var place = touched.Transform.LocalPosition;
        FingerDown(Middle, 300);
        Frame();
        Assert.Equal(place + new Vector3(0, 10, 0), touched.Transform.LocalPosition);
        Scroller.Transform.LocalScale = new Vector3(scale);
        FingerUp(Middle, 300);
        Frame();
        Assert.Equal(place, touched.Transform.LocalPosition);
    }

    [Theory]
    [InlineData(ScrollItemBehaviour.Standard, false, "2")]
    [InlineData(ScrollItemBehaviour.Momentum, false, "2")]
    [InlineData(ScrollItemBehaviour.Momentum, true, "5")]
    public void AnObserverOfTheSelectionMayStopTheRowOrScrollOn(ScrollItemBehaviour kind, bool scrollsOn, string item)
    {
        MakeScroller(12, scroller => (scroller._isLoopable, scroller._scrollBehaviourType) = (true, kind));
        Scroller.RegisterObserver(
            new StateObserver(
                ScrollItemNotifyState.ItemSelected,
                () =>
                {
                    if (Scroller.GetSelectedComponentIndex() == 2 && scrollsOn)
                    {
                        Scroller.ScrollTo(90, 5, true, false);
                    }
                    else if (Scroller.GetSelectedComponentIndex() == 2)
                    {
                        Scroller.StopScroll();
                    }
                }
            )
        );
        Recorded.Clear();
        if (kind == ScrollItemBehaviour.Momentum)
        {
            ((MomentumScrollBehaviour)Scroller.CurrentScrollBehaviour!).ScrollAtMomemtumVelocity(-2000);
        }
        else
        {
            Scroller.ScrollLoop(1000, upward: true);
        }

        Frames(400, 0.02f);
        Assert.Equal((item, 0), AtCenter);
        Assert.Equal(1, Recorded.Count(static state => state == "ScrollFinished"));
    }

    [Theory]
    [InlineData(ScrollItemBehaviour.Standard)]
    [InlineData(ScrollItemBehaviour.Momentum)]
    public void AScrollFinishesIfAnObserverSendsTheRowToTheItemAtTheCentre(ScrollItemBehaviour kind)
    {
        MakeScroller(12, scroller => (scroller._isLoopable, scroller._scrollBehaviourType) = (true, kind));
        Scroller.RegisterObserver(
            new StateObserver(
                ScrollItemNotifyState.ItemSelected,
                () => Scroller.ScrollTo(90, Scroller.GetSelectedComponentIndex(), true, false)
            )
        );
        Scroller.SnapToItem(0);
        Recorded.Clear();
        // The first frame moves the row by exactly one item.
        if (kind == ScrollItemBehaviour.Momentum)
        {
            ((MomentumScrollBehaviour)Scroller.CurrentScrollBehaviour!).ScrollAtMomemtumVelocity(-1500);
        }
        else
        {
            Scroller.ScrollLoop(1500, upward: true);
        }

        Frames(40, 0.1f);
        Assert.Equal(("1", 0), AtCenter);
        Assert.Equal(1, Recorded.Count(static state => state == "ScrollFinished"));
        Assert.False(Scroller.IsItemControllerMoved);
    }

    [Fact]
    public void AGlidingRowMovesWithItsPanel()
    {
        MakeScroller(12, s_endless);
        var panel = new SceneObject("Panel").Transform;
        foreach (var part in new[] { Scroller.Transform, Scroller.BeginClippingPoint!, Scroller.EndClippingPoint! })
        {
            part.Parent = panel;
        }

        Scroller.ScrollTo(600, 6, true, false);
        for (var i = 0; i < 10; i++)
        {
            panel.Position += 20 * Vector3.UnitX;
            Frame(0.02f);
        }

        Assert.Equal(-120, Scroller.ItemContainers[0].Transform.LocalPosition.X, 0.1f);
    }

    /// <summary>Ten pictures that are 100 wide, however their colliders get that size.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0.25f)]
    public void AListOfScaledItemsHasItsVisibleLength(float scale)
    {
        MakeScroller(10);
        foreach (var item in Scroller.ScrollData!.ComponentList)
        {
            item.ToBeDisplayed!.Transform.LocalScale = new Vector3(scale);
            var box = item.ToBeDisplayed.GetComponent<BoxCollider>()!;
            (box.Size, item.ItemCollider) = (new Vector3(100 / scale, 100 / scale, 0), box);
        }

        Assert.Equal(1500, Scroller.CalculateScrollerDistance(), 0.1f);
    }

    [Fact]
    public void AListThatEndsStopsThere()
    {
        MakeScroller(20, static scroller => (scroller._firstItemAtBegin, scroller._snapItems) = (true, false));
        Drag(300, 900);
        Assert.Equal(240, Scroller.ItemContainers[Scroller.GetTopIndex()].Transform.Position.X, 0.01f);
        for (var i = 0; i < 8; i++)
        {
            Drag(1100, 100);
        }

        var last = Scroller.ItemContainers[Scroller.GetBottomIndex()];
        Assert.Equal("19", last.GetComponent<ItemContainer>()!.ItemID);
        Assert.Equal(1040, last.Transform.Position.X, 0.01f);
        Scroller.ScrollToNext();
        Frames(20);
        Assert.False(Scroller.IsScrolling);
        Assert.False(Scroller.IsItemControllerMoved);
    }

    [Fact]
    public void ATapChoosesAnItemAndADragDoesNot()
    {
        MakeScroller(12, s_endless);
        TakeRecorded();
        Drag(790, 792, frames: 1);
        Assert.Equal("tapped 1", TakeRecorded());
        Drag(790, 700, frames: 5);
        Assert.DoesNotContain("tapped", TakeRecorded());
    }

    [Theory]
    [InlineData(false, "tapped 0")]
    [InlineData(true, "button 0, tapped 0")]
    public void ARestingFingerChoosesOnlyAnItemThatIsStillBeneathIt(bool hasButtons, string chosen)
    {
        MakeScroller(
            12,
            scroller => (scroller._isLoopable, scroller._detectButtonsInItemContainer) = (true, hasButtons)
        );
        foreach (var item in hasButtons ? Scroller.ScrollData!.ComponentList : [])
        {
            item.ToBeDisplayed!.AddComponent<UIButton>().ButtonFiredResponse += () =>
                Recorded.Add($"button {item.ItemID}");
        }

        Scroller.ResetScrollController();
        Frame();
        foreach (var distance in (float[])[300, 0])
        {
            Scroller.SnapToItem(0);
            FingerDown(640, 300);
            Frame();
            FingerDown(1075, 300, finger: 1);
            Frame();
            for (var i = 1; i <= 5; i++)
            {
                FingerMove(1075 - distance * i / 5, 300, finger: 1);
                Frame();
            }

            FingerUp(1075 - distance, 300, finger: 1);
            Frames(5);
            Assert.Equal((distance > 0 ? "2" : "0", 0), AtCenter);
            TakeRecorded();
            FingerUp(640, 300);
            Frame();
            Assert.Equal(distance > 0 ? "" : chosen, TakeRecorded());
        }
    }

    [Fact]
    public void AFingerThatLeavesTheRowSidewaysLeavesItAtAnItem()
    {
        MakeScroller(12, s_endless);
        FingerDown(700, 300);
        Frame();
        FingerMove(640, 300);
        Frame();
        FingerMove(640, 600);
        Frame();
        FingerMove(500, 600);
        Frame();
        FingerUp(500, 600);
        Frames(20);
        Assert.Equal(0, AtCenter.Distance);
        Assert.False(Scroller.IsItemControllerMoved);
    }

    [Fact]
    public void ARowThatScrollsUnderTheFingerGoesOnFromThere()
    {
        MakeScroller(12, s_endless);
        FingerDown(700, 300);
        Frame();
        FingerMove(660, 300);
        Frame();
        Scroller.ScrollToNext();
        Frames(10);
        Assert.Equal(("1", 0), AtCenter);
        FingerMove(650, 300);
        Frame();
        Assert.Equal(("1", -10), AtCenter);
    }

    [Fact]
    public void AListThatChangesUnderTheFingerGoesOnFromThere()
    {
        MakeScroller(12, s_endless);
        FingerDown(700, 300);
        Frame();
        FingerMove(660, 300);
        Frame();
        Scroller.ResetScrollController();
        Assert.Equal(("0", 0), AtCenter);
        FingerMove(650, 300);
        Frame();
        Assert.Equal(("0", -10), AtCenter);
    }

    [Theory]
    [InlineData("remove", 2, "0 1 3")]
    [InlineData("destroy", 2, "0 1 3")]
    [InlineData("put back", 2, "0 1 2 3")]
    [InlineData("put back", 3, "0 1 2 3")]
    [InlineData("replace all", 0, "0 1 2 3")]
    public void EachContainerShowsThePictureOfItsItemOnly(string change, int index, string expected)
    {
        MakeScroller(4);
        var list = Scroller.ScrollData!;
        var item = list.ComponentList[index];
        list.ComponentList.Remove(item);
        if (change == "destroy")
        {
            EngineObject.DestroyNow(item.SceneObject);
        }
        else if (change == "replace all")
        {
            var other = MakeList(4);
            other.FeedComponentList();
            list.ComponentList = other.ComponentList;
        }

        Scroller.ResetScrollController();
        Frame();
        if (change == "put back")
        {
            list.ComponentList.Insert(index, item);
            Scroller.ResetScrollController();
        }

        var containers = Scroller.ItemContainers.ConvertAll(static o => o.GetComponent<ItemContainer>()!);
        Assert.Equal(expected, string.Join(' ', containers.Select(static container => container.ItemID)));
        foreach (var container in containers)
        {
            var picture = container.ScrollDataItem!.ToBeDisplayed;
            Assert.True(picture != null && picture.IsActive);
            Assert.Equal((1, container.Transform), (container.Transform.ChildCount, picture.Transform.Parent));
        }
    }

    [Theory]
    [InlineData("reset")]
    [InlineData("remove")]
    [InlineData("destroy")]
    [InlineData("scroll")]
    public void APictureThatWasMovedOutOfTheListStaysWhereItIs(string change)
    {
        MakeScroller(12, static scroller => scroller._isLoopable = true);
        var container = Scroller.ItemContainers[1].GetComponent<ItemContainer>()!;
        var (hat, item) = (container.Item!, container.ScrollDataItem!);
        var doll = new SceneObject("Doll").Transform;
        hat.Transform.SetParent(doll);
        if (change is "remove" or "destroy")
        {
            Scroller.ScrollData!.ComponentList.Remove(item);
        }

        if (change == "destroy")
        {
            EngineObject.DestroyNow(item.SceneObject);
        }

        if (change == "scroll")
        {
            for (var i = 0; i < 12; i++)
            {
                Scroller.SnapToItem(i);
                Frames(10);
            }
        }

        Scroller.ResetScrollController();
        Frames(2);
        Assert.True(hat != null && hat.IsActive && hat.Transform.Parent == doll);
        if (change is "reset" or "scroll")
        {
            hat.Transform.SetParent(item.Transform);
            Scroller.ResetScrollController();
            Assert.Same(item, hat.GetComponentInParent<ItemContainer>()!.ScrollDataItem);
            Assert.True(hat.IsActive);
        }

        Assert.DoesNotContain(Logged, static line => line.StartsWith("Exception"));
    }

    [Theory]
    [InlineData(true, 12)]
    [InlineData(false, 0)]
    public void ACopyShowsTheListThatWasCopiedWithIt(bool isListInside, int expected)
    {
        MakeScroller(3, static scroller => scroller.InitialScrollData = null);
        var list = MakeList(12);
        if (isListInside)
        {
            list.Transform.Parent = Scroller.Transform;
        }

        Scroller.ScrollData = list;
        var copy = SceneObject.Copy(Scroller);
        Frame();

        Assert.Equal(expected, copy.ScrollData.OrNull()?.Count ?? 0);
        Assert.Equal(
            copy.ItemContainers,
            copy.ItemContainersParent.GetComponentsInChildren<ItemContainer>()
                .ConvertAll(static container => container.SceneObject)
        );
        foreach (var row in new[] { Scroller, copy })
        {
            Assert.Equal(
                row.ScrollData == null ? 0 : 10,
                row.ItemContainers.Count(static container => container.Transform.ChildCount == 1)
            );
        }
    }

    [Fact]
    public void ARefreshOfAnEmptiedListShowsNothing()
    {
        MakeScroller(12);
        var pictures = Scroller.ScrollData!.ComponentList.ConvertAll(static item => item.ToBeDisplayed!);
        Scroller.ScrollData.ComponentList.Clear();
        Scroller.UpdateAllContainerImages(0);
        Assert.DoesNotContain(pictures, static picture => picture.IsActive);
    }

    [Fact]
    public void AnItemThatHasMovedToAnotherListStaysThereWhenTheFirstIsReset()
    {
        MakeScroller(5);
        var first = Scroller;
        MakeScroller(5);
        var item = first.ScrollData!.ComponentList[1];
        first.ScrollData.ComponentList.Remove(item);
        Scroller.ScrollData!.ComponentList.Add(item);
        Scroller.ResetScrollController();
        first.ResetScrollController();
        Assert.True(item.ToBeDisplayed!.IsActive);
        Assert.Same(Scroller, item.ToBeDisplayed.GetComponentInParent<ItemContainer>()!.ScrollController);
    }

    [Fact]
    public void AListThatIsEmptiedUnderTheFingerLeavesNothingToScroll()
    {
        MakeScroller(12, static scroller => (scroller._isLoopable, scroller._snapSpeed) = (true, 300));
        Scroller.SnapToItem(3);
        FingerDown(700, 300);
        Frame();
        FingerMove(500, 300);
        Frame();
        Scroller.ScrollData = MakeList(0);
        FingerMove(450, 300);
        Frame();
        FingerUp(450, 300);
        Frame();
        Scroller.ScrollToNext();
        Assert.Equal((-1, null), (Scroller.GetSelectedComponentIndex(), Scroller.GetSelectedComponent()));
        Assert.Empty(Logged);
    }

    [Fact]
    public void AColumnGrowsDownwardsAndFollowsTheFinger()
    {
        MakeScroller(
            20,
            static scroller =>
            {
                (scroller._isVertical, scroller._isLoopable) = (true, true);
                (scroller._beginClippingPoint, scroller._endClippingPoint) = (Point(Middle, 700), Point(Middle, -100));
            }
        );
        Assert.Equal((0, 300), Selected());
        Assert.Equal(150, Scroller.ItemContainers[Scroller.GetItemContainerIndex(1)].Transform.Position.Y);
        FingerDown(Middle, 250);
        Frame();
        FingerMove(Middle, 540);
        Frame(0.5f);
        FingerUp(Middle, 540);
        Frames(20);
        Assert.Equal((2, 300), Selected());
        Scroller.ScrollToPrevious();
        Frames(20);
        Assert.Equal((1, 300), Selected());

        (int, float) Selected() =>
            (
                Scroller.GetSelectedComponentIndex(),
                MathF.Round(Scroller.ItemContainers[Scroller.SelectedIndex].Transform.Position.Y, 2)
            );
    }

    [Theory]
    [InlineData(20)]
    [InlineData(1000)]
    public void ScrollingAllocatesNothingHoweverLongTheList(int items)
    {
        MakeScroller(
            items,
            static scroller =>
                (scroller._isLoopable, scroller._scrollBehaviourType) = (true, ScrollItemBehaviour.Momentum)
        );
        Scroller.UnregisterObserver(this);
        Scroller.ScrollLoop(3000, upward: true);
        Frames(400, 0.02f);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(400, 0.02f);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 4000);
    }

    [Fact]
    public void ThePoolGrowsWithoutForgettingWhatItShows()
    {
        MakeScroller(20, s_endless);
        var shown = Scroller.ScrollItemReferenceIndex.ToArray();
        Scroller.AdjustContainerSize(11);
        Scroller.IncreaseContainerSize(12);
        Assert.Equal([.. shown, 0, 0], Scroller.ScrollItemReferenceIndex);
        Assert.Equal(12, Scroller.ScrollItemContainersOffset.Length);
    }

    [Fact]
    public void AScrolledRowGoesOnWithFewerContainers()
    {
        MakeScroller(12, s_endless);
        Drag(1000, 1000 - 460);
        Drag(1000, 1000 - 460);
        Assert.Equal(("6", 0), AtCenter);

        Scroller.AdjustNbItemContainer(4);
        Assert.Equal(("6", 0), AtCenter);
        Drag(700, 700 - 160);
        Assert.Equal(("7", 0), AtCenter);
        Assert.Empty(Logged);

        Scroller.AdjustNbItemContainer(20);
        Assert.Equal((12, "7"), (Scroller.ItemContainers.Count, AtCenter.Item));
    }

    [Fact]
    public void ARowThatHasLostItsEndCannotMove()
    {
        MakeScroller(20, static scroller => scroller._firstItemAtBegin = true);
        Scroller.ReduceContainerSize(3);
        Assert.False(Scroller.CurrentScrollBehaviour!.CanMove(default, upwards: true));
    }

    [Fact]
    public void AHiddenItemWithoutAPictureTakesNoRoom()
    {
        MakeScroller(3);
        var before = Scroller.CalculateScrollerDistance();
        var item = Scroller.ScrollData!.ComponentList[1];
        (item.ShowInTray, item.ToBeDisplayed) = (false, null);
        Assert.Equal(before - 100, Scroller.CalculateScrollerDistance());
    }

    private sealed class StateObserver(ScrollItemNotifyState state, Action onReached) : IObserver
    {
        public void OnNotify(ISubject subject, object? args)
        {
            if (args is ScrollItemNotifyState reached && reached == state)
            {
                onReached();
            }
        }
    }
}
