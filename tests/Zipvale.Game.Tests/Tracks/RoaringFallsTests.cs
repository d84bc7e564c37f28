/*
 * Drives real races through the Roaring Falls tracks and checks lap times, cameras and restarts.
 * The base class opens the screens and plays the taps, while each test waits for a phase, drives
 * until its condition holds and then looks for logged errors. AssertInTheOpen runs inside the
 * driving conditions, so the camera is checked all along the way and not just at the finish.
 */
using System.Numerics;
using Xunit;
using Zipvale.Content.Tracks.RoaringFalls;
using Zipvale.Engine;
using Zipvale.Game.Tests.Races;

namespace Zipvale.Game.Tests.Tracks;

public sealed class RoaringFallsTests(ITestOutputHelper output) : RealRaceTest
{
    /// <summary>
    /// The last two numbers belong together: more taps a second make a shorter lap, such as 51
    /// seconds at 2 taps and 35 at 5.
    /// </summary>
    [Theory]
    [InlineData("RoaringFalls", QualityTier.High, 2, 51)]
    [InlineData("RoaringFalls", QualityTier.Low, 5, 35)]
    [InlineData("RoaringFallsReversed", QualityTier.Mid, 2, 49)]
    [InlineData("RoaringFallsReversed", QualityTier.High, 5, 35)]
    public void ALapTakesItsTimeAndTheCameraStaysOutOfRockAndWater(
        string showcase,
        QualityTier tier,
        float tapsPerSecond,
        float seconds
    )
    {
        OpenVersusScreen(showcase, tier);
        WaitForPhase(eRaceStateId.START);
        DriveUntil(() => Phase == "RACING", tapsPerSecond);
        // The clock starts only now, so the countdown is not part of the lap time.
        var (start, child) = (Time.UnscaledNow, Child);
        DriveUntil(
            () =>
            {
                AssertInTheOpen(child);
                return StateOf(child) == "END" || StateOf(child) == "END_AUTOPILOT";
            },
            tapsPerSecond,
            boostEvery: 1
        );

        output.WriteLine($"{showcase}, {tapsPerSecond} taps a second: {Time.UnscaledNow - start:0.0} s");
        // A lap may be 15 percent faster or slower, so 35 seconds allow about 29.8 to 40.3.
        Assert.InRange(Time.UnscaledNow - start, seconds * 0.85f, seconds * 1.15f);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("RoaringFalls", QualityTier.Low)]
    [InlineData("RoaringFallsReversed", QualityTier.High)]
    public void TwoChildrenFinishAndBothCamerasStayInTheOpen(string showcase, QualityTier tier)
    {
        StartRaceForTwo(showcase, tier);
        WaitUntil(
            () =>
            {
                Array.ForEach([Key.A, Key.L, Key.W, Key.I], Press);
                // Both trains are checked at each poll, since either has a camera of its own.
                AssertInTheOpen(Child);
                AssertInTheOpen(Rival);
                return Phase == "END";
            },
            seconds: 120
        );

        Assert.Empty(Errors);
    }

    [Fact]
    public void ARestartBringsBackTheSheepAndAddsNothing()
    {
        OpenVersusScreen("RoaringFalls");
        WaitForPhase(eRaceStateId.RACING);
        var before = Shown();
        DriveUntil(() => Child.TotalDistance > 2450, tapsPerSecond: 6, boostEvery: 1);
        // Some sheep must be gone by now, or the comparison after the restart would prove nothing.
        Assert.True(Shown().Sheep < before.Sheep);

        Tap("Pause");
        Play(1);
        Tap("Again");
        WaitForPhase(eRaceStateId.START);
        WaitForPhase(eRaceStateId.RACING);

        // The pair compares both counts at once. Emitters that are inactive count as well, so a
        // restart that made a second set would show up even if the set were hidden.
        Assert.Equal(before, Shown());
        Assert.Empty(Errors);

        static (int Sheep, int Emitters) Shown() =>
            (
                Scenes.FindComponents<Transform>().Count(static model => model.Name == "CloudSheep"),
                Scenes.FindComponents<ParticleEmitter>(includeInactive: true).Count
            );
    }

    private static void AssertInTheOpen(TrainController train)
    {
        var view = GameSceneServices.Instance!.GameCamerasController.GetPlayerCamerasController(train.Vehicle)!;
        var eye = view.CameraStateMachine!.PlayerCamera.Transform.Position;
        var at = new Vector2(eye.X, eye.Z);
        // Up to 12 before the cliff line the ground is the rock, and farther out it is the water.
        // The eye must be more than 4 above whichever applies.
        var floor = Valley.BehindCliff(at) > -12 ? Valley.TopAt(at) : Valley.WaterLevel;
        Assert.True(eye.Y > floor + 4, $"The camera is buried at {eye}, {train.TotalDistance} into the lap.");
    }
}
