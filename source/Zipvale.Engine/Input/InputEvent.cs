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

    /// <summary>The kind of event that ends this press; null if this is not a press.</summary>
    public InputKind? Release =>
        Kind switch
        {
            InputKind.FingerDown => InputKind.FingerUp,
            InputKind.MouseDown => InputKind.MouseUp,
            InputKind.KeyDown => InputKind.KeyUp,
            _ => null,
        };

    /// <summary>
    /// Whether both come from the same finger, or have the same number among mouse buttons and keys. The movement of
    /// the mouse, its wheel and typed text have the number of its primary button.
    /// </summary>
    public bool HasSourceOf(in InputEvent other) => Source == other.Source && IsOfFinger == other.IsOfFinger;
}
