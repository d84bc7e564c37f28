using System.Numerics;

namespace Zipvale.Engine;

internal enum InputKind
{
    FingerDown,
    FingerMove,
    FingerUp,
    FingerCancel,
    MouseMove,
    MouseDown,
    MouseUp,

    /// <summary>The position is the rotation in notches.</summary>
    Wheel,
    KeyDown,
    KeyUp,
    Text,

    /// <summary>Releases everything that is held, for example because the window lost its focus.</summary>
    ReleaseAll,
}

/// <summary>An input event, posted by the window or by a test.</summary>
/// <param name="Source">The finger, mouse button or key.</param>
/// <param name="Position">Pixels from the lower left.</param>
internal readonly record struct InputEvent(
    InputKind Kind,
    long Source = 0,
    Vector2 Position = default,
    string? Text = null
)
{
    public bool IsOfFinger => Kind <= InputKind.FingerCancel;
}
