namespace Zipvale.Game;

/// <summary>One train as a rival, and the rivals of that train.</summary>
/// <param name="RivalStats">
/// The train's stats as a rival, level 1 first. They count only in video recording mode; in a normal race, the rival
/// gets the stats of the child's train.
/// </param>
/// <param name="RivalPools">The train's rivals when the child drives it.</param>
public sealed record RivalData(
    string RivalName,
    GameEnums.eTrainIDs CharacterID,
    IReadOnlyList<RivalStats> RivalStats,
    IReadOnlyList<RivalPool> RivalPools
);

/// <summary>Stat levels of a rival.</summary>
public sealed record RivalStats(string LevelName, int AccelerationStat, int InitialBoostStat, int BoostStat);

/// <summary>Rivals that are unlocked together.</summary>
public sealed record RivalPool(string LevelName, IReadOnlyList<GameEnums.eTrainIDs> Rivals);
