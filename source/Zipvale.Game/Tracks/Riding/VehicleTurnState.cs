namespace Zipvale.Game;

/// <summary>The side that a vehicle prefers where the track branches. Kept for other games.</summary>
public enum VehicleTurnState
{
    NONE = 0,
    LEFT = 1,
    RIGHT = 2,
}
