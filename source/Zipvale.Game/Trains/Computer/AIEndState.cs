namespace Zipvale.Game;

/// <summary>The computer's train has finished.</summary>
public class AIEndState : TrainEndState;
