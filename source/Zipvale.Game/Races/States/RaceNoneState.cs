namespace Zipvale.Game;

/// <summary>Before a race and after the last one.</summary>
public class RaceNoneState : RaceBaseState;
