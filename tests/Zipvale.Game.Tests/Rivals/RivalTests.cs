/*
 * Checks which rivals a train meets and how strong they are. Results go one by one into the
 * difficulty service, which keeps an offset and a streak per train in the preferences, and the
 * level it then returns must follow the offset. Other tests cover the pools of rivals and the
 * count of beaten rivals.
 */
using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Rivals;

public class RivalTests : GameTest
{
    /// <summary>Each case is a rival's level and a series of results, then the expected offset and streak.</summary>
    [Theory]
    [InlineData(3, "l", 0, -1)]
    [InlineData(3, "ll", -1, 0)]
    [InlineData(3, "llll", -2, 0)]
    [InlineData(3, "lllllll", -2, 0)]
    [InlineData(3, "www", 0, 0)]
    [InlineData(3, "lw", 0, 0)]
    [InlineData(3, "llw", -1, 1)]
    [InlineData(3, "llww", 0, 0)]
    [InlineData(3, "llwl", -1, 0)]
    [InlineData(1, "llll", 0, 0)]
    [InlineData(2, "llll", -1, 0)]
    public void TheComputerAdaptsToWinsAndLosses(int rivalLevel, string results, int differential, int streak)
    {
        // In "llwl" at level 3, two losses lower the offset to -1 and clear the streak, the win
        // makes the streak 1, and the last loss brings it back to 0.
        foreach (var result in results)
        {
            Services.AIDifficultyService.UpdateCampaignWinLossStreak(eTrainIDs.TULKA, result == 'w', rivalLevel);
        }

        Assert.Equal(differential, Preferences.GetInt("TULKACampaignDifferential"));
        Assert.Equal(streak, Preferences.GetInt("TULKACampaignWinLossStreak"));
        var levels = Services.AIDifficultyService.AIDifficultyDataAsset.DifficultyLevelDatas;
        // The list begins at index 0, hence the -1. Level 3 with offset -2 gives level 1, at index
        // 0.
        Assert.Same(
            levels[Math.Max(rivalLevel + differential, 1) - 1],
            Services.AIDifficultyService.GetDifficultyLevelData(eTrainIDs.TULKA, rivalLevel)
        );
    }

    [Fact]
    public void EveryTrainMeetsEnoughRivalsAndNeverItself()
    {
        var rivals = Services.RivalDataService.RivalDataAsset;
        foreach (var train in ZVLTrainCollectionData.s_IntegratedTrainIds)
        {
            for (var level = 1; level <= 6; level++)
            {
                var pool = rivals.GetPoolOfRivals(train, level);
                Assert.Equal(6 * RivalDataAsset.RivalLevelToEntireRivalPool[level].Count, pool.Count);
                Assert.DoesNotContain(train, pool);
                Assert.DoesNotContain(eTrainIDs.HALDO, pool);
            }

            Assert.Equal(
                Services.GameStatusService.TrainCollection.Trains.Count,
                rivals.GetPoolOfRivals(train, 7).Count
            );
            // Levels beyond 7 use the stats of level 7.
            Assert.Equal(rivals.GetRivalStats(train, 7), rivals.GetRivalStats(train, 99));
        }
    }

    [Fact]
    public void ASecondServicesObjectLeavesTheFirstItsRivals()
    {
        var second = SceneObject.Copy(Resources.Require<ApplicationServices>("Prefabs/Start/ApplicationServices"));
        second.Init();
        Frame();
        Assert.True(second.IsDestroyed);
        Assert.NotEmpty(Services.RivalDataService.RivalDataAsset.GetPoolOfRivals(eTrainIDs.VOREN, 1));
    }

    /// <summary>
    /// The first two cases fit twelve pieces per level and two per rival: level 3 begins at 24, so
    /// 29 leaves 5, which makes 2 whole rivals. Level 7 gives 0 whatever lies beyond its 72.
    /// </summary>
    [Theory]
    [InlineData(3, 29, 2)]
    [InlineData(1, 11, 5)]
    [InlineData(7, 80, 0)]
    public void PiecesShowHowManyRivalsWereBeaten(int rivalLevel, int pieces, int beaten) =>
        Assert.Equal(beaten, RivalDataService.CalculateRivalsDefeatedFromCogPiecesCollected(rivalLevel, pieces));
}
