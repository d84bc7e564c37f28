using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One report of a finger, or of the mouse in its place.</summary>
/// <param name="FingerId">The mouse has the lowest number that no finger has.</param>
/// <param name="Position">In pixels from the lower left, never outside of what the cameras show.</param>
/// <param name="DeltaPosition">Pixels since this finger's previous report.</param>
/// <param name="DeltaTime">Seconds since this finger's previous report.</param>
public readonly record struct TouchEvent(
    int FingerId,
    Vector2 Position,
    Vector2 DeltaPosition,
    float DeltaTime,
    int TapCount,
    TouchPhase Phase
);
