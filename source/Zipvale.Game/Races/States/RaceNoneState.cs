namespace Zipvale.Game;

/// <summary>The state before a race and after the last one.</summary>
public class RaceNoneState : RaceBaseState;
