namespace Zipvale.Game.Tests.Rivals;

/// <summary>How a player drives: a child, a grown-up or the computer.</summary>
/// <param name="BoostDelay">Seconds from a ready boost to its use.</param>
/// <param name="Tricks">Share of the jumps with a trick.</param>
/// <param name="Start">Share of the tachometer's unlocked zones that the player reaches in the countdown.</param>
internal readonly record struct Driver(float TapsPerSecond, float BoostDelay, float Tricks, float Start)
{
    /// <summary>The game's evaluation scores for this driver.</summary>
    public PlayerScore Score =>
        new()
        {
            TapScore = MathF.Min(TapsPerSecond / PlayerEvaluationConfiguration.TAPS_PER_SECOND_COMPARISON_RATE, 1),
            BoostScore = 1 - MathF.Min(BoostDelay / PlayerEvaluationConfiguration.BOOST_DELAY_COMPARISON_TIME, 1),
            JumpScore = Tricks,
            InitialBoostScore = Start,
        };

    /// <summary>How the computer drives against a child with these scores.</summary>
    public static Driver Computer(DifficultyLevelData level, PlayerScore score) =>
        new(
            1 / Between(level.MinIntervalBetweenTaps, level.MaxIntervalBetweenTaps, score.TapScore),
            Between(level.MinBoostDelay, level.MaxBoostDelay, score.BoostScore),
            Between(level.MinJumpSuccessPercentage, level.MaxJumpSuccessPercentage, score.JumpScore),
            Between(
                level.MinInitialBoostPercentageReached,
                level.MaxInitialBoostPercentageReached,
                score.InitialBoostScore
            )
        );

    private static float Between(float from, float to, float share) => from + share * (to - from);
}
