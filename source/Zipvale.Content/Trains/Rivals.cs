using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Content.Trains;

/// <summary>
/// The rivals of each train, in pools of six: one rival for each of the 36 wins that take its card from copper to foil.
/// None repeats before all have appeared once.
/// </summary>
internal static class Rivals
{
    private const int PoolSize = 6;
    private const int PoolCount = 6;

    /// <summary>
    /// The order of the rivals, from the gentlest face to the grandest. HALDO is not among them: if he is switched on,
    /// he is a rival at the last level only.
    /// </summary>
    private static readonly eTrainIDs[] s_round =
    [
        eTrainIDs.PELDOR,
        eTrainIDs.DUMLO,
        eTrainIDs.OLKA,
        eTrainIDs.ROSKA,
        eTrainIDs.PLOX,
        eTrainIDs.WINSA,
        eTrainIDs.VOREN,
        eTrainIDs.ORLETTE,
        eTrainIDs.TREVA,
        eTrainIDs.SORAKU,
        eTrainIDs.BRANNOK,
        eTrainIDs.DOMARINO,
        eTrainIDs.TULKA,
        eTrainIDs.ZIBB,
        eTrainIDs.RENZU,
        eTrainIDs.KROVEN,
    ];

    public static RivalDataAsset Asset() =>
        DataAsset.Create<RivalDataAsset>(static asset =>
            asset._rivalDatas = [.. s_round.Append(eTrainIDs.HALDO).Select(DataOf)]
        );

    private static RivalData DataOf(eTrainIDs train, int place)
    {
        var others = s_round.Where(other => other != train).ToArray();
        return new RivalData(
            GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[train],
            train,
            [.. Enumerable.Range(1, GameConstants.GameRelated.MAX_LEVEL_RIVALS).Select(level => StatsOf(place, level))],
            [.. Enumerable.Range(0, PoolCount).Select(pool => PoolOf(others, pool))]
        );
    }

    private static RivalPool PoolOf(eTrainIDs[] others, int pool) =>
        new(
            $"Pool {pool + 1}",
            [.. Enumerable.Range(pool * PoolSize, PoolSize).Select(index => others[index % others.Length])]
        );

    /// <summary>
    /// Returns a rival's stats in video recordings. In all other races, the child's stats replace them. Each level adds
    /// two cogs, which go into one stat after the other. The first stat differs from train to train.
    /// </summary>
    private static RivalStats StatsOf(int place, int level)
    {
        var cogs = (level - 1) * 2;
        return new RivalStats($"Level {level}", Share(0), Share(1), Share(2));

        int Share(int stat) => (cogs + (stat + place) % 3) / 3;
    }
}
