using System.Numerics;

namespace Zipvale.Engine;

/// <summary>The real mouse and its primary button in this frame, whatever fingers do meanwhile.</summary>
/// <param name="FingerId">A number that no finger has while the button is held; 0 unless a finger had that first.</param>
public readonly record struct MouseState(Vector2 Position, bool IsHeld, bool WentDown, bool WentUp, int FingerId);
