namespace Zipvale.Game;

/// <summary>One train as a rival, and the rivals of that train.</summary>
/// <param name="RivalStats">When the computer drives it, level 1 first.</param>
/// <param name="RivalPools">Its rivals when the child drives it.</param>
public sealed record RivalData(
    string RivalName,
    GameEnums.eTrainIDs CharacterID,
    IReadOnlyList<RivalStats> RivalStats,
    IReadOnlyList<RivalPool> RivalPools
);

/// <summary>Stat levels of a rival.</summary>
public sealed record RivalStats(string LevelName, int AccelerationStat, int InitialBoostStat, int BoostStat);

/// <summary>Rivals that become open together.</summary>
public sealed record RivalPool(string LevelName, IReadOnlyList<GameEnums.eTrainIDs> Rivals);
