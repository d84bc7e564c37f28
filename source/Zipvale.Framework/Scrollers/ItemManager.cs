/*
 * Translates notifications from scrollers into calls of virtual methods that a screen overrides.
 * OnNotify sorts them by the type of the argument, and one handler per type then picks the method
 * from the touch, button or scroll state. Two fields carry state between notifications: the
 * pressed button, which a scroll move cancels, and the last container sub-state, which decides
 * whether the end of a touch counts as cancelled. Both depend on events arriving in the order in
 * which they happen.
 */
namespace Zipvale.Framework;

/// <summary>
/// Base class of screens with scrollers: calls one of its virtual methods for each event of the observed scrollers.
/// Dragging a row cancels the press on a button inside an item.
/// </summary>
public class ItemManager : SubjectObserver
{
    /// <summary>The items of a scroller, for use by subclasses.</summary>
    internal ScrollData? ScrollData;

    /// <summary>
    /// Null while no press is tracked. OnButtonDown sets it, and OnButtonUp or a scroll move clears
    /// it.
    /// </summary>
    private UIButton? _downButton;

    /// <summary>The sub-state of the last container event since the area was touched.</summary>
    private ItemContainerTouchSubStates _lastItemContainerSubState;

    public override void OnNotify(ISubject subject, object? args)
    {
        // Notifications from other subjects are dropped, even if their argument is a container or
        // a button.
        if (subject is not BaseItemController scroller)
        {
            return;
        }

        switch (args)
        {
            case ScrollTouchController area:
                HandleArea(area);
                break;
            case ItemContainer container:
                HandleContainer(container);
                break;
            case UIButton button:
                HandleButton(button);
                break;
            // The guard drops scroll states from controllers of other types. A null argument
            // matches no case and is ignored too.
            case ScrollItemNotifyState state when scroller is ScrollItemController:
                HandleScroller(scroller, state);
                break;
        }
    }

    /// <summary>
    /// An override must call this base method, or a later scroll has no button to cancel.
    /// </summary>
    protected virtual void OnButtonDown(UIButton button) => _downButton = button;

    protected virtual void OnButtonUp(UIButton button) => _downButton = null;

    /// <summary>
    /// Runs for each scroll move, but cancels a press only once, since the field is null
    /// afterwards. An override that skips the base leaves the button pressed during the scroll.
    /// </summary>
    protected virtual void OnScrollTouchMove(ScrollTouchController scrollTouchController)
    {
        if (_downButton != null)
        {
            _downButton.CancelButton();
            _downButton = null;
        }
    }

    protected virtual void OnItemTouchBegin(ItemContainer itemContainer) { }

    protected virtual void OnItemTouchTap(ItemContainer itemContainer) { }

    protected virtual void OnItemTouchDrop(ItemContainer itemContainer) { }

    protected virtual void OnItemTouchDrag(ItemContainer itemContainer) { }

    protected virtual void OnItemTouchCancel(ItemContainer itemContainer) { }

    protected virtual void OnButtonFire(UIButton button) { }

    protected virtual void OnScrollTouchBegin(ScrollTouchController scrollTouchController) { }

    protected virtual void OnScrollTouchEnd(ScrollTouchController scrollTouchController) { }

    protected virtual void OnScrollTouchCancel(ScrollTouchController scrollTouchController) { }

    protected virtual void OnScrollSelectItem(ScrollDataItem? dataItem) { }

    protected virtual void OnItemSnap(ScrollDataItem? dataItem) { }

    protected virtual void OnScrollStarted(ScrollDataItem? dataItem) { }

    protected virtual void OnScrollFinished() { }

    private void HandleArea(ScrollTouchController area)
    {
        switch (area.TouchState, area.TouchSubState)
        {
            case (ScrollTouchStates.TouchStart, _):
                // TouchFail is the starting value, so a touch that ends without any container
                // event counts as cancelled.
                _lastItemContainerSubState = ItemContainerTouchSubStates.TouchFail;
                OnScrollTouchBegin(area);
                break;
            case (ScrollTouchStates.TouchMove, ScrollTouchSubStates.TouchScroll):
                OnScrollTouchMove(area);
                break;
            // Must stay above the general TouchEnd case. The end of a scroll is thus reported as
            // an end and never as a cancel, whatever the last container event was.
            case (ScrollTouchStates.TouchEnd, ScrollTouchSubStates.TouchScroll):
                OnScrollTouchEnd(area);
                break;
            // Relies on the container's last event arriving before this one. After a tap the
            // stored value is TouchTap, so nothing is called here; after TouchFail the touch is
            // reported as cancelled.
            case (ScrollTouchStates.TouchEnd, _)
                when _lastItemContainerSubState == ItemContainerTouchSubStates.TouchFail:
                OnScrollTouchCancel(area);
                break;
        }
    }

    private void HandleContainer(ItemContainer container)
    {
        // Stored for every container event, including those that match no case below. The value is
        // copied because a container can reset its touch states right after notifying, as
        // DraggableItemContainer does.
        _lastItemContainerSubState = container.TouchSubState;
        switch (container.TouchState, container.TouchSubState)
        {
            case (ItemContainerTouchStates.TouchStart, _):
                OnItemTouchBegin(container);
                break;
            case (ItemContainerTouchStates.TouchMove, ItemContainerTouchSubStates.TouchDrag):
                OnItemTouchDrag(container);
                break;
            case (ItemContainerTouchStates.TouchEnd, ItemContainerTouchSubStates.TouchTap):
                OnItemTouchTap(container);
                break;
            case (ItemContainerTouchStates.TouchEnd, ItemContainerTouchSubStates.TouchDrag):
                OnItemTouchDrop(container);
                break;
            // Catches the ends that are neither tap nor drop, so it must come last. A draggable
            // container whose touch the system cancels arrives here with TouchFail, even if it was
            // being dragged.
            case (ItemContainerTouchStates.TouchEnd, _):
                OnItemTouchCancel(container);
                break;
        }
    }

    private void HandleButton(UIButton button)
    {
        switch (button.ButtonComponentState)
        {
            case ButtonComponentState.ButtonDown:
                OnButtonDown(button);
                break;
            // A cancelled press also ends in OnButtonUp, so the tracked button is forgotten in
            // both cases. Only ButtonFire reports a completed press.
            case ButtonComponentState.ButtonUp or ButtonComponentState.ButtonCancel:
                OnButtonUp(button);
                break;
            case ButtonComponentState.ButtonFire:
                OnButtonFire(button);
                break;
        }
    }

    private void HandleScroller(BaseItemController scroller, ScrollItemNotifyState state)
    {
        switch (state)
        {
            case ScrollItemNotifyState.ItemSelected:
                // The selection is read from the scroller when the event arrives, as the state
                // itself carries no item. Overrides must accept null.
                OnScrollSelectItem(scroller.GetSelectedComponent());
                break;
            case ScrollItemNotifyState.ItemSnapped:
                OnItemSnap(scroller.GetSelectedComponent());
                break;
            case ScrollItemNotifyState.ScrollStarted:
                OnScrollStarted(scroller.GetSelectedComponent());
                break;
            case ScrollItemNotifyState.ScrollFinished:
                OnScrollFinished();
                break;
        }
    }
}
