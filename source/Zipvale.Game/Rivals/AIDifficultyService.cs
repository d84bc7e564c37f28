using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// Decides how well the computer drives: as the rival's level says, but easier for a while after a child has lost some
/// races in a row with the same train.
/// </summary>
public sealed class AIDifficultyService : ZVLService
{
    private const string DataAssetPath = "DataAssets/AIDifficultyDataAsset";

    /// <summary>Suffixes of save keys that begin with the train's identifier, not with its name.</summary>
    internal const string DifferentialKey = "CampaignDifferential";
    private const string StreakKey = "CampaignWinLossStreak";

    public AIDifficultyDataAsset AIDifficultyDataAsset { get; private set; } = null!;

    public override void Init()
    {
        base.Init();
        AIDifficultyDataAsset = Resources.Require<AIDifficultyDataAsset>(DataAssetPath);
    }

    public override void CleanUp()
    {
        base.CleanUp();
        AIDifficultyDataAsset = null!;
    }

    public DifficultyLevelData GetDifficultyLevelData(eTrainIDs humanTrain, int currentRivalLevel)
    {
        var levels = AIDifficultyDataAsset.DifficultyLevelDatas;
        var level = currentRivalLevel + SaveManager.Instance.Load(humanTrain + DifferentialKey, 0);
        return levels[Math.Clamp(level - 1, 0, levels.Count - 1)];
    }

    /// <summary>Records the result of a race against the computer.</summary>
    public void UpdateCampaignWinLossStreak(eTrainIDs humanTrain, bool won, int currentRivalLevel)
    {
        var differential = SaveManager.Instance.Load(humanTrain + DifferentialKey, 0);
        var streak = SaveManager.Instance.Load(humanTrain + StreakKey, 0);
        LogDebug($"Loaded Differential : {differential}");
        LogDebug($"Loaded Win Loss Streak : {streak}");
        LogDebug($"Current Rival Level : {currentRivalLevel}");
        if (!CanUpdateCampaign(currentRivalLevel, differential, streak, won))
        {
            LogDebug("Cannot update current campaign");
            return;
        }

        streak += won ? 1 : -1;
        if (streak >= PlayerEvaluationConfiguration.WINS_TO_DIFFICULT_ADJUSTMENT)
        {
            differential++;
            streak = 0;
        }
        else if (streak <= -PlayerEvaluationConfiguration.LOSSES_TO_DIFFICULT_ADJUSTMENT)
        {
            differential--;
            streak = 0;
        }

        // Not Math.Clamp, which throws an exception if a configuration holds a limit below 0.
        differential = Math.Min(
            Math.Max(differential, -PlayerEvaluationConfiguration.MAX_LOSSES_DIFFICULT_ADJUSTMENT),
            0
        );
        LogDebug($"Saved Differential : {differential}");
        LogDebug($"Saved Win Loss Streak : {streak}");
        SaveManager.Instance.Save(humanTrain + DifferentialKey, differential);
        SaveManager.Instance.Save(humanTrain + StreakKey, streak);
    }

    /// <summary>Returns whether a result is counted: only results that can still change the difficulty are.</summary>
    public bool CanUpdateCampaign(
        float currentRivalLevel,
        float currentDifferential,
        int currentWinLossStreak,
        bool won
    ) =>
        won
            ? currentDifferential < 0 || currentWinLossStreak < 0
            : currentWinLossStreak > 0
                || currentRivalLevel + currentDifferential > 1
                    && currentDifferential > -PlayerEvaluationConfiguration.MAX_LOSSES_DIFFICULT_ADJUSTMENT;

    private static void LogDebug(string message)
    {
        if (!ApplicationServices.IsInstanceNull && ApplicationServices.Instance.ShowAiDebug)
        {
            Log.Error("[AI debug] " + message);
        }
    }
}
