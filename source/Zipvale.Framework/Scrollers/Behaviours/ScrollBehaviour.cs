using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Moves a scroller's row with the finger, or by itself towards an item. "Upwards" means towards later items: a
/// vertical row moves up, a horizontal row left. A container's position is the row's position plus the container's
/// offset.
/// </summary>
public class ScrollBehaviour
{
    /// <summary>1 = the row moves up or to the right, -1 = down or to the left.</summary>
    protected float ScrollDirectionModifier = -1;

    /// <summary>The time of the drag sample before the last one.</summary>
    protected float ScrollStartTime;

    protected ScrollItemController ScrollItemController;

    /// <summary>The row's position.</summary>
    protected Vector3 PreviousPosition;

    /// <summary>The drag sample before the last one.</summary>
    protected Vector3 ScrollStartPosition;

    private Vector3 _fingerPosition;
    private float _previousTime;
    private float _snapSpeed;

    /// <summary>Whether the row passes its target item once before it stops there.</summary>
    private bool _ignoreScrollOnIndex;

    /// <summary>
    /// Whether the containers were laid out again, so that their offsets no longer match the row's position.
    /// </summary>
    private bool _isLaidOut;

    /// <summary>The row's scale in the world when the containers' offsets were calculated.</summary>
    private float _scale;

    /// <summary>How far the row is behind the finger that drags it; null until the drag begins.</summary>
    private float? _lag;

    /// <summary>Whether the finger came down on a moving row.</summary>
    private bool _isInterrupted;

    public ScrollBehaviour(ScrollItemController scrollCtrl)
    {
        ScrollItemController = scrollCtrl;
        ScrollVelocity = CurrentVelocity = scrollCtrl.ScrollVelocity;
        SnapSpeed = scrollCtrl.SnapSpeed;
    }

    /// <summary>Whether the finger's last movement was along the row, and therefore moved the row.</summary>
    public bool IsWinthinDragAngle { get; private protected set; }

    public bool IsItemContainerTouched { get; private protected set; }

    public int ScrollDirection => (int)ScrollDirectionModifier;

    /// <summary>The item at which the row is to stop.</summary>
    public int ScrollToIndex { get; private set; }

    /// <summary>How fast the row glides to an item after a drag; 0 = at once.</summary>
    public float SnapSpeed
    {
        get => _snapSpeed;
        set => _snapSpeed = Math.Max(0, value);
    }

    public bool IsScrolling { get; set; }

    /// <summary>Whether the row has moved since it last came to rest.</summary>
    public bool IsScrollControllerMoved { get; set; }

    public bool IsInitialized { get; set; }

    public float ScrollVelocity { get; set; }

    /// <summary>The first container of the row.</summary>
    public int TopIndex { get; set; }

    /// <summary>The last container of the row.</summary>
    public int BottomIndex { get; set; }

    public bool IsItemContainerDragged { get; set; }

    /// <summary>Whether the row scrolls continuously until it is stopped.</summary>
    public bool IsScrollLooping { get; set; }

    public virtual bool IsScrollable { get; set; } = true;

    /// <summary>Whether the row pauses with the game.</summary>
    public bool IsHandlingPauseManager { get; set; }

    public float CurrentVelocity { get; set; }

    /// <summary>How far the row moves in this frame.</summary>
    public virtual float Displacement => Time.DeltaTime * ScrollDirectionModifier * MathF.Abs(CurrentVelocity);

    /// <summary>Whether the row rests where a finger left it, and is not moving to an item yet.</summary>
    internal bool IsLeftBetweenItems => !IsScrolling && (IsScrollControllerMoved || _isInterrupted);

    /// <summary>
    /// Whether the row is about to leave the selected item behind. False while it scrolls continuously, because it may
    /// be stopped at any item.
    /// </summary>
    internal virtual bool IsPassing =>
        IsScrolling
        && HasTarget
        && ScrollItemController.SelectedIndex >= 0
        && References[ScrollItemController.SelectedIndex] != ScrollToIndex;

    /// <summary>Whether a scroll ends at an item, so that the row must not jump past it.</summary>
    private protected virtual bool HasTarget => !IsScrollLooping;

    private int Axis => ScrollItemController.Axis;

    private float Scale => ScrollItemController.Transform.WorldScale[Axis];

    private int Forwards => ScrollItemController.Forwards;

    private int[] References => ScrollItemController.ScrollItemReferenceIndex;

    private Vector3[] Offsets => ScrollItemController.ScrollItemContainersOffset;

    private List<SceneObject> Containers => ScrollItemController.ItemContainers;

    /// <summary>Returns whether the row claims the touch.</summary>
    public virtual bool OnScrollTouchStart(ScrollTouchController scrollTouchCtrl)
    {
        var wasMoving = IsScrolling || IsScrollControllerMoved || _isInterrupted;
        ResetScrollState();
        _isInterrupted = wasMoving;
        _lag = null;
        PreviousPosition = ScrollStartPosition = _fingerPosition = scrollTouchCtrl.DragPositionOffSet;
        _previousTime = ScrollStartTime = Time.Now;
        TakeOffsets();
        ScrollItemController.NotifyObservers(scrollTouchCtrl);
        return IsScrollable;
    }

    public virtual void OnScrollTouchMoved(ScrollTouchController scrollTouchCtrl)
    {
        if (Scale == 0)
        {
            // The row has shrunk to nothing below the finger.
            return;
        }

        var position = scrollTouchCtrl.DragPositionOffSet;
        var moved = position - _fingerPosition;
        var (along, across) = (moved[Axis], moved[1 - Axis]);
        IsWinthinDragAngle =
            IsScrollable
            && scrollTouchCtrl.TouchSubState != ScrollTouchSubStates.TouchFail
            && along != 0
            && MathF.Abs(across / along) < ScrollItemController.MaxScrollableAngleRatio;
        if (_isLaidOut || Scale != _scale || PreviousPosition != _fingerPosition)
        {
            // The list has changed, scrolled or grown during the drag, which continues from the new positions.
            PreviousPosition = _fingerPosition;
            TakeOffsets();
            _lag = 0;
        }

        if (IsWinthinDragAngle)
        {
            // The row starts without a jump, and then moves faster than the finger until it has caught up.
            var tolerance = scrollTouchCtrl.DragDeltaTolerance[Axis];
            var catchUp = MathF.Abs(along) / 2;
            _lag = _lag is { } lag
                ? lag - Math.Clamp(lag, -catchUp, catchUp)
                : Math.Clamp(along, -tolerance, tolerance);
            var place = position;
            place[Axis] -= _lag.Value;
            Move(place, along);
            // A pull at the end of the list is no tap either, although it does not move the row.
            IsScrollControllerMoved = true;
        }

        (ScrollStartPosition, ScrollStartTime) = (PreviousPosition, _previousTime);
        (PreviousPosition, _previousTime) = (position, Time.Now);
        _fingerPosition = position;
        ScrollItemController.FindSelectedComponent();
        if (IsScrollControllerMoved)
        {
            ScrollItemController.NotifyObservers(scrollTouchCtrl);
        }
    }

    public virtual void OnScrollTouchEnd(ScrollTouchController scrollTouchCtrl)
    {
        ScrollItemController.NotifyObservers(scrollTouchCtrl);
        Settle();
    }

    /// <summary>Initializes the behaviour at the first call; later calls do nothing.</summary>
    public virtual void Initialize(ScrollItemController scrollItemController)
    {
        if (!IsInitialized)
        {
            IsInitialized = true;
            ScrollItemController = scrollItemController;
            ResetScrollState();
            TopIndex = scrollItemController.GetTopIndex();
            BottomIndex = scrollItemController.GetBottomIndex();
        }
    }

    /// <summary>Called by the scroller every frame.</summary>
    public virtual void Update()
    {
        var isPaused = IsHandlingPauseManager && !PauseManager.IsInstanceNull && PauseManager.Instance.IsPaused;
        // A row that is about to grow from nothing waits.
        if (IsScrolling && !isPaused && Scale != 0)
        {
            Scroll();
        }
    }

    public virtual void ResetScrollState()
    {
        IsItemContainerTouched = false;
        IsScrolling = false;
        IsScrollControllerMoved = false;
        IsItemContainerDragged = false;
        IsScrollLooping = false;
        _ignoreScrollOnIndex = false;
        _isInterrupted = false;
    }

    public virtual void ResetScrollPreviousPosition(Vector2 position) =>
        PreviousPosition = _fingerPosition = new Vector3(position, 0);

    /// <summary>See <see cref="Framework.ScrollItemController.ScrollTo(float, int, bool, bool)"/>.</summary>
    public virtual void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        if (!IsScrollable)
        {
            return;
        }

        var last = ScrollItemController.ScrollData!.Count - 1;
        if (index < 0)
        {
            index = ScrollItemController.IsLoopable ? last : 0;
        }
        else if (index > last)
        {
            index = ScrollItemController.IsLoopable ? 0 : last;
        }

        TakeOffsets();
        IsScrollLooping = false;
        ScrollToIndex = index;
        CurrentVelocity = velocity;
        IsScrolling = true;
        _ignoreScrollOnIndex = ignoreCurrentIndex;
        CheckScrollDirection(scrollToClosest);
        if (IsScrolling)
        {
            Notify(ScrollItemNotifyState.ScrollStarted);
        }
    }

    public virtual void ScrollLoop(float velocity, bool upward)
    {
        IsScrollLooping = true;
        IsScrolling = true;
        CurrentVelocity = MathF.Abs(velocity);
        ScrollDirectionModifier = upward ? -Forwards : Forwards;
    }

    public virtual void OnItemContainerTouchStart(ItemContainer itemContainer)
    {
        IsItemContainerTouched = true;
        ScrollItemController.NotifyObservers(itemContainer);
    }

    public virtual void OnItemContainerTouchMoved(ItemContainer itemContainer)
    {
        IsItemContainerDragged |= itemContainer.TouchSubState == ItemContainerTouchSubStates.TouchDrag;
        ScrollItemController.NotifyObservers(itemContainer);
    }

    public virtual void OnItemContainerTouchEnd(ItemContainer itemContainer)
    {
        IsItemContainerTouched = false;
        IsItemContainerDragged = false;
        ScrollItemController.NotifyObservers(itemContainer);
    }

    /// <summary>Scrolls towards later items. Returns false at the end of the list.</summary>
    public virtual bool MoveUpwards(Vector3 positionOffset) => TryMove(positionOffset, upwards: true);

    /// <summary>Scrolls towards earlier items. Returns false at the start of the list.</summary>
    public virtual bool MoveDownwards(Vector3 positionOffset) => TryMove(positionOffset, upwards: false);

    public virtual void StopScroll() => OnScrollFinished();

    /// <summary>Moves all containers to their places relative to the given position of the row.</summary>
    public virtual void MoveItemContainersByPositionOffset(Vector3 positionOffset)
    {
        IsScrollControllerMoved = true;
        for (var i = 0; i < Containers.Count; i++)
        {
            if (Containers[i] != null)
            {
                Containers[i].GetComponent<ItemContainer>()!.RemoveTappedFeedback();
                PlaceAlong(Containers[i].Transform, positionOffset[Axis] + Offsets[i][Axis]);
            }
        }

        if (!TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.OnRowMoved();
        }
    }

    public virtual void Scroll()
    {
        // The row may be growing, or sliding in with its panel.
        TakeOffsets();
        var distance = Displacement;
        if (HasTarget && ScrollItemController.SelectedIndex >= 0)
        {
            // A late frame must not carry the row past the item that it is to stop at.
            var limit = HalfSpaceOf(ScrollItemController.SelectedIndex);
            distance = limit > 0 ? Math.Clamp(distance, -limit, limit) : distance;
        }

        PreviousPosition[Axis] += distance;
        Move(PreviousPosition, ScrollDirectionModifier);
        CheckScrollEnd();
    }

    /// <summary>Called when the row has come to rest.</summary>
    public virtual void OnScrollFinished()
    {
        IsScrolling = false;
        if (ScrollItemController.SnapItems)
        {
            SnapToSelectedComponent();
            if (IsScrolling)
            {
                // An observer has started another scroll, which will finish instead.
                return;
            }
        }

        ResetScrollState();
        Notify(ScrollItemNotifyState.ScrollFinished);
    }

    public virtual void CheckScrollEnd()
    {
        if (!IsScrollLooping)
        {
            var selected = ScrollItemController.SelectedIndex;
            if (selected >= 0 && selected < Containers.Count && References[selected] == ScrollToIndex)
            {
                if (DistanceToCenter(selected) * ScrollDirectionModifier >= 0)
                {
                    IsScrolling = _ignoreScrollOnIndex;
                }
            }
            else
            {
                _ignoreScrollOnIndex = false;
            }
        }

        // An observer of the selection may stop the row, which finishes the scroll, or scroll on. If it scrolls to the
        // item that is already at the centre point, the scroll still has to finish here.
        var isOver = !IsScrolling;
        ScrollItemController.FindSelectedComponent();
        if (isOver && !IsScrolling || IsLeftBetweenItems)
        {
            OnScrollFinished();
        }
    }

    public virtual void CheckScrollDirection(bool scrollToClosest)
    {
        ScrollItemController.FindSelectedComponent();
        var selected = ScrollItemController.SelectedIndex;
        var (current, target) = (References[selected], ScrollToIndex);
        if (current == target)
        {
            var distance = DistanceToCenter(selected);
            if (distance == 0)
            {
                IsScrolling = _ignoreScrollOnIndex;
            }
            else
            {
                ScrollDirectionModifier = -MathF.Sign(distance);
            }

            return;
        }

        var isForward = target > current;
        if (ScrollItemController.IsLoopable)
        {
            // If an earlier item is exactly half a turn away, the row keeps its last direction.
            var count = ScrollItemController.ScrollData!.Count;
            var way = (target - current + count) % count;
            if (scrollToClosest && !isForward && way * 2 == count)
            {
                return;
            }

            isForward = !scrollToClosest || way * 2 <= count;
        }

        ScrollDirectionModifier = isForward ? -Forwards : Forwards;
    }

    /// <summary>Resets the ends of the row after its containers were laid out again.</summary>
    public virtual void ResetBounds()
    {
        TopIndex = 0;
        BottomIndex = Containers.Count - 1;
        _isLaidOut = true;
    }

    /// <summary>Moves the selected item to the centre point at once.</summary>
    public virtual void SnapToSelectedComponent()
    {
        ScrollItemController.FindSelectedComponent();
        var selected = ScrollItemController.SelectedIndex;
        if (selected < 0 || selected >= References.Length)
        {
            return;
        }

        using (ScrollItemController.Transform.AtFullSize())
        {
            TakeOffsets();
            var distance = DistanceToCenter(selected);
            PreviousPosition -= Containers[selected].Transform.Position - ScrollItemController.CenterPoint.Position;
            Move(PreviousPosition, distance == 0 ? Forwards : -distance);
        }

        OnSnapped();
    }

    public virtual void OnSnapped() => Notify(ScrollItemNotifyState.ItemSnapped);

    /// <summary>Returns false at the end of the list, and then also moves the row back to that end.</summary>
    public virtual bool CanMove(Vector3 positionOffset, bool upwards)
    {
        if ((uint)TopIndex >= Containers.Count || (uint)BottomIndex >= Containers.Count)
        {
            // Without valid indices, the ends of the list cannot be checked; only an endless list needs no check.
            return ScrollItemController.IsLoopable;
        }

        if (ScrollItemController.IsLoopable || !IsAtEnd(upwards, out var container))
        {
            return true;
        }

        var bounds = ScrollItemController.BoundsOf(container);
        var sign = upwards ? Forwards : -Forwards;
        var edge = bounds.Center[Axis] + sign * bounds.Extents[Axis];
        var end = upwards ? ScrollItemController.EndClippingPoint! : ScrollItemController.BeginClippingPoint!;
        return !IsBeyond(
            edge - (end.Position[Axis] - sign * ScrollItemController.PaddingPerItem),
            positionOffset,
            upwards
        );
    }

    /// <summary>
    /// Subtracts an offset from the positions of all containers, and updates their offsets from the row's position.
    /// </summary>
    public virtual void OffsetContainers(float offset, Vector3 containerOffset)
    {
        for (var i = 0; i < Containers.Count; i++)
        {
            if (Containers[i] != null)
            {
                var place = Containers[i].Transform.Position[Axis] - offset;
                PlaceAlong(Containers[i].Transform, place);
                Offsets[i][Axis] = place - containerOffset[Axis];
            }
        }
    }

    /// <summary>
    /// Moves each container that is out of sight at one end of the row to the other end, where it shows the next item.
    /// </summary>
    public virtual void SwitchItemContainers(Vector3 positionOffset, bool upwards)
    {
        for (var i = 0; i < Containers.Count; i++)
        {
            if (!TrySwitch(positionOffset, upwards))
            {
                return;
            }
        }
    }

    /// <summary>Whether the container at one end of the row shows the last item on that side.</summary>
    private protected bool IsAtEnd(bool upwards, out SceneObject container)
    {
        var index = upwards ? BottomIndex : TopIndex;
        var isThere = index >= 0 && index < Containers.Count && Containers[index] != null;
        container = isThere ? Containers[index] : null!;
        return isThere && References[index] == (upwards ? ScrollItemController.ScrollData!.Count - 1 : 0);
    }

    /// <summary>Returns whether the row was moved beyond its end, and if so, moves it back.</summary>
    private protected bool IsBeyond(float distance, Vector3 positionOffset, bool upwards)
    {
        var isBeyond = distance * (upwards ? -Forwards : Forwards) >= 0;
        if (isBeyond)
        {
            OffsetContainers(distance, positionOffset);
        }

        return isBeyond;
    }

    /// <summary>After a touch: moves the nearest item to the centre point, if the scroller is set to do that.</summary>
    private protected void Settle()
    {
        if (SnapSpeed > 0 && ScrollItemController.SnapItems && ScrollItemController.SelectedIndex >= 0)
        {
            GlideTo(SnapSpeed, References[ScrollItemController.SelectedIndex]);
        }
        else
        {
            OnScrollFinished();
        }
    }

    /// <summary>Scrolls to an item, and finishes at once if the item is already at the centre point.</summary>
    private protected void GlideTo(float velocity, int index)
    {
        ScrollTo(velocity, index, scrollToClosest: true, ignoreCurrentIndex: false);
        if (!IsScrolling)
        {
            OnScrollFinished();
        }
    }

    /// <summary>
    /// Recalculates the offsets to match the containers' current positions. This comes before any movement of the row,
    /// because other code may have moved the containers.
    /// </summary>
    protected void TakeOffsets()
    {
        (_isLaidOut, _scale) = (false, Scale);
        for (var i = 0; i < Containers.Count; i++)
        {
            if (Containers[i] != null)
            {
                Containers[i].GetComponent<ItemContainer>()!.RemoveTappedFeedback();
                Offsets[i][Axis] = Containers[i].Transform.Position[Axis] - PreviousPosition[Axis];
            }
        }
    }

    /// <summary>
    /// Returns the finger's last speed in units per second. It is lower if the finger paused before it was lifted.
    /// </summary>
    private protected float ReleaseVelocity(ScrollTouchController scrollTouchCtrl) =>
        VelocityTo(scrollTouchCtrl.DragPositionOffSet);

    private protected float VelocityTo(Vector3 fingerPosition)
    {
        var step = fingerPosition[Axis] - ScrollStartPosition[Axis];
        var seconds = Time.Now - ScrollStartTime;
        return seconds > 0 ? step / seconds : 0;
    }

    private protected float DistanceToCenter(int container)
    {
        using var size = ScrollItemController.Transform.AtFullSize();
        return Containers[container].Transform.Position[Axis] - ScrollItemController.CenterPoint.Position[Axis];
    }

    /// <summary>Returns the distance from the middle of an item to its border with the next one.</summary>
    private protected float HalfSpaceOf(int container) =>
        ScrollItemController.BoundsOf(Containers[container]).Extents[Axis] + ScrollItemController.PaddingPerItem / 2;

    private void Notify(ScrollItemNotifyState state) =>
        ScrollItemController.NotifyObservers(Boxed<ScrollItemNotifyState>.Of(state));

    /// <param name="direction">Positive to the right or upwards; only the sign counts.</param>
    private void Move(Vector3 position, float direction)
    {
        if (direction * Forwards < 0)
        {
            MoveUpwards(position);
        }
        else if (direction != 0)
        {
            MoveDownwards(position);
        }
    }

    private bool TryMove(Vector3 position, bool upwards)
    {
        if (CanMove(position, upwards))
        {
            MoveItemContainersByPositionOffset(position);
            SwitchItemContainers(position, upwards);
            if (CanMove(position, upwards))
            {
                return true;
            }
        }

        ResetScrollState();
        return false;
    }

    private bool TrySwitch(Vector3 position, bool upwards)
    {
        var (leaving, last) = upwards ? (TopIndex, BottomIndex) : (BottomIndex, TopIndex);
        var container = Containers[leaving];
        var direction = upwards ? Forwards : -Forwards;
        var end = upwards ? ScrollItemController.BeginClippingPoint! : ScrollItemController.EndClippingPoint!;
        var beyond = (end.Position[Axis] - container.Transform.Position[Axis]) * direction;
        if (beyond <= ScrollItemController.BoundsOf(container).Extents[Axis])
        {
            return false;
        }

        var item = upwards
            ? ScrollItemController.GetNextDataIndex(References[last])
            : ScrollItemController.GetPreviousDataIndex(References[last]);
        var isInList = upwards ? item > References[last] : item < References[last];
        if (!isInList && !ScrollItemController.IsLoopable)
        {
            return false;
        }

        References[leaving] = item;
        ScrollItemController.UpdateContainerImage(leaving);
        var (bounds, lastBounds) = (
            ScrollItemController.BoundsOf(container),
            ScrollItemController.BoundsOf(Containers[last])
        );
        var gap = bounds.Extents[Axis] + lastBounds.Extents[Axis] + ScrollItemController.PaddingPerItem;
        var center = lastBounds.Center[Axis] + direction * gap;
        var place = container.Transform.Position[Axis] + center - bounds.Center[Axis];
        PlaceAlong(container.Transform, place);
        Offsets[leaving][Axis] = place - position[Axis];
        ScrollItemController.AlignAcross(container);
        (TopIndex, BottomIndex) = upwards
            ? (ScrollItemController.GetNextIndex(leaving), leaving)
            : (leaving, ScrollItemController.GetPreviousIndex(leaving));
        return true;
    }

    private void PlaceAlong(Transform container, float place)
    {
        var position = container.Position;
        position[Axis] = place;
        container.Position = position;
    }
}
