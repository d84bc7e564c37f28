using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Rivals;

/// <summary>
/// Simulates races by the game's own rules of speed, progress, laps and difficulty. The result is how often a player
/// wins, and that decides whether a child keeps playing.
/// </summary>
public class DifficultyTests : GameTest
{
    private const int RacesPerLevel = 60;
    private const float NeverBoosts = 10_000;

    private static readonly (string Who, Driver Driver)[] s_drivers =
    [
        ("three years", new(1.3f, 6, 0.25f, 0.2f)),
        ("four years", new(2, 4, 0.5f, 0.4f)),
        ("six years", new(3.5f, 2, 0.75f, 0.7f)),
        ("grown-up", new(6.5f, 0.5f, 1, 1)),
    ];

    private readonly ITestOutputHelper _output;

    public DifficultyTests(ITestOutputHelper output)
    {
        _output = output;
        PlayerEvaluationConfiguration.PrewarmInstance();
        EngineRacingStats.InitializeStaticDictionaries();
    }

    /// <summary>
    /// Most cases are without boosts, because most of the youngest children never discover the boost button. Simulated
    /// leads are up to three seconds longer than real ones.
    /// </summary>
    [Theory]
    [InlineData(1, 0.33f, false, 0.7f, 1000)]
    [InlineData(1.5f, 0.5f, false, 0.7f, 1000)]
    [InlineData(2, 1, false, 0.7f, 1000)]
    [InlineData(2, 1, true, 0.9f, 10)]
    public void TheFirstRivalsLoseToSlowTapsAndStayNearAChildWhoBoosts(
        float tapsPerSecond,
        float start,
        bool findsBoost,
        float leastWins,
        float longestLead
    )
    {
        var driver = new Driver(tapsPerSecond, findsBoost ? 0.5f : NeverBoosts, 1, start);
        for (var level = 1; level <= 3; level++)
        {
            var leads = LeadsAt(level, driver, mood: 0);
            var lead = leads.Order().ElementAt(leads.Count / 2);
            _output.WriteLine($"Level {level}: {ShareOfWins(leads):P0} won, typically by {lead:F0} s");

            Assert.InRange(ShareOfWins(leads), leastWins, 1);
            Assert.InRange(lead, 0, longestLead);
        }
    }

    [Fact]
    public void ChildrenWinAtFirstAndGrownUpsMeetTheirMatchAtLast()
    {
        var wins = new Dictionary<(string Who, int Level), float>();
        foreach (var (who, driver) in s_drivers)
        {
            var line = $"{who, -12}";
            for (var level = 1; level <= 7; level++)
            {
                wins[(who, level)] = ShareOfWins(LeadsAt(level, driver));
                line += $"{wins[(who, level)], 6:P0}";
            }

            _output.WriteLine(line);
        }

        Assert.InRange(wins[("three years", 1)], 0.5f, 1);
        Assert.InRange(wins[("four years", 1)], 0.75f, 1);
        Assert.InRange(wins[("grown-up", 7)], 0.35f, 0.65f);
    }

    private static float ShareOfWins(List<float> leads) => (float)leads.Count(static lead => lead > 0) / leads.Count;

    /// <summary>
    /// Returns the seconds by which the player wins each race, negative when lost. The train has the cogs of this
    /// level, and the computer adapts from race to race.
    /// </summary>
    /// <param name="mood">By what share the taps can be faster or slower from race to race.</param>
    private static List<float> LeadsAt(int level, Driver driver, float mood = 0.25f)
    {
        const eTrainIDs Train = eTrainIDs.VOREN;
        var status = Services.GameStatusService;
        status.GameMode = eGameModes.SINGLE_PLAYER;
        GiveCogs(Services.CharactersService.CharacterDatas.GetData(Train)!, level);
        SaveManager.Instance.Remove(Train + "CampaignDifferential");
        SaveManager.Instance.Remove(Train + "CampaignWinLossStreak");
        var stats = new EngineRacingStats(Train, isHuman: true);
        var random = new Random(level);
        var leads = new List<float>();
        var score = PlayerScore.Load();
        for (var race = 0; race < RacesPerLevel; race++)
        {
            var (kind, track) = SimulatedTrack.All.ElementAt(race % SimulatedTrack.All.Count);
            var laps = GameConstants.TRACK_IDS_TO_LAP_DICTIONARY[kind][stats.CurrentEvolution];
            var difficulty = Services.AIDifficultyService.GetDifficultyLevelData(Train, level);
            var today = driver with
            {
                TapsPerSecond = driver.TapsPerSecond * (1 - mood + 2 * mood * random.NextSingle()),
            };
            // The computer adapts to the taps within seconds, and to the other scores from race to race.
            score.TapScore = today.Score.TapScore;
            var child = new SimulatedTrain(stats, today, track, random).Race(laps);
            var computer = new SimulatedTrain(stats, Driver.Computer(difficulty, score), track, random).Race(laps);
            leads.Add(computer - child);
            Services.AIDifficultyService.UpdateCampaignWinLossStreak(Train, child < computer, level);
            score = driver.Score;
        }

        return leads;
    }

    /// <summary>Gives a train the two cogs of each level before this one, spread evenly over its stats.</summary>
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
