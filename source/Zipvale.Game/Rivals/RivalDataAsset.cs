using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// The rivals of each train on the mission map, and each train's stats as a rival in video recording mode.
/// </summary>
public sealed class RivalDataAsset : DataAsset
{
    /// <summary>
    /// The numbers of the pools, counted from 1, from which the rivals of each level come. The last level does not use
    /// them: there every train can be a rival.
    /// </summary>
    public static readonly IReadOnlyDictionary<int, IReadOnlyList<int>> RivalLevelToEntireRivalPool = new Dictionary<
        int,
        IReadOnlyList<int>
    >
    {
        [1] = [1],
        [2] = [2, 3],
        [3] = [2, 3],
        [4] = [4, 5, 6],
        [5] = [4, 5, 6],
        [6] = [4, 5, 6],
        [7] = [1, 2, 3, 4, 5, 6, 7],
    };

    /// <summary>One entry for each train that a child can race with.</summary>
    internal List<RivalData> _rivalDatas = [];

    private Dictionary<eTrainIDs, RivalData>? _characterIdToRivalData;

    public void Init() => _characterIdToRivalData = _rivalDatas.ToDictionary(static data => data.CharacterID);

    public void CleanUp() => _characterIdToRivalData = null;

    /// <summary>
    /// Returns the train's stats as a rival of that level, which is clamped to the list. They count only in video
    /// recording mode; in a normal race, the rival gets the stats of the child's train.
    /// </summary>
    public RivalStats GetRivalStats(eTrainIDs train, int rivalLevel)
    {
        var stats = DataOf(train).RivalStats;
        return stats[Math.Clamp(rivalLevel - 1, 0, stats.Count - 1)];
    }

    /// <summary>The possible rivals of the child's train at that level.</summary>
    public List<eTrainIDs> GetPoolOfRivals(eTrainIDs train, int rivalLevel)
    {
        var data = DataOf(train);
        List<eTrainIDs> rivals =
            rivalLevel == data.RivalStats.Count
                ? [.. ZVLTrainCollectionData.s_IntegratedTrainIds]
                : [.. RivalLevelToEntireRivalPool[rivalLevel].SelectMany(pool => data.RivalPools[pool - 1].Rivals)];
        if (!ConfigurationManager.Instance.GetBoolValue(GameConstants.CONFIG_SHOW_HALDO, false))
        {
            rivals.RemoveAll(static rival => rival == eTrainIDs.HALDO);
        }

        return rivals;
    }

    private RivalData DataOf(eTrainIDs train) => _characterIdToRivalData![train];
}
