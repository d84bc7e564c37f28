/*
 * Checks the formulas for speed and for the countdown needle as plain calculations, without a
 * track or a train. The laws keep no state between frames: the caller holds the velocity and the
 * target and passes both in again, and Roll and Needle may change the target through its
 * reference. Voren supplies the stats, which depend on the character data at the moment of the
 * call.
 */
namespace Zipvale.Game.Tests.Trains;

public sealed class SpeedLawsTests : GameTest
{
    private const float FrameTime = 1 / 60f;

    /// <summary>
    /// The stats are worked out from static tables, which must be filled before the first
    /// EngineRacingStats is made.
    /// </summary>
    public SpeedLawsTests() => EngineRacingStats.InitializeStaticDictionaries();

    [Theory]
    [InlineData(0, 0, 4, 1, 2, 12, 6, 1)]
    [InlineData(5, 72, 5.99f, 2, 3.75f, 7, 7.5f, 2.99f)]
    public void Stats_and_card_make_a_train_faster(
        int stat,
        int cogPieces,
        float topSpeed,
        float perTap,
        float boost,
        float cooldown,
        float boostSpeed,
        float landing
    )
    {
        var data = Services.CharactersService.CharacterDatas.GetData(GameEnums.eTrainIDs.VOREN)!;
        // The character data is changed before Voren is called, so that the new stats are built
        // from it. Higher stats raise each value except the cooldown, which falls from 12 to 7
        // seconds.
        data.CurrentAccelerationStat = data.CurrentBoostStat = data.CurrentStartingSpeedStat = stat;
        data.CogPiecesCollected = cogPieces;
        var stats = Voren();
        Assert.Equal(topSpeed, stats.TapMaxVelocity, 0.001f);
        Assert.Equal(perTap, stats.TapAcceleration, 0.001f);
        Assert.Equal(boost, stats.BoostDuration, 0.001f);
        Assert.Equal(cooldown, stats.BoostCooldownDuration, 0.001f);
        Assert.Equal(boostSpeed, stats.BoostMaxVelocity, 0.001f);
        Assert.Equal(landing, stats.LandingBoostDuration, 0.001f);
    }

    /// <summary>The limits are average speeds after the first five seconds, in track units per second.</summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(2, 40, 80)]
    [InlineData(5, 95, 140)]
    [InlineData(12, 160, 200)]
    public void The_faster_the_taps_the_faster_the_train(int tapsPerSecond, float slowest, float fastest)
    {
        var stats = Voren();
        var (velocity, target, sum) = (0f, 0f, 0f);
        for (var frame = 0; frame < 600; frame++)
        {
            // The whole-number division gives the frames between taps: 12 taps per second mean one
            // every 5 frames. Rates must divide 60 to be exact, and 0 is caught first because it
            // would divide by zero.
            if (tapsPerSecond > 0 && frame % (60 / tapsPerSecond) == 0)
            {
                target = SpeedLaws.TargetAfterTap(stats, target, 0, stats.TapMaxVelocity);
                // Taps may push the target up to 30 percent above the top speed, for example to
                // 5.2 when the top is 4. The velocity itself must stay within the top, as the
                // check below shows.
                Assert.InRange(target, 0, stats.TapMaxVelocity * 1.3f + 0.001f);
            }

            velocity = SpeedLaws.Roll(stats, velocity, ref target, 1, 0, stats.TapMaxVelocity, FrameTime);
            Assert.InRange(velocity, 0, stats.TapMaxVelocity);
            // Only frames 300 to 599 count, the last five of ten seconds, which leaves the start
            // from rest out of the average.
            sum += frame >= 300 ? velocity : 0;
        }

        Assert.InRange(sum / 300 * TrainController.BASE_UNIT_VALUE, slowest, fastest);
    }

    [Fact]
    public void A_boost_above_the_top_speed_of_taps_holds_its_floor()
    {
        var stats = Voren();
        var target = 0f;
        // Floor and top contradict each other here, and the floor wins: the velocity goes from 0
        // to 9 in a single step.
        Assert.Equal(9, SpeedLaws.Roll(stats, 0, ref target, 1, floor: 9, top: 6, 0.1f));
    }

    [Fact]
    public void However_long_the_frame_the_autopilot_never_overshoots()
    {
        // A frame of 0.1 seconds is longer than the 0.05 that are left, so the result is exactly
        // the goal. With no time left at all the speed drops from 9 to 6 at once.
        Assert.Equal(4.2f, SpeedLaws.Approach(0.5f, 4.2f, 0.05f, 0.1f));
        Assert.Equal(6, SpeedLaws.Approach(9, 6, 0, 0.01f));
    }

    [Fact]
    public void The_needle_stays_below_its_cap_however_fast_the_taps()
    {
        var stats = Voren();
        var (needle, target) = (0f, 0f);
        for (var frame = 0; frame < 120; frame++)
        {
            // One tap in every frame makes 60 per second, more than a player can manage. After two
            // seconds the needle must be close under its cap without ever having passed it.
            target = SpeedLaws.NeedleTargetAfterTap(stats, target, 0.375f);
            needle = SpeedLaws.Needle(stats, needle, ref target, 0.375f, FrameTime);
            Assert.InRange(needle, 0, 0.375f);
        }

        Assert.InRange(needle, 0.36f, 0.375f);
    }

    [Fact]
    public void The_first_tap_of_a_child_who_waits_moves_the_needle()
    {
        var stats = Voren();
        var (needle, target) = (0f, 0f);
        // Three seconds without a tap must not push the target so far down that the first tap is
        // used up in bringing it back. The needle has five frames to show a movement.
        for (var frame = 0; frame < 180; frame++)
        {
            needle = SpeedLaws.Needle(stats, needle, ref target, 1, FrameTime);
        }

        target = SpeedLaws.NeedleTargetAfterTap(stats, target, 1);
        for (var frame = 0; frame < 5; frame++)
        {
            needle = SpeedLaws.Needle(stats, needle, ref target, 1, FrameTime);
        }

        Assert.True(needle > 0);
    }

    private static EngineRacingStats Voren() => new(GameEnums.eTrainIDs.VOREN, isHuman: true);
}
