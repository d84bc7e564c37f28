namespace Zipvale.Game;

/// <summary>The computer has no transition before its boost.</summary>
public class AIBoostTransitionState : BasicTrainState;
