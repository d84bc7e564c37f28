namespace Zipvale.Game;

/// <summary>The computer's train takes no part.</summary>
public class AIIdleState : TrainIdleState;
