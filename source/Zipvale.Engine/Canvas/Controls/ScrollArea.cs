using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Moves a content that is larger than its parent, the window, along one axis: by dragging, flinging, the wheel, the
/// keys and a bar. In a layout it requests the size of its content, but accepts any size.
/// </summary>
public class ScrollArea : LayoutController, ILayoutSource, ILayoutListener, IDragHandler, IWheelHandler
{
    /// <summary>The distance to scroll for a notch of the wheel or a press of a key.</summary>
    private const float StepLength = 90;

    /// <summary>Room around a control that is brought into view, for its focus mark.</summary>
    private const float RevealMargin = 14;

    // Deceleration of a glide, per second.
    private const float FlingDecay = 3.5f;
    private const float StepDecay = 18;

    /// <summary>Units that the content still has to glide.</summary>
    private float _glide;
    private float _decay;
    private float _speed;
    private float _lastPointer;

    public Axis Direction { get; set; } = Axis.Vertical;

    public RectTransform? Content { get; set; }

    public ScrollBar? Bar { get; set; }

    /// <summary>How much of the content does not fit into the window.</summary>
    public float Range =>
        Window is { } window ? MathF.Max(Content!.Size[(int)Direction] - window.Size[(int)Direction], 0) : 0;

    /// <summary>How far the content is scrolled from its upper or left end, from 0 to <see cref="Range"/>.</summary>
    public float Offset
    {
        get
        {
            if (Window is not { } window)
            {
                return 0;
            }

            var (place, rect) = (Content!.LocalPosition, Content.Rect);
            return Direction == Axis.Vertical
                ? place.Y + rect.YMax - window.Rect.YMax
                : window.Rect.X - place.X - rect.X;
        }
        set
        {
            _glide = 0;
            MoveTo(value);
        }
    }

    /// <summary>0 at the bottom or the left end, 1 at the top or the right end.</summary>
    public float NormalizedPosition
    {
        get => Flipped(Range > 0 ? Offset / Range : 0);
        set => Offset = Flipped(value) * Range;
    }

    private RectTransform? Window => Content.OrNull()?.Parent as RectTransform;

    /// <summary>Scrolls just far enough for something in the content to be seen whole.</summary>
    public void Reveal(RectTransform target)
    {
        if (Window is not { } window)
        {
            return;
        }

        var (box, view) = (target.RectIn(window), window.Rect);
        var (before, beyond) =
            Direction == Axis.Vertical
                ? (box.YMax - view.YMax, view.Y - box.Y)
                : (view.X - box.X, box.XMax - view.XMax);
        MoveTo(Offset + MathF.Min(MathF.Max(beyond + RevealMargin, 0), -before - RevealMargin));
    }

    public LayoutSize Measure(Axis axis) =>
        Content == null ? default : new LayoutSize(0, CanvasLayout.Wanted(Content, axis).Preferred);

    /// <summary>
    /// Does nothing. The content sizes itself later in the layout pass, and when the pass is complete, the offset is
    /// clamped.
    /// </summary>
    public override void Arrange(Axis axis) { }

    public void OnDragPossible(PointerEvent pointer) => _glide = 0;

    public void OnBeginDrag(PointerEvent pointer) => (_lastPointer, _speed) = (Along(pointer), 0);

    public void OnDrag(PointerEvent pointer)
    {
        var moved = Along(pointer) - _lastPointer;
        _lastPointer += moved;
        Offset += moved;
        if (Time.UnscaledDeltaTime > 0)
        {
            // The speed is averaged over the last moments, so that a finger that rests before it lifts flings nothing.
            _speed = float.Lerp(moved / Time.UnscaledDeltaTime, _speed, MathF.Exp(-25 * Time.UnscaledDeltaTime));
        }
    }

    public void OnEndDrag(PointerEvent pointer) => (_glide, _decay) = (_speed / FlingDecay, FlingDecay);

    public void OnWheel(Vector2 notches) => Glide(Direction == Axis.Vertical ? -notches.Y : notches.X - notches.Y);

    void ILayoutListener.LayoutComplete() => MoveTo(Offset);

    protected override void OnActivated()
    {
        base.OnActivated();
        Bar.OrNull()?.Area = this;
        CanvasLayout.Register(this);
    }

    protected override void Update()
    {
        base.Update();
        if (MathF.Abs(_glide) < 0.5f)
        {
            return;
        }

        var step = _glide * (1 - MathF.Exp(-_decay * Time.UnscaledDeltaTime));
        var target = Offset + step;
        _glide = target < 0 || target > Range ? 0 : _glide - step;
        MoveTo(target);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _glide = 0;
        CanvasLayout.Unregister(this);
    }

    /// <summary>Whether something is hidden beyond the window's edge in this direction.</summary>
    internal bool CanStep(MoveDirection direction) =>
        direction is MoveDirection.Up or MoveDirection.Down == (Direction == Axis.Vertical)
        && (direction is MoveDirection.Up or MoveDirection.Left ? Offset > 1 : Offset < Range - 1);

    /// <summary>Whether the middle of something in the content lies within the window.</summary>
    internal bool Shows(RectTransform target) =>
        Window is not { } window || window.Rect.Contains(target.RectIn(window).Center);

    internal void Step(MoveDirection direction)
    {
        if (direction is MoveDirection.Up or MoveDirection.Down == (Direction == Axis.Vertical))
        {
            Glide(direction is MoveDirection.Down or MoveDirection.Right ? 1 : -1);
        }
    }

    private void Glide(float steps) =>
        (_glide, _decay) = ((_decay == StepDecay ? _glide : 0) + steps * StepLength, StepDecay);

    private void MoveTo(float offset)
    {
        if (Window is not { } window)
        {
            return;
        }

        offset = Math.Clamp(offset, 0, Range);
        var shift = offset - Offset;
        if (MathF.Abs(shift) > 0.01f)
        {
            Content!.AnchoredPosition += Direction == Axis.Vertical ? new Vector2(0, shift) : new Vector2(-shift, 0);
        }

        Bar.OrNull()?.Show(offset, window.Size[(int)Direction], Range);
    }

    private float Flipped(float share) => Direction == Axis.Vertical ? 1 - share : share;

    /// <summary>Returns the pointer's position along the axis, in the direction in which the offset grows.</summary>
    private float Along(PointerEvent pointer) =>
        Canvas.OrNull()?.ScreenToLocal(pointer.Position, Transform) is { } point
            ? Direction == Axis.Vertical
                ? point.Y
                : -point.X
            : _lastPointer;
}
