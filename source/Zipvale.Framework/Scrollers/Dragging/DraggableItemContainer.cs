using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A container that leaves its row and follows the finger, as soon as the finger has moved far enough across the row.
/// </summary>
public class DraggableItemContainer : ItemContainer
{
    /// <summary>
    /// How far a finger must move across the row to pull the item out, in world units: x for a vertical row, y for a
    /// horizontal one.
    /// </summary>
    internal Vector2 DragDeltaTolerance = new(30, 30);

    /// <summary>Whether a container that was pulled out is destroyed when the finger is lifted.</summary>
    internal bool AutoDestroy = true;

    /// <summary>If false, touches count only between the row's clipping points.</summary>
    internal bool HandleTouchesOutOfBounds = true;

    private Action<DraggableItemContainer>? _onItemDraggedOut;
    private Vector3 _lastValidPosition;

    /// <summary>Raised with the copy that stays in the row.</summary>
    public event Action<SceneObject>? ContainerCloned;

    /// <summary>Raised when the pull-out starts. A handler is subscribed once at most.</summary>
    public event Action<DraggableItemContainer>? OnItemDraggedOut
    {
        add => _onItemDraggedOut = _onItemDraggedOut - value + value;
        remove => _onItemDraggedOut -= value;
    }

    public DraggableItemContainerManager? ItemContainersManager { get; set; }

    /// <summary>The copy that took this container's place in the row.</summary>
    public SceneObject? OriginalContainer { get; private set; }

    public SceneObject? TrayPair
    {
        get => OriginalContainer;
        set => (OriginalContainer, HasBeenCloned) = (value, value != null);
    }

    /// <summary>Whether this container was pulled out and has left a copy in the row.</summary>
    [field: NotStored]
    public bool HasBeenCloned { get; set; }

    [field: NotStored]
    public bool IsReadyForDestruction { get; set; }

    public bool IsDragging =>
        TouchState == ItemContainerTouchStates.TouchMove && TouchSubState == ItemContainerTouchSubStates.TouchDrag;

    private bool IsItemDraggable => ScrollDataItem is DraggableScrollDataItem { IsDraggable: true };

    protected override void Update()
    {
        base.Update();
        if (float.IsNaN(Transform.Position.X))
        {
            Transform.Position = _lastValidPosition;
        }
        else
        {
            _lastValidPosition = Transform.Position;
        }
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        base.OnApplicationPause(isPaused);
        if (!isPaused && HasBeenCloned && !IsAnimating && IsItemDraggable && Drop())
        {
            ItemContainersManager!.ScrollController.OrNull()?.ResetScrollController();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ItemContainersManager = null;
    }

    public override bool OnTouchBegan(TouchEvent evt) =>
        (HandleTouchesOutOfBounds || IsInsideRow(evt)) && base.OnTouchBegan(evt);

    public override void OnTouchMoved(TouchEvent evt)
    {
        if (!IsItemDraggable)
        {
            base.OnTouchMoved(evt);
            return;
        }

        var isRowMoving =
            ScrollController != null
            && (ScrollController.IsItemControllerMoved || ScrollController.IsScrollingMomentum);
        var isLocked = !ScrollItemAssetManager.IsInstanceNull && !ScrollItemAssetManager.Instance.IsUnlocked(ItemID);
        if (
            isLocked
            || IsAnimating
            || isRowMoving
            || TouchSubState == ItemContainerTouchSubStates.TouchTap
            || AssignedCamera == null
        )
        {
            return;
        }

        RemoveTappedFeedback();
        FollowFinger(evt);
        if (HasBeenCloned)
        {
            var place = AssignedCamera.ScreenToWorld(new Vector3(evt.Position, ScreenPoint.Z)) + OffSet;
            Transform.Position = place with { Z = Transform.Position.Z };
            NotifyObservers(null);
            return;
        }

        var across = IsVertical ? 0 : 1;
        if (
            ItemContainersManager != null
            && MathF.Abs(CurrentTouchedPosition[across] - LastTouchedPosition[across]) > DragDeltaTolerance[across]
        )
        {
            var state = TouchState;
            _onItemDraggedOut?.Invoke(this);
            if (TouchState != state)
            {
                // A handler has cancelled the touch.
                return;
            }

            TouchState = ItemContainerTouchStates.TouchMove;
            TouchSubState = ItemContainerTouchSubStates.TouchDrag;
            Clone(SceneObject);
            if (HasBeenCloned && !IsDragging && !IsReadyForDestruction)
            {
                // The touch was cancelled while the copy was made.
                Drop();
            }
        }
    }

    public override void OnTouchEnded(TouchEvent evt)
    {
        if (!IsItemDraggable)
        {
            base.OnTouchEnded(evt);
            return;
        }

        RemoveTappedFeedback();
        if (IsAnimating)
        {
            return;
        }

        FollowFinger(evt);
        if (ScrollController != null && !ScrollController.IsItemControllerMoved)
        {
            CheckEndTapAction(evt);
            if (IsDragging && SfxTouchEnded != null)
            {
                AudioManager.Instance.PlaySFX(SfxTouchEnded);
            }
        }

        if (HasBeenCloned)
        {
            Drop();
        }

        TouchState = ItemContainerTouchStates.TouchEnd;
        if (evt.Phase == TouchPhase.Canceled)
        {
            TouchSubState = ItemContainerTouchSubStates.TouchFail;
        }

        NotifyObservers(null);
        ResetTouchStates();
    }

    public void CancelDragging()
    {
        TouchableComponent?.GetTouchHandler().CancelAllTouches();
        if (HasBeenCloned && ItemContainersManager != null)
        {
            DestroyDraggableContainer();
        }
    }

    public virtual void DestroyDraggableContainer()
    {
        if (ItemContainersManager != null && ItemContainersManager.IsManaged(SceneObject))
        {
            ItemContainersManager.DestroyDraggableItemContainer(SceneObject);
        }
        else
        {
            Destroy(SceneObject);
        }
    }

    /// <summary>Leaves a copy in the row. If that fails, the container itself stays in the row.</summary>
    protected virtual void Clone(SceneObject source)
    {
        OriginalContainer = ItemContainersManager.OrNull()?.Clone(source);
        if (OriginalContainer != null)
        {
            OnContainerCloned(OriginalContainer);
        }
        else
        {
            ResetTouchStates();
        }
    }

    protected virtual void OnContainerCloned(SceneObject clone)
    {
        HasBeenCloned = true;
        if (SfxTouchBegin != null)
        {
            AudioManager.Instance.PlaySFX(SfxTouchBegin);
        }

        NotifyObservers(null);
        ContainerCloned?.Invoke(clone);
    }

    /// <summary>Ends the drag, and returns whether the container is destroyed with it.</summary>
    private bool Drop()
    {
        IsReadyForDestruction = true;
        if (!AutoDestroy || ItemContainersManager == null)
        {
            return false;
        }

        DestroyDraggableContainer();
        return true;
    }

    private bool IsInsideRow(TouchEvent evt)
    {
        var (begin, end) = (ScrollController.OrNull()?.BeginClippingPoint, ScrollController.OrNull()?.EndClippingPoint);
        if (AssignedCamera == null || begin == null || end == null)
        {
            return true;
        }

        var axis = ScrollController!.Axis;
        var along = AssignedCamera.ScreenToWorld(new Vector3(evt.Position, 0))[axis];
        return (along - begin.Position[axis]) * (along - end.Position[axis]) <= 0;
    }
}
