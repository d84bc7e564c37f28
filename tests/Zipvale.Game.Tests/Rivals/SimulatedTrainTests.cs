/*
 * Drives a real train for one lap and compares its time with that of SimulatedTrain for the same
 * driver, stats and track. The real train first taps through a countdown, then gets at most one
 * input per frame.
 */
using Zipvale.Game.Tests.Trains;
using static Zipvale.Game.GameEnums;
using static Zipvale.Game.PlayerControls.ePlayerInput;

namespace Zipvale.Game.Tests.Rivals;

/// <summary>Tests that the simulation drives like the game, because the tests of difficulty rely on it.</summary>
public class SimulatedTrainTests : GameTest
{
    private const float Step = 1 / 30f;

    [Theory]
    [InlineData(2, 4, false)]
    [InlineData(5, 0.5f, true)]
    public void ItNeedsAsLongForALapAsARealTrain(float tapsPerSecond, float boostDelay, bool withTricks)
    {
        var race = new TestRace(eTrainIDs.VOREN);
        var driver = new Driver(tapsPerSecond, boostDelay, withTricks ? 1 : 0, 1);
        var track = SimulatedTrack.All[eTrackTypes.FUNNEL_TUNNEL];
        race.Train.SetState(eTrainStateID.RACE_START);
        // These 130 frames are about 4.3 seconds of countdown, with a tap every eighth frame. They
        // stand against the simulated driver's full start of 1.
        for (var frame = 0; frame < 130; frame++)
        {
            DriveFrame(race, frame % 8 == 0 ? TAP : null);
        }

        race.Train.SetState(eTrainStateID.INITIAL_BOOST);
        var (start, time, untilTap, ready) = (race.Train.TotalDistance, 0f, 0f, 0f);
        // The limit of 120 seconds ends the loop if the train never completes the lap.
        while (race.Train.TotalDistance - start < track.Length && time < 120)
        {
            time += Step;
            untilTap -= Step;
            // Counts only while the boost is ready, so the button is pressed once the driver's
            // delay has passed.
            ready = race.Hud.PlayerControls.IsBoostReady ? ready + Step : 0;
            DriveFrame(
                race,
                ready > boostDelay ? BOOST
                    : withTricks && race.State == "AUTOPILOT" ? EVENT
                    : untilTap <= 0 ? TAP
                    : null
            );
            // A tap that is due is also used up when a boost or trick takes the frame.
            untilTap += untilTap <= 0 ? 1 / tapsPerSecond : 0;
        }

        var simulated = new SimulatedTrain(race.Train.EngineRacingStats, driver, track, new Random(1)).Race(laps: 1);
        // A real lap of 30 seconds allows 28.2 to 31.8.
        Assert.Equal(time, simulated, time * 0.06f);
    }

    private static void DriveFrame(TestRace race, PlayerControls.ePlayerInput? input)
    {
        if (input is { } pressed)
        {
            race.Press(pressed);
        }

        Frame(Step);
    }
}
