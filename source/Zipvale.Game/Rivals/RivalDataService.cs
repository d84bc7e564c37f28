using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The rivals of each level, the cog pieces needed to reach the level, and the pieces for each win.</summary>
public sealed class RivalDataService : ZVLService
{
    private const string DataAssetPath = "DataAssets/RivalDataAsset";

    public static readonly IReadOnlyDictionary<int, int> RIVAL_LEVEL_TO_COG_PIECES_REQUIRED = new Dictionary<int, int>
    {
        [1] = 0,
        [2] = 12,
        [3] = 24,
        [4] = 36,
        [5] = 48,
        [6] = 60,
        [7] = 72,
    };

    /// <summary>Pieces for each win. At the last level there is nothing left to earn.</summary>
    public static readonly IReadOnlyDictionary<int, int> RIVAL_LEVEL_TO_REWARDED_COGS = new Dictionary<int, int>
    {
        [1] = 2,
        [2] = 2,
        [3] = 2,
        [4] = 2,
        [5] = 2,
        [6] = 2,
        [7] = 0,
    };

    public RivalDataAsset RivalDataAsset { get; private set; } = null!;

    public override void Init()
    {
        base.Init();
        RivalDataAsset = Resources.Require<RivalDataAsset>(DataAssetPath);
        RivalDataAsset.Init();
    }

    public override void CleanUp()
    {
        base.CleanUp();
        if (RivalDataAsset != null)
        {
            RivalDataAsset.CleanUp();
            RivalDataAsset = null!;
        }
    }

    /// <summary>Returns how many rivals of a level a train has beaten, judging by its cog pieces.</summary>
    public static int CalculateRivalsDefeatedFromCogPiecesCollected(int rivalLevel, int cogPiecesCollected)
    {
        var reward = RIVAL_LEVEL_TO_REWARDED_COGS[rivalLevel];
        return reward == 0 ? 0 : (cogPiecesCollected - RIVAL_LEVEL_TO_COG_PIECES_REQUIRED[rivalLevel]) / reward;
    }
}
