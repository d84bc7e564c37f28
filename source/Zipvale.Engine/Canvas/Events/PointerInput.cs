using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Turns the mouse and the fingers into the events of one pointer. A new press cancels the one before, so that two
/// fingers never fire two controls and a resting thumb blocks nothing.
/// </summary>
internal sealed class PointerInput(EventSystem system)
{
    private const int Mouse = -1;

    /// <summary>The finger or <see cref="Mouse"/> that is down.</summary>
    private int? _holder;
    private Vector2 _position;
    private Vector2 _pressPosition;
    private Vector2? _lastMouse;
    private bool _isMouseHovering;
    private bool _isDragging;
    private (Vector2 Position, int Changes)? _hitAt;
    private Graphic? _hit;
    private IHoverHandler? _hovered;
    private IPressHandler? _pressed;
    private IDragHandler? _dragged;

    private PointerEvent Event => new(_position, _isDragging);

    public void Step()
    {
        StepFingers();
        if (system == EventSystem.Current)
        {
            StepMouse(Input.Mouse);
        }
    }

    /// <summary>Ends the press, which then does not count as a tap, and the hover.</summary>
    public void Cancel()
    {
        var dragged = _isDragging ? _dragged : null;
        (_holder, _dragged, _isDragging, _lastMouse, _isMouseHovering) = (null, null, false, null, false);
        Hover(null);
        EndPress(isDragging: true);
        Live(dragged)?.OnEndDrag(new PointerEvent(_position, IsDragging: true));
    }

    public void Forget(Selectable control)
    {
        _hovered = ReferenceEquals(_hovered, control) ? null : _hovered;
        _pressed = ReferenceEquals(_pressed, control) ? null : _pressed;
    }

    private void StepFingers()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase == TouchPhase.Began && system == EventSystem.Current)
            {
                Press(touch.Id, touch.Position);
            }
            else if (touch.Id == _holder && touch.Phase == TouchPhase.Canceled)
            {
                Cancel();
            }
            else if (touch.Id == _holder)
            {
                Move(touch.Position);
                if (touch.Phase == TouchPhase.Ended)
                {
                    Release();
                    Hover(null);
                }
            }
        }
    }

    private void StepMouse(MouseState mouse)
    {
        // A mouse at rest must not highlight what fingers and keys move beneath it.
        var isTurning = Input.Wheel != Vector2.Zero;
        var isUsed = _lastMouse is { } last && last != mouse.Position || mouse.WentDown || isTurning;
        _isMouseHovering = isUsed || _isMouseHovering && Input.TouchCount == 0 && !EventSystem.IsUsingKeys;
        _lastMouse = mouse.Position;
        if (mouse.WentDown)
        {
            Press(Mouse, mouse.Position);
        }
        else if (_holder == Mouse && mouse.IsCancelled)
        {
            Cancel();
        }
        else if (_holder == Mouse)
        {
            Move(mouse.Position);
            if (!mouse.IsHeld)
            {
                Release();
            }
        }
        else if (_holder is null)
        {
            _position = mouse.Position;
            Hover(_isMouseHovering ? Under<IHoverHandler>() : null);
        }

        if (isTurning)
        {
            system.UseKeys(false);
            Under<IWheelHandler>()?.OnWheel(Input.Wheel);
        }
    }

    private void Press(int holder, Vector2 position)
    {
        if (_holder is not null)
        {
            Cancel();
        }

        if (Gui.Covers(position))
        {
            return;
        }

        (_holder, _position, _pressPosition) = (holder, position, position);
        system.UseKeys(false);
        Hover(Under<IHoverHandler>());
        (_pressed, _dragged) = (Under<IPressHandler>(), Under<IDragHandler>());
        if (_pressed is not Selectable)
        {
            system.Select(null);
        }

        Live(_dragged)?.OnDragPossible(Event);
        Live(_pressed)?.OnPointerDown(Event);
    }

    private void Move(Vector2 position)
    {
        _position = position;
        if (_pressed is Selectable { IsDestroyed: false, IsInReach: false })
        {
            Cancel();
            return;
        }

        var threshold = _dragged is { UsesDragThreshold: false } ? 1 : system.DragThreshold;
        if (!_isDragging && Vector2.Distance(position, _pressPosition) >= threshold)
        {
            _isDragging = true;
            Live(_dragged)?.OnBeginDrag(Event);
            if (!ReferenceEquals(_pressed, _dragged))
            {
                Hover(null);
                EndPress(isDragging: true);
            }
        }

        if (_isDragging)
        {
            Live(_dragged)?.OnDrag(Event);
        }
        else if (_holder is not null)
        {
            Hover(Under<IHoverHandler>());
        }
    }

    private void Release()
    {
        var (pointer, pressed, dragged) = (Event, _pressed, _dragged);
        var isTap = !_isDragging && ReferenceEquals(pressed, Under<IPressHandler>());
        (_holder, _dragged, _isDragging) = (null, null, false);
        EndPress(pointer.IsDragging);
        if (pointer.IsDragging)
        {
            Live(dragged)?.OnEndDrag(pointer);
        }
        else if (isTap && system == EventSystem.Current)
        {
            Live(pressed)?.OnPointerClick(pointer);
        }
    }

    private void EndPress(bool isDragging)
    {
        var pressed = _pressed;
        _pressed = null;
        Live(pressed)?.OnPointerUp(new PointerEvent(_position, isDragging));
    }

    private void Hover(IHoverHandler? target)
    {
        if (ReferenceEquals(target, _hovered))
        {
            return;
        }

        var former = _hovered;
        _hovered = target;
        Live(former)?.OnPointerExit(Event);
        Live(_hovered)?.OnPointerEnter(Event);
    }

    /// <summary>The nearest handler at or above the graphic under the pointer.</summary>
    private T? Under<T>()
        where T : class
    {
        if (_hitAt != (_position, Canvas.Changes))
        {
            (_hitAt, _hit) = ((_position, Canvas.Changes), Canvas.HitAt(_position));
        }

        for (var transform = _hit.OrNull()?.Transform; transform is not null; transform = transform.Parent)
        {
            for (var i = 1; i < transform.SceneObject.ComponentCount; i++)
            {
                if (transform.SceneObject.GetComponentAt(i) is { IsActiveAndEnabled: true } and T handler)
                {
                    return handler;
                }
            }
        }

        return null;
    }

    /// <summary>Returns null for a handler that another handler has disabled or destroyed.</summary>
    private static T? Live<T>(T? handler)
        where T : class => handler is Component { IsActiveAndEnabled: true } ? handler : null;
}
