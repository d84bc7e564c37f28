namespace Zipvale.Game;

/// <summary>
/// The ranges of the computer's driving parameters: a child with a score of 0 gets the first value, one with a
/// score of 1 the second.
/// </summary>
public sealed record DifficultyLevelData
{
    public string LevelName { get; init; } = "";

    /// <summary>Seconds, as the next pair.</summary>
    public float MinIntervalBetweenTaps { get; init; }
    public float MaxIntervalBetweenTaps { get; init; }

    /// <summary>From a ready boost to its use.</summary>
    public float MinBoostDelay { get; init; }
    public float MaxBoostDelay { get; init; }

    /// <summary>Shares from 0 to 1, as the next pair.</summary>
    public float MinJumpSuccessPercentage { get; init; }
    public float MaxJumpSuccessPercentage { get; init; }

    /// <summary>How far it gets on the meter of the countdown.</summary>
    public float MinInitialBoostPercentageReached { get; init; }
    public float MaxInitialBoostPercentageReached { get; init; }
}
