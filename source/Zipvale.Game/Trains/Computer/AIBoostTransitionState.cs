namespace Zipvale.Game;

/// <summary>Nobody watches the computer take a breath before its boost.</summary>
public class AIBoostTransitionState : BasicTrainState;
