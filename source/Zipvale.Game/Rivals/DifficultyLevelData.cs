namespace Zipvale.Game;

/// <summary>
/// The ranges of the computer's driving parameters. The first value of a pair applies if the child's score is 0, the
/// second if it is 1.
/// </summary>
public sealed record DifficultyLevelData
{
    public string LevelName { get; init; } = "";

    /// <summary>In seconds, like the next pair.</summary>
    public float MinIntervalBetweenTaps { get; init; }
    public float MaxIntervalBetweenTaps { get; init; }

    /// <summary>The time from a ready boost to its use.</summary>
    public float MinBoostDelay { get; init; }
    public float MaxBoostDelay { get; init; }

    /// <summary>Shares from 0 to 1, like the next pair.</summary>
    public float MinJumpSuccessPercentage { get; init; }
    public float MaxJumpSuccessPercentage { get; init; }

    /// <summary>How far the computer fills the meter of the countdown.</summary>
    public float MinInitialBoostPercentageReached { get; init; }
    public float MaxInitialBoostPercentageReached { get; init; }
}
