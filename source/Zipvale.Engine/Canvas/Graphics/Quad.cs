using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Four vertices of a graphic, in the space of its rectangle.</summary>
/// <param name="Texture">Null fills the quad with its colour.</param>
/// <param name="Color">Overrides the graphic's colour, if set.</param>
public readonly record struct Quad(
    Vector2 LowerLeft,
    Vector2 UpperRight,
    Texture? Texture = null,
    Vector2 UvMin = default,
    Vector2 UvMax = default,
    Color? Color = null
)
{
    public Vector2 UpperLeft { get; init; } = new(LowerLeft.X, UpperRight.Y);

    public Vector2 LowerRight { get; init; } = new(UpperRight.X, LowerLeft.Y);

    /// <summary>Returns a copy whose vertices are transformed by a function.</summary>
    public Quad Moved<T>(T state, Func<Vector2, T, Vector2> move) =>
        this with
        {
            LowerLeft = move(LowerLeft, state),
            UpperLeft = move(UpperLeft, state),
            UpperRight = move(UpperRight, state),
            LowerRight = move(LowerRight, state),
        };
}
