using System.Numerics;

namespace Zipvale.Engine;

/// <summary>An event of a finger or the mouse on a canvas.</summary>
/// <param name="Position">In pixels from the lower left.</param>
/// <param name="IsDragging">The press has become a drag, or was cancelled: it is no tap.</param>
public readonly record struct PointerEvent(Vector2 Position, bool IsDragging = false);

// Each of these is sent to the nearest active component that implements it, at or above the graphic under the pointer.

/// <summary>Receives the pointer's enter and exit.</summary>
public interface IHoverHandler
{
    void OnPointerEnter(PointerEvent pointer);

    void OnPointerExit(PointerEvent pointer);
}

/// <summary>Every down is followed by one up; a click follows the up of a tap that ends where it began.</summary>
public interface IPressHandler
{
    void OnPointerDown(PointerEvent pointer) { }

    void OnPointerUp(PointerEvent pointer) { }

    void OnPointerClick(PointerEvent pointer) { }
}

/// <summary>Every begin is followed by one end.</summary>
public interface IDragHandler
{
    /// <summary>The drag threshold applies; false for controls that follow the smallest move, such as a knob.</summary>
    bool UsesDragThreshold => true;

    /// <summary>A press has begun that may become a drag.</summary>
    void OnDragPossible(PointerEvent pointer) { }

    void OnBeginDrag(PointerEvent pointer) { }

    void OnDrag(PointerEvent pointer);

    void OnEndDrag(PointerEvent pointer) { }
}

/// <summary>Receives the mouse wheel.</summary>
public interface IWheelHandler
{
    void OnWheel(Vector2 notches);
}
