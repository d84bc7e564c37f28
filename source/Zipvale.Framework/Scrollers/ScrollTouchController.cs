using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public enum ScrollTouchStates
{
    TouchStart = 0,
    TouchMove = 1,
    TouchEnd = 2,
    TouchFail = 3,
}

public enum ScrollTouchSubStates
{
    /// <summary>The finger has not moved far enough to scroll.</summary>
    TouchFail = 0,
    TouchScroll = 1,

    /// <summary>The finger left the area across the row.</summary>
    TouchOutside = 2,
}

/// <summary>
/// The area in which a finger moves a scroller's row. Its collider is in front of the items, but lets touches through.
/// </summary>
public class ScrollTouchController : BaseTouchable, ITouchable
{
    internal BaseItemController? ScrollItemController;

    /// <summary>Whether a finger that leaves the area across the row ends the scroll.</summary>
    internal bool DraggingOutsideCancels = true;

    /// <summary>The camera that shows the row; the GUI camera by default.</summary>
    internal Camera? AssignedCamera;

    internal bool HandleMutipleTouch = true;
    internal bool CancelPreviousTouches = true;

    /// <summary>How far a finger must move before the row scrolls, in units: x for rows, y for columns.</summary>
    internal Vector2 DragDeltaTolerance = new(10, 10);

    /// <summary>The row's movement for each unit that the finger moves.</summary>
    internal float TouchFactor = 1;

    private TouchableComponent? _touchComponent;
    private Vector3 _offset;
    private float _depth;
    private Vector3 _touchDownPosition;
    private Vector3 _dragPositionOffset;

    /// <summary>Where the area would be if it followed the finger.</summary>
    public Vector3 DragPositionOffSet
    {
        get => _dragPositionOffset;
        set => _dragPositionOffset = value;
    }

    public ScrollTouchStates TouchState { get; set; }

    public ScrollTouchSubStates TouchSubState { get; set; }

    public virtual bool OnTouchBegan(TouchEvent evt)
    {
        if (
            ScrollItemController == null
            || ScrollItemController.IsItemContainerDragged
            || ScrollItemController.ItemContainers.Count == 0
        )
        {
            return false;
        }

        (TouchState, TouchSubState) = (ScrollTouchStates.TouchStart, ScrollTouchSubStates.TouchFail);
        var place = Transform.Position;
        _dragPositionOffset = place;
        if (AssignedCamera != null)
        {
            _touchDownPosition = AssignedCamera.ScreenToWorld(new Vector3(evt.Position, 0));
            _depth = AssignedCamera.WorldToScreen(place).Z;
            _offset = place - AssignedCamera.ScreenToWorld(new Vector3(evt.Position, _depth));
        }

        return ScrollItemController.OnTouchStart(this);
    }

    public virtual void OnTouchEnded(TouchEvent evt)
    {
        TouchState = ScrollTouchStates.TouchEnd;
        if (ScrollItemController != null)
        {
            ScrollItemController.OnTouchEnd(this);
        }

        (TouchState, TouchSubState) = (ScrollTouchStates.TouchFail, ScrollTouchSubStates.TouchFail);
    }

    public virtual void OnTouchMoved(TouchEvent evt)
    {
        if (ScrollItemController == null || AssignedCamera == null)
        {
            return;
        }

        if (ScrollItemController.IsItemContainerDragged)
        {
            TouchSubState = ScrollTouchSubStates.TouchFail;
            ScrollItemController.OnTouchMoved(this);
            return;
        }

        var moved = AssignedCamera.ScreenToWorld(new Vector3(evt.Position, _depth)) - _touchDownPosition;
        _dragPositionOffset = (_offset + _touchDownPosition + moved * TouchFactor) with { Z = Transform.Position.Z };
        if (TouchSubState == ScrollTouchSubStates.TouchOutside)
        {
            return;
        }

        if (DraggingOutsideCancels && !IsTouchInsideCollider(evt))
        {
            TouchSubState = ScrollTouchSubStates.TouchOutside;
            ScrollItemController.OnTouchMoved(this);
        }
        else if (IsScroll(new Vector2(moved.X, moved.Y)))
        {
            (TouchState, TouchSubState) = (ScrollTouchStates.TouchMove, ScrollTouchSubStates.TouchScroll);
            ScrollItemController.OnTouchMoved(this);
        }
    }

    /// <summary>Releases every finger on the area.</summary>
    public void CancelTouches() => _touchComponent?.GetTouchHandler().CancelAllTouches();

    public virtual void RegisterTouchComponent()
    {
        _touchComponent = new TouchableComponent(this, swallowsTouches: false);
        var handler = _touchComponent.GetTouchHandler();
        handler.HandleMultipleTouch = HandleMutipleTouch;
        handler.ShouldCancelPreviousTouches = CancelPreviousTouches;
        _touchComponent.RegisterTouchComponent(
            ScrollItemController == null ? TouchPriority.Interface6 : ScrollItemController.TouchPriority
        );
    }

    public virtual void UnregisterTouchComponent()
    {
        _touchComponent?.UnregisterTouchComponent();
        _touchComponent = null;
    }

    /// <summary>
    /// Returns whether a touch is inside the collider. Only the direction across the row counts: along the row, a
    /// finger may leave the collider.
    /// </summary>
    public virtual bool IsTouchInsideCollider(TouchEvent evt)
    {
        var area = GetComponent<Collider>()!.Bounds;
        var across = ScrollItemController!.IsVertical ? 0 : 1;
        var (min, max) = (AssignedCamera!.WorldToScreen(area.Min), AssignedCamera.WorldToScreen(area.Max));
        return evt.Position[across] >= min[across] && evt.Position[across] <= max[across];
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (ScrollItemController != null)
        {
            RegisterObserver(ScrollItemController);
        }
    }

    protected override void Start()
    {
        base.Start();
        if (AssignedCamera == null)
        {
            AssignedCamera = CameraManager.Instance.GUICamera;
        }

        RegisterTouchComponent();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        UnregisterTouchComponent();
        ScrollItemController = null;
    }

    private bool IsScroll(Vector2 moved)
    {
        var along = ScrollItemController!.Axis;
        return TouchSubState == ScrollTouchSubStates.TouchScroll
            || moved[along] != 0 && moved.Length() > DragDeltaTolerance[along];
    }
}
