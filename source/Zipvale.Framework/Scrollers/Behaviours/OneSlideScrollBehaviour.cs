using System.Numerics;

namespace Zipvale.Framework;

/// <summary>
/// Scrolls by pages: a flick turns one page, however fast it is. A longer drag stops at the item nearest to the centre.
/// </summary>
public class OneSlideScrollBehaviour : ScrollBehaviour
{
    public const float MinScrollThreshold = 0.01f;
    public const float MaxScrollThreshold = 0.5f;

    private int _startContainerIndex;
    private int _startItemIndex;
    private float _touchDownPosition;

    public OneSlideScrollBehaviour(ScrollItemController scrollItemController)
        : base(scrollItemController)
    {
        AreLimitItemsCentered = scrollItemController.AreLimitItemsCentered;
        ScrollThreshold = scrollItemController.ScrollThreshold;
        VelocityThreshold = scrollItemController.VelocityThreshold;
    }

    /// <summary>The share of an item's space that a slow drag must cover to turn the page.</summary>
    public float ScrollThreshold
    {
        get;
        set => field = value <= 0 ? MinScrollThreshold : Math.Min(value, MaxScrollThreshold);
    }

    /// <summary>Whether the first and the last item can be dragged no further than to the centre point.</summary>
    public bool AreLimitItemsCentered { get; set; }

    /// <summary>The speed of the finger, in units per second, from which a drag of any length turns the page.</summary>
    public float VelocityThreshold { get; set; }

    public override bool OnScrollTouchStart(ScrollTouchController scrollTouchCtrl)
    {
        ScrollItemController.FindSelectedComponent();
        _startContainerIndex = ScrollItemController.SelectedIndex;
        _startItemIndex = SelectedItem();
        _touchDownPosition = scrollTouchCtrl.DragPositionOffSet[ScrollItemController.Axis];
        return base.OnScrollTouchStart(scrollTouchCtrl);
    }

    public override void OnScrollTouchEnd(ScrollTouchController scrollTouchCtrl)
    {
        ScrollItemController.FindSelectedComponent();
        GlideTo(ScrollVelocity, ItemAfter(scrollTouchCtrl));
        ScrollItemController.NotifyObservers(scrollTouchCtrl);
    }

    public override void StopScroll()
    {
        if (SnapSpeed > 0 && ScrollItemController.SnapItems)
        {
            Settle();
        }
        else
        {
            base.StopScroll();
        }
    }

    public override bool CanMove(Vector3 positionOffset, bool upwards)
    {
        if (!AreLimitItemsCentered)
        {
            return base.CanMove(positionOffset, upwards);
        }

        return ScrollItemController.IsLoopable
            || !IsAtEnd(upwards, out var container)
            || !IsBeyond(
                container.Transform.Position[ScrollItemController.Axis]
                    - ScrollItemController.CenterPoint.Position[ScrollItemController.Axis],
                positionOffset,
                upwards
            );
    }

    /// <summary>Returns the index of the item at which the row stops after a drag.</summary>
    private int ItemAfter(ScrollTouchController scrollTouchCtrl)
    {
        var selected = ScrollItemController.SelectedIndex;
        if (selected != _startContainerIndex || SelectedItem() != _startItemIndex)
        {
            return SelectedItem();
        }

        var axis = ScrollItemController.Axis;
        var velocity = ReleaseVelocity(scrollTouchCtrl);
        var moved = scrollTouchCtrl.DragPositionOffSet[axis] - _touchDownPosition;
        var isTurned =
            Math.Abs(velocity) >= VelocityThreshold
            || Math.Abs(moved) > scrollTouchCtrl.DragDeltaTolerance[axis]
                && Math.Abs(moved) >= ScrollThreshold * ScrollItemController.GetSelectedItemSpace();
        if (!isTurned)
        {
            return _startItemIndex;
        }

        // A finger that moves against the row's direction brings the next item in.
        var direction = Math.Abs(velocity) >= VelocityThreshold ? velocity : moved;
        var step = -Math.Sign(direction) * ScrollItemController.Forwards;
        var isInList = _startItemIndex + step >= 0 && _startItemIndex + step < ScrollItemController.ScrollData!.Count;
        return isInList || ScrollItemController.IsLoopable ? _startItemIndex + step : _startItemIndex;
    }

    private int SelectedItem() => ScrollItemController.ScrollItemReferenceIndex[ScrollItemController.SelectedIndex];
}
