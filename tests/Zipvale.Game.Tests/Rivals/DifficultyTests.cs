using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Rivals;

/// <summary>
/// Races by the game's own rules of speed, progress, laps and difficulty. What comes out is how often somebody wins,
/// and that decides whether a child stays.
/// </summary>
public class DifficultyTests(ITestOutputHelper output) : GameTest
{
    private const int RacesPerLevel = 60;

    private static readonly (string Who, Driver Driver)[] s_drivers =
    [
        ("three years", new(1.3f, 6, 0.25f, 0.2f)),
        ("four years", new(2, 4, 0.5f, 0.4f)),
        ("six years", new(3.5f, 2, 0.75f, 0.7f)),
        ("grown-up", new(6.5f, 0.5f, 1, 1)),
    ];

    [Fact]
    public void ChildrenWinAtFirstAndGrownUpsMeetTheirMatchAtLast()
    {
        EngineRacingStats.InitializeStaticDictionaries();
        var wins = new Dictionary<(string Who, int Level), float>();
        foreach (var (who, driver) in s_drivers)
        {
            var line = $"{who, -12}";
            for (var level = 1; level <= 7; level++)
            {
                wins[(who, level)] = WinsAt(level, driver);
                line += $"{wins[(who, level)], 6:P0}";
            }

            output.WriteLine(line);
        }

        Assert.InRange(wins[("three years", 1)], 0.5f, 1);
        Assert.InRange(wins[("four years", 1)], 0.75f, 1);
        Assert.InRange(wins[("grown-up", 7)], 0.35f, 0.65f);
    }

    /// <summary>Share of races won with a train that has come so far; the computer adapts meanwhile.</summary>
    private static float WinsAt(int level, Driver driver)
    {
        const eTrainIDs Train = eTrainIDs.VOREN;
        var status = Services.GameStatusService;
        status.GameMode = eGameModes.SINGLE_PLAYER;
        GiveCogs(Services.CharactersService.CharacterDatas.GetData(Train)!, level);
        SaveManager.Instance.Remove(Train + "CampaignDifferential");
        SaveManager.Instance.Remove(Train + "CampaignWinLossStreak");
        var stats = new EngineRacingStats(Train, isHuman: true);
        var random = new Random(level);
        var wins = 0;
        var score = new PlayerScore
        {
            TapScore = 0.5f,
            BoostScore = 0.5f,
            JumpScore = 0.5f,
            InitialBoostScore = 0.5f,
        };
        for (var race = 0; race < RacesPerLevel; race++)
        {
            var (kind, track) = SimulatedTrack.All.ElementAt(race % SimulatedTrack.All.Count);
            var laps = GameConstants.TRACK_IDS_TO_LAP_DICTIONARY[kind][stats.CurrentEvolution];
            var difficulty = Services.AIDifficultyService.GetDifficultyLevelData(Train, level);
            // Nobody is at their best every time.
            var today = driver with
            {
                TapsPerSecond = driver.TapsPerSecond * (0.75f + 0.5f * random.NextSingle()),
            };
            var child = new SimulatedTrain(stats, today, track, random).Race(laps);
            var computer = new SimulatedTrain(stats, Driver.Computer(difficulty, score), track, random).Race(laps);
            var hasWon = child < computer;
            wins += hasWon ? 1 : 0;
            Services.AIDifficultyService.UpdateCampaignWinLossStreak(Train, hasWon, level);
            score = driver.Score;
        }

        return (float)wins / RacesPerLevel;
    }

    /// <summary>Two cogs for each level, one stat after the other.</summary>
    private static void GiveCogs(CharacterData data, int level)
    {
        var cogs = (level - 1) * 2;
        data.CogPiecesCollected = cogs * 6;
        (data.CurrentAccelerationStat, data.CurrentBoostStat, data.CurrentStartingSpeedStat) = (
            (cogs + 2) / 3,
            (cogs + 1) / 3,
            cogs / 3
        );
    }
}
