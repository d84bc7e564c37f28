using System.Numerics;

namespace Zipvale.Engine;

/// <summary>An event of a finger or the mouse on a canvas.</summary>
/// <param name="Position">In pixels from the lower left.</param>
/// <param name="IsDragging">Whether the press has become a drag or was cancelled, and so is no tap.</param>
public readonly record struct PointerEvent(Vector2 Position, bool IsDragging = false);

// The events of each interface below go to the nearest active component that implements it, at or above the graphic
// under the pointer.

/// <summary>Receives the pointer's enter and exit.</summary>
public interface IHoverHandler
{
    void OnPointerEnter(PointerEvent pointer);

    void OnPointerExit(PointerEvent pointer);
}

/// <summary>
/// Every down is followed by one up, unless the component is disabled before; a click follows the up of a tap that ends
/// where it began.
/// </summary>
public interface IPressHandler
{
    void OnPointerDown(PointerEvent pointer) { }

    void OnPointerUp(PointerEvent pointer) { }

    void OnPointerClick(PointerEvent pointer) { }
}

/// <summary>Every begin is followed by one end, unless the component is disabled before.</summary>
public interface IDragHandler
{
    /// <summary>Whether the drag threshold applies; false for controls that follow any move, such as a knob.</summary>
    bool UsesDragThreshold => true;

    /// <summary>Called when a press begins that may become a drag.</summary>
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
