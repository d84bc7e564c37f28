using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A window, defined by the box collider on its object, in which sprites and texts are dragged and flung along one axis
/// and cut off at the edges. Observers are notified when a touch begins or ends, and when the content moves.
/// </summary>
public class ScrollableView : Subject, ITouchable
{
    /// <summary>Pixels that a finger must move before it starts to drag the content.</summary>
    private const float DragDistance = 10;

    // In units and seconds.
    private const float MaxSpeed = 300;
    private const float FlingSpeed = 50;
    private const float Deceleration = 400;

    /// <summary>The content; its collider defines its size.</summary>
    internal SceneObject ScrollingObject = null!;
    internal List<UIButton> ButtonsToCancelOnMove = [];
    internal TouchPriority TouchPriority = TouchPriority.Interface6;
    internal bool IsVertical = true;
    internal bool IsClipBoxToScreen;

    /// <summary>Marks the centre of the screen for <see cref="IsClipBoxToScreen"/>.</summary>
    internal Transform? ParentRoot;
    internal bool HandleMultiTouches = true;
    internal string VerticalClipShader = ClipShaders.Height;
    internal string HorizontalClipShader = ClipShaders.Width;
    internal string VerticalTextClipShader = ClipShaders.TextHeight;
    internal string HoriontalTextClipShader = ClipShaders.TextWidth;

    /// <summary>The content's renderers, with the shaders that clip them.</summary>
    private readonly List<(Renderer Renderer, Shader? Shader)> _clipped = [];

    private BoxCollider? _boxCollider;
    private Vector3 _scrollingObjectHalfSize;

    /// <summary>Offset from the content's position to the middle of its collider.</summary>
    private Vector3 _scrollingObjectBoundCenter;
    private Vector2 _lastTouchPosition;
    private float _lastTouchTime;
    private bool _isDragging;
    private float _dragSpeed;
    private bool _isAutoMoving;
    private Vector3 _lastPosition;

    public TouchableComponent? TouchableComponent { get; private set; }

    private int AxisIndex => IsVertical ? 1 : 0;

    /// <summary>The direction of the window's start on the axis: 1 for the top edge, -1 for the left edge.</summary>
    private float StartSign => IsVertical ? 1 : -1;

    protected override void Start()
    {
        base.Start();
        TouchableComponent = new TouchableComponent(this, swallowsTouches: true);
        TouchableComponent.RegisterTouchComponent(TouchPriority);
        var handler = TouchableComponent.GetTouchHandler();
        (handler.SwallowsTouches, handler.HandleMultipleTouch) = (false, HandleMultiTouches);
        _boxCollider = GetComponent<Collider>() as BoxCollider;
        Refresh();
        SnapTopOrLeft();
    }

    protected override void Update()
    {
        base.Update();
        if (_isAutoMoving)
        {
            Coast();
        }

        // A sprite may get its material only after it was clipped.
        if (!Transform.Position.IsNear(_lastPosition) || _clipped.Exists(IsUnclipped))
        {
            Refresh();
        }

        var (halfSize, center) = MeasureContent();
        // The tolerance is large because the centre is a difference between positions, which are less exact when large.
        if (
            Vector3.Distance(halfSize, _scrollingObjectHalfSize) + Vector3.Distance(center, _scrollingObjectBoundCenter)
            > 0.01f
        )
        {
            (_scrollingObjectHalfSize, _scrollingObjectBoundCenter) = (halfSize, center);
            Refresh();
            MoveWithDelta(0);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TouchableComponent?.UnregisterTouchComponent();
    }

    /// <summary>Claims the touch only when there is something to scroll, and no other finger is scrolling.</summary>
    public virtual bool OnTouchBegan(TouchEvent evt)
    {
        if (TouchableComponent?.GetTouchHandler().ClaimedTouches.Count > 0)
        {
            return false;
        }

        (_isDragging, _isAutoMoving, _dragSpeed, _lastTouchPosition) = (false, false, 0, evt.Position);
        NotifyObservers(Boxed<TouchPhase>.Of(TouchPhase.Began));
        return _boxCollider != null && _boxCollider.Bounds.Extents[AxisIndex] < _scrollingObjectHalfSize[AxisIndex];
    }

    public virtual void OnTouchMoved(TouchEvent evt)
    {
        var delta = (evt.Position - _lastTouchPosition)[AxisIndex] / (IsRunning4XResolution() ? 2 : 1);
        if (_isDragging)
        {
            if (Time.Now > _lastTouchTime)
            {
                _dragSpeed = Math.Clamp(delta / (Time.Now - _lastTouchTime), -MaxSpeed, MaxSpeed);
            }

            (_lastTouchPosition, _lastTouchTime) = (evt.Position, Time.Now);
            MoveWithDelta(delta);
        }
        else if (MathF.Abs(delta) > DragDistance)
        {
            (_isDragging, _dragSpeed, _lastTouchPosition, _lastTouchTime) = (true, 0, evt.Position, Time.Now);
            foreach (var button in ButtonsToCancelOnMove)
            {
                if (button != null && button.IsEnabled)
                {
                    button.CancelButton();
                }
            }
        }
    }

    public virtual void OnTouchEnded(TouchEvent evt)
    {
        (_isAutoMoving, _isDragging) = (MathF.Abs(_dragSpeed) > FlingSpeed, false);
        NotifyObservers(Boxed<TouchPhase>.Of(TouchPhase.Ended));
    }

    /// <summary>Moves the content, but stops it when one of its ends reaches the same end of the window.</summary>
    public void MoveWithDelta(float delta)
    {
        using (ScrollingObject.Transform.AtFullSize())
        {
            ScrollingObject.Transform.Position += Vector3.Zero.WithElement(AxisIndex, delta);
            if ((GetScrollingObjectTopOrLeft() - GetScrollViewTopOrLeft()) * StartSign < 0)
            {
                SnapTopOrLeft();
            }
            else if ((GetScrollingObjectBottomOrRight() - GetScrollViewBottomOrRight()) * StartSign > 0)
            {
                SnapBottomOrRight();
            }
        }

        NotifyObservers(Boxed<TouchPhase>.Of(TouchPhase.Moved));
    }

    public void SnapTopOrLeft() => Snap(StartSign);

    public void SnapBottomOrRight() => Snap(-StartSign);

    public float GetScrollViewTopOrLeft() => WindowEdge(StartSign);

    public float GetScrollViewBottomOrRight() => WindowEdge(-StartSign);

    public float GetScrollingObjectTopOrLeft() => ContentEdge(StartSign);

    public float GetScrollingObjectBottomOrRight() => ContentEdge(-StartSign);

    /// <summary>
    /// Measures window and content again, and clips the content's renderers at the window's edges. Call it after adding
    /// to the content.
    /// </summary>
    public virtual void Refresh()
    {
        if (_boxCollider == null)
        {
            return;
        }

        UpdateBoundingBox();
        _clipped.Clear();
        UpdateClipingShader(
            ScrollingObject.Transform,
            GetScrollViewTopOrLeft(),
            GetScrollViewBottomOrRight(),
            Shader.Find(IsVertical ? VerticalClipShader : HorizontalClipShader),
            Shader.Find(IsVertical ? VerticalTextClipShader : HoriontalTextClipShader)
        );
        _lastPosition = Transform.Position;
    }

    public virtual void UpdateBoundingBox()
    {
        if (IsClipBoxToScreen)
        {
            ClipBoxToScreen();
        }

        (_scrollingObjectHalfSize, _scrollingObjectBoundCenter) = MeasureContent();
    }

    /// <summary>Shrinks the window so that it ends at the edge of the screen.</summary>
    public virtual void ClipBoxToScreen()
    {
        if (_boxCollider == null || CameraManager.Instance.GUICamera.OrNull() is not { } camera)
        {
            return;
        }

        using var size = Transform.AtFullSize();
        var (center, half) = (_boxCollider.Bounds.Center, _boxCollider.Bounds.Extents);
        center -= ParentRoot != null ? ParentRoot.Position : Vector3.Zero;
        var overflow = new Vector3(
            Overflow(center.X, half.X, camera.OrthographicSize * camera.Aspect) / Transform.WorldScale.X,
            Overflow(center.Y, half.Y, camera.OrthographicSize) / Transform.WorldScale.Y,
            0
        );
        _boxCollider.Center -= overflow / 2;
        _boxCollider.Size -= Vector3.Abs(overflow);

        static float Overflow(float center, float half, float limit) =>
            center - half < -limit ? center - half + limit : MathF.Max(center + half - limit, 0);
    }

    public virtual void UpdateClipingShader(
        Transform parent,
        float clipPosTopOrLeft,
        float clipPosBottomOrRight,
        Shader? clipShader,
        Shader? textClipShader
    )
    {
        if (parent.GetComponent<Renderer>() is { } renderer)
        {
            var shader = renderer is TextMesh ? textClipShader : clipShader;
            ClipShaders.Apply(renderer, shader, clipPosTopOrLeft, clipPosBottomOrRight);
            _clipped.Add((renderer, shader));
        }

        foreach (var child in parent)
        {
            UpdateClipingShader(child, clipPosTopOrLeft, clipPosBottomOrRight, clipShader, textClipShader);
        }
    }

    public static bool IsRunning4XResolution() => RepositionToResizeCam.FindDisplay()?.DensityScale >= 3;

    private static bool IsUnclipped((Renderer Renderer, Shader? Shader) part) =>
        part.Renderer != null
        && part.Shader != null
        && part.Renderer.SharedMaterial != null
        && part.Renderer.SharedMaterial.Shader != part.Shader;

    private void Coast()
    {
        var speed = _dragSpeed - (_dragSpeed >= 0 ? Deceleration : -Deceleration) * Time.DeltaTime;
        if (speed * _dragSpeed <= 0)
        {
            (_isAutoMoving, _dragSpeed) = (false, 0);
            return;
        }

        _dragSpeed = speed;
        MoveWithDelta(speed * Time.DeltaTime);
    }

    /// <summary>
    /// Aligns one end of the content with the same end of the window, and centres the content across the axis.
    /// </summary>
    private void Snap(float sign)
    {
        if (_boxCollider == null)
        {
            return;
        }

        _isAutoMoving = false;
        var content = ScrollingObject.Transform;
        using var size = content.AtFullSize();
        var along = content.Position[AxisIndex] + WindowEdge(sign) - ContentEdge(sign);
        content.Position = (Transform.Position with { Z = content.Position.Z }).WithElement(AxisIndex, along);
    }

    private float WindowEdge(float sign) =>
        (_boxCollider != null ? _boxCollider.Bounds.Center + sign * _boxCollider.Bounds.Extents : Transform.Position)[
            AxisIndex
        ];

    private float ContentEdge(float sign)
    {
        var (halfSize, center) = MeasureContent();
        return (ScrollingObject.Transform.Position + center + sign * halfSize)[AxisIndex];
    }

    private (Vector3 HalfSize, Vector3 Center) MeasureContent() =>
        ScrollingObject.GetComponent<Collider>() is { Bounds: var bounds }
            ? (bounds.Extents, bounds.Center - ScrollingObject.Transform.Position)
            : default;
}
