namespace Zipvale.Game;

/// <summary>The computer's <see cref="TrainBoostTransitionState"/>, which does nothing. Kept for other games.</summary>
public class AIBoostTransitionState : BasicTrainState;
