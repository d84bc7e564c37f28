/*
 * Checks how a player's taps, boosts and jumps become scores that are saved in the preferences.
 * The constructor loads a small configuration before it creates the service, and the tests then
 * call Init, report events and end with OnEvaluationOver, which saves. Drive reports taps and lets
 * game time pass, which the tap score needs because it is measured over a time window. The
 * configuration outlives a test, so Dispose loads the shipped one again.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Evaluation;

public class PlayerEvaluationTests : GameTest
{
    private readonly PlayerEvaluationService _evaluation;

    public PlayerEvaluationTests()
    {
        Configure(
            """
            {"DefaultTapPercentage": 0.5, "DefaultBoostPercentage": 0.5, "DefaultJumpPercentage": 0.5,
            "DefaultInitialBoostPercentage": 0.5, "TapSampleTime": 5, "TapsPerSecondComparisonRate": 2,
            "BoostDelayComparisonTime": 3, "WinsToDifficultyAdjustment": 2, "LossesToDifficultyAdjustment": 2,
            "MaxLossesDifficultyAdjustment": 2}
            """
        );
        Services.GameStatusService.GameMode = eGameModes.SINGLE_PLAYER;
        _evaluation = new SceneObject("Evaluation").AddComponent<PlayerEvaluationService>();
    }

    [Fact]
    public void ScoresFollowFromTapsBoostsAndJumps()
    {
        _evaluation.Init();
        Assert.Equal(0.5f, _evaluation.CurrentPlayerScore.TapScore);
        PlayerScore? heard = null;
        _evaluation.OnPlayerScoreUpdated = score => heard = score;
        _evaluation.ResumeTapSampling();
        // The window of 5 seconds counts only time that is not paused: 2 + 2.9 = 4.9 seconds give
        // no score yet, and 0.2 more complete it. 6 taps in 5 seconds are 1.2 per second, and 1.2
        // / 2 = 0.6.
        Drive(taps: 6, seconds: 2);
        _evaluation.OnPause();
        Drive(taps: 0, seconds: 9);
        _evaluation.OnResume();
        Drive(taps: 0, seconds: 2.9f);
        Assert.Null(heard);
        Drive(taps: 0, seconds: 0.2f);
        Assert.Equal(0.6f, heard!.TapScore, 0.001f);

        // A boost without delay and one far beyond the 3 seconds of comparison average to 0.5, as
        // do one good and one failed jump. The initial boost is saved as it is given.
        _evaluation.NotifyPlayerBoost(0);
        _evaluation.NotifyPlayerBoost(99);
        _evaluation.NotifyPlayerJump(true);
        _evaluation.NotifyPlayerJump(false);
        _evaluation.NotifyPlayerInitialBoost(0.25f);
        _evaluation.OnEvaluationOver();
        AssertSaved(0.6f, 0.5f, 0.5f, 0.25f);

        // A race without taps, boosts or jumps.
        _evaluation.OnEvaluationOver();
        AssertSaved(0.6f, 0, 0, 0.25f);
    }

    [Fact]
    public void AListenerCanEndTheEvaluationAndANewOneCanBegin()
    {
        for (var round = 1; round <= 2; round++)
        {
            var samples = 0;
            _evaluation.Init();
            _evaluation.OnPlayerScoreUpdated = _ =>
            {
                samples++;
                // Ends the evaluation from inside the service's own callback. The 11 seconds span
                // two windows of 5, so a sampling that went on would be heard a second time.
                _evaluation.OnEvaluationOver();
            };
            _evaluation.ResumeTapSampling();
            Drive(taps: 6, seconds: 11);
            Assert.Equal(1, samples);
            // Cleans up so that the second round can call Init on the same component.
            _evaluation.CleanUp();
        }
    }

    /// <summary>A file that holds one value sets all others to 0.</summary>
    [Theory]
    [InlineData("TapSampleTime")]
    [InlineData("TapsPerSecondComparisonRate")]
    [InlineData("BoostDelayComparisonTime")]
    public void NothingIsSavedThatIsNoNumber(string onlyKey)
    {
        // With two dollar signs only double braces insert a value, so the single ones stay as
        // JSON. The settings left at 0 are divisors in the score formulas, where 0 / 0 would give
        // NaN.
        Configure($$"""{"{{onlyKey}}": 1}""");
        Assert.Equal(0, PlayerEvaluationConfiguration.WINS_TO_DIFFICULT_ADJUSTMENT);
        _evaluation.Init();
        _evaluation.ResumeTapSampling();
        Drive(taps: 3, seconds: 2);
        _evaluation.NotifyPlayerBoost(0);
        _evaluation.NotifyPlayerInitialBoost(float.NaN);
        _evaluation.OnEvaluationOver();
        foreach (var key in (string[])["PlayerTapScore", "PlayerBoostScore", "PlayerJumpScore"])
        {
            // NaN fails this check too, because .NET orders it below every other number.
            Assert.InRange(Preferences.GetFloat(key), 0, 1);
        }

        Assert.False(Preferences.Has("PlayerInitialBoostScore"));
    }

    /// <summary>Restores the shipped configuration for other tests.</summary>
    public override void Dispose()
    {
        DynamicConfiguration.Create<PlayerEvaluationDynamicConfiguration>().Load();
        base.Dispose();
    }

    private static void Configure(string document)
    {
        var file = DataAsset.Create<JsonFile>();
        file.ParseFromString(document);
        DynamicConfiguration.Create<PlayerEvaluationDynamicConfiguration>().LoadFromJsonFile(file);
    }

    /// <summary>
    /// Reports the taps at once, before any time passes, then runs 20 frames per second: 2.9
    /// seconds are 58 frames. Rounding keeps a float product just under 58 from losing a frame.
    /// </summary>
    private void Drive(int taps, float seconds)
    {
        for (var i = 0; i < taps; i++)
        {
            _evaluation.NotifyPlayerTap();
        }

        Frames((int)MathF.Round(seconds * 20), 0.05f);
    }

    private static void AssertSaved(float tap, float boost, float jump, float initialBoost)
    {
        Assert.Equal(tap, Preferences.GetFloat("PlayerTapScore"), 0.001f);
        Assert.Equal(boost, Preferences.GetFloat("PlayerBoostScore"), 0.001f);
        Assert.Equal(jump, Preferences.GetFloat("PlayerJumpScore"), 0.001f);
        Assert.Equal(initialBoost, Preferences.GetFloat("PlayerInitialBoostScore"), 0.001f);
    }
}
