using System.Numerics;

namespace Zipvale.Engine;

/// <summary>What a finger did since the frame before.</summary>
public enum TouchPhase
{
    Began = 0,
    Moved = 1,
    Stationary = 2,
    Ended = 3,

    /// <summary>The system cancelled the touch: ignore it.</summary>
    Canceled = 4,
}

/// <summary>One finger on the screen, in pixels from the lower left.</summary>
/// <param name="Id">Small number, reused after the finger was lifted.</param>
/// <param name="Delta">Its movement since the frame before.</param>
/// <param name="DeltaTime">
/// Real seconds between its last two changes; 0 if both came in one frame, so do not divide by it.
/// </param>
/// <param name="TapCount">2 for the second tap of a double tap, and so on.</param>
public readonly record struct Touch(
    int Id,
    TouchPhase Phase,
    Vector2 Position,
    Vector2 Delta,
    float DeltaTime,
    int TapCount
);
