using Zipvale.Engine;

namespace Zipvale.Framework;

public partial class ScrollItemController
{
    /// <summary>Shows another item at once, without scrolling. Does nothing if the index is outside the list.</summary>
    public override void SnapToItem(int index)
    {
        Initialize(force: false);
        if (ScrollData != null && index >= 0 && index < ScrollData.Count)
        {
            ClearScrollController();
            InitContainers(index, isSnapping: true);
        }
    }

    public override void SnapToItem(string name)
    {
        if (IndexOf(name) is >= 0 and var index)
        {
            SnapToItem(index);
        }
        else
        {
            Log.Warning("SnapToItem: Invalid index to snap to, requested name was: " + name, this);
        }
    }

    /// <summary>
    /// Scrolls until an item reaches the centre point. Does nothing unless the list <see cref="IsScrollable"/>.
    /// </summary>
    /// <param name="scrollToClosest">
    /// Whether an endless list scrolls in the shorter direction instead of always forwards.
    /// </param>
    /// <param name="ignoreCurrentIndex">
    /// Whether to scroll on if the item is already at the centre point: an endless list makes a full turn, any other
    /// stops at its end.
    /// </param>
    public virtual void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        if (CanScrollToIndex(index))
        {
            _scrollBehaviour?.ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
        }
    }

    /// <summary>Scrolls until the item with the given id reaches the centre point.</summary>
    public virtual void ScrollTo(float velocity, string name, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        if (IndexOf(name) is >= 0 and var index)
        {
            ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
        }
        else
        {
            Log.Warning("Invalid index to scroll to", this);
        }
    }

    public virtual void ScrollToNext() => ScrollBy(1);

    public virtual void ScrollToPrevious() => ScrollBy(-1);

    public virtual void ScrollToNearest() => ScrollBy(0);

    public virtual bool CanScrollToIndex(int index) =>
        ScrollData != null && ItemContainers.Count > 1 && (IsLoopable || index >= 0 && index < ScrollData.Count);

    /// <summary>
    /// Scrolls continuously, in an endless list, even if that is not <see cref="IsScrollable"/>.
    /// </summary>
    /// <param name="velocity">0 for <see cref="ScrollVelocity"/>.</param>
    /// <param name="upward">Towards later items.</param>
    public virtual void ScrollLoop(float velocity, bool upward)
    {
        if (IsLoopable && CanScrollToIndex(0))
        {
            _scrollBehaviour?.ScrollLoop(velocity == 0 ? ScrollVelocity : Math.Abs(velocity), upward);
        }
    }

    public virtual void StopScroll() => _scrollBehaviour?.StopScroll();

    /// <summary>Spins the row through one full turn, if it scrolls with momentum.</summary>
    public override void Scroll360Momentum() => (_scrollBehaviour as MomentumScrollBehaviour)?.Scroll360();

    public override bool OnTouchStart(ScrollTouchController touchCtrl) =>
        _scrollBehaviour?.OnScrollTouchStart(touchCtrl) == true;

    public override void OnTouchMoved(ScrollTouchController touchCtrl) =>
        _scrollBehaviour?.OnScrollTouchMoved(touchCtrl);

    public override void OnTouchEnd(ScrollTouchController touchCtrl)
    {
        if (
            _scrollBehaviour is not null
            && ItemContainers.Count > 0
            && (touchCtrl.TouchSubState == ScrollTouchSubStates.TouchScroll || _scrollBehaviour.IsLeftBetweenItems)
        )
        {
            _scrollBehaviour.OnScrollTouchEnd(touchCtrl);
        }
        else
        {
            NotifyObservers(touchCtrl);
        }
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        if (subject is ItemContainer container)
        {
            HandleItemContainerTouchEvents(container, args);
        }
    }

    public override void OnItemContainerTouchStart(ItemContainer itemContainer) =>
        _scrollBehaviour?.OnItemContainerTouchStart(itemContainer);

    public override void OnItemContainerTouchMoved(ItemContainer itemContainer) =>
        _scrollBehaviour?.OnItemContainerTouchMoved(itemContainer);

    public override void OnItemContainerTouchEnd(ItemContainer itemContainer) =>
        _scrollBehaviour?.OnItemContainerTouchEnd(itemContainer);

    private void ScrollBy(int items)
    {
        if (SelectedIndex < 0 || SelectedIndex >= ScrollItemReferenceIndex.Length)
        {
            FindSelectedComponent();
        }

        if (SelectedIndex >= 0)
        {
            ScrollTo(ScrollVelocity, ScrollItemReferenceIndex[SelectedIndex] + items, true, false);
        }
    }

    private int IndexOf(string name) => ScrollData == null ? -1 : ScrollData.GetIndex(name);
}
