using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// The rivals of each train on the mission map, and how well each drives when the computer drives it.
/// </summary>
public sealed class RivalDataAsset : DataAsset
{
    /// <summary>The pools, counted from 1, that are open at each level.</summary>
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

    /// <summary>How the train drives as a rival of that level; levels beyond the list take its ends.</summary>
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
