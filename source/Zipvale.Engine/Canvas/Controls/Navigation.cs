namespace Zipvale.Engine;

public enum MoveDirection
{
    Up = 0,
    Down = 1,
    Left = 2,
    Right = 3,
}

/// <summary>How the arrow keys find the next control.</summary>
public enum NavigationMode
{
    /// <summary>The keys skip this control.</summary>
    None = 0,
    Horizontal = 1,
    Vertical = 2,

    /// <summary>The nearest control in the key's direction.</summary>
    Automatic = 3,

    /// <summary>The control that is linked for the key's direction.</summary>
    Explicit = 4,
}

/// <summary>The control that each arrow key selects next.</summary>
/// <param name="WrapsAround">Whether a key selects the furthest control behind when there is none ahead.</param>
[Serializable]
public readonly record struct Navigation(
    NavigationMode Mode,
    bool WrapsAround = false,
    Selectable? Up = null,
    Selectable? Down = null,
    Selectable? Left = null,
    Selectable? Right = null
)
{
    public Selectable? LinkTo(MoveDirection direction) =>
        direction switch
        {
            MoveDirection.Up => Up,
            MoveDirection.Down => Down,
            MoveDirection.Left => Left,
            _ => Right,
        };
}
