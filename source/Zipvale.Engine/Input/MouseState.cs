using System.Numerics;

namespace Zipvale.Engine;

/// <summary>The real mouse and its primary button in this frame. Fingers do not change them.</summary>
/// <param name="FingerId">The mouse's id among the fingers: no finger gets the same while the button is held.</param>
/// <param name="IsCancelled">
/// Whether the button went up because another window or a dialog of the system took the mouse. This is no click.
/// </param>
public readonly record struct MouseState(
    Vector2 Position,
    bool IsHeld,
    bool WentDown,
    bool WentUp,
    int FingerId,
    bool IsCancelled = false
);
