/*
 * Plays real races on several tracks and checks that they last as long as planned and that their
 * scenery, sounds and cameras come to life. Each test opens a showcase, waits for a phase and then
 * drives with a given number of taps a second until a distance or a state is reached. The checks
 * then look at the components in the running scene, so they depend on how far the train has come.
 */
using Xunit;
using Zipvale.Engine;
using Zipvale.Game.Tests.Races;

namespace Zipvale.Game.Tests.Tracks;

public sealed class LivingTrackTests(ITestOutputHelper output) : RealRaceTest
{
    /// <summary>
    /// The last number is the expected time in seconds, with 15 percent allowed either way: 62
    /// accepts 52.7 to 71.3.
    /// </summary>
    [Theory]
    [InlineData("Race", QualityTier.Mid, 2, 62)]
    [InlineData("Race", QualityTier.Low, 5, 43)]
    [InlineData("DaringDocks", QualityTier.High, 2, 59)]
    [InlineData("DaringDocks", QualityTier.Low, 5, 36)]
    [InlineData("ChillyCastle", QualityTier.Low, 2, 55)]
    [InlineData("ChillyCastle", QualityTier.Mid, 5, 37)]
    [InlineData("ChillyCastleReversed", QualityTier.Mid, 2, 55)]
    [InlineData("ChillyCastleReversed", QualityTier.High, 5, 38)]
    public void ALapTakesItsTime(string showcase, QualityTier tier, float tapsPerSecond, float seconds)
    {
        OpenVersusScreen(showcase, tier);
        WaitForPhase(eRaceStateId.START);
        // Tapping begins before the race does, but the time is taken from the moment the phase
        // turns to RACING.
        DriveUntil(() => Phase == "RACING", tapsPerSecond);
        var start = Time.UnscaledNow;
        DriveUntil(() => StateOf(Child) is "END" or "END_AUTOPILOT", tapsPerSecond, boostEvery: 1);

        // Written before the check, so that the measured time is also known when the check fails.
        output.WriteLine($"{showcase}, {tapsPerSecond} taps a second: {Time.UnscaledNow - start:0.0} s");
        Assert.InRange(Time.UnscaledNow - start, seconds * 0.85f, seconds * 1.15f);
        Assert.Empty(Errors);

        // A missing clip causes no error, only silence.
        Assert.All(
            Scenes.FindComponents<SingleSFXTrackAttachedEventComponent>(),
            static sound => Assert.True(sound._audioClip != null, sound.Name)
        );
        Assert.All(
            Scenes.FindComponents<LoopingSFXTrackAttachedEventComponent>(),
            static loop => Assert.True(loop._beginAudioClip != null && loop._endAudioClip != null, loop.Name)
        );
    }

    [Theory]
    [InlineData("DaringDocks", QualityTier.Mid, "TUGBOAT")]
    [InlineData("ChillyCastle", QualityTier.High, "DRAGON")]
    [InlineData("ChillyCastleReversed", QualityTier.Low, "SNOWMAN_REVERSED")]
    public void TwoChildrenFinishAndEachIsShownTheJokes(string showcase, QualityTier tier, string vista)
    {
        StartRaceForTwo(showcase, tier);
        var track = RaceUtilities.Instance!;
        // Holds the cameras that have not shown the vista yet. Seeing the state once is enough to
        // strike a camera off.
        List<CameraStateMachineController> waiting =
        [
            track.LeftCameraStateMachineController!,
            track.RightCameraStateMachineController!,
        ];
        WaitUntil(
            () =>
            {
                Array.ForEach([Key.A, Key.L, Key.W, Key.I], Press);
                // The state may pass quickly, so it is looked for at each poll. The wait ends with
                // the race and not with the empty list, because both children must finish too.
                waiting.RemoveAll(cameras => cameras._cameraStateMachineAnimator.GetCurrentState().IsName(vista));
                return Phase == "END";
            },
            seconds: 120
        );

        Assert.Empty(waiting);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("Race", "FunnelTunnel_VillageBand_LOOP")]
    [InlineData("DaringDocks", "DaringDocks_GullsAndWaves_LOOP")]
    [InlineData("ChillyCastleReversed", "ChillyCastle_SleighBells_LOOP")]
    [InlineData("RoaringFalls", "RoaringFalls_Reeds_LOOP")]
    public void TheSoundAtTheGateIsHeardInTheFirstLap(string showcase, string name)
    {
        OpenVersusScreen(showcase);
        WaitForPhase(eRaceStateId.RACING);
        DriveUntil(() => Child.TotalDistance > 100, tapsPerSecond: 5);

        // Exactly one looping sound may play the clip: none means silence at the gate, and two
        // would mean that it is doubled.
        Assert.Single(
            Scenes.FindComponents<LoopingSFXTrackAttachedEventComponent>(),
            loop => AudioManager3D.Instance.IsLooping3DSFXPlaying(name, loop.SceneObject)
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFriendIsLeftOutOnlyWhileNoCameraSeesIt(bool isOnTheRight)
    {
        // The lane is chosen at random.
        for (var seed = 1; seed == 1 || Run.TrainsOnTracksSwitched != isOnTheRight; seed++)
        {
            QuitGame();
            Dice.Seed(seed);
            OpenVersusScreen("DaringDocks");
            WaitForPhase(eRaceStateId.RACING);
        }

        var octopus = Scenes
            .FindComponents<TavroCullingGroup>()
            .Single(static group => group.Name.StartsWith("Octopus"));

        // By 4000 units the octopus is out of sight and its renderers must be off. By 4650 it has
        // come into view, and a part that is still off would be missing from the picture.
        DriveUntil(() => Child.TotalDistance > 4000, tapsPerSecond: 5);
        Assert.DoesNotContain(octopus._renderers, static part => part.IsEnabled);
        DriveUntil(() => Child.TotalDistance > 4650, tapsPerSecond: 5);
        Assert.All(octopus._renderers, static part => Assert.True(part.IsEnabled));
    }

    [Fact]
    public void ARestartMendsTheRoseWindow()
    {
        OpenVersusScreen("ChillyCastle");
        WaitForPhase(eRaceStateId.RACING);
        // Drives until at least one of the two halves is broken. Without this the restart would
        // have nothing to mend.
        DriveUntil(() => WholeHalves() < 2, tapsPerSecond: 5);

        Tap("Pause");
        Play(1);
        Tap("Again");
        WaitForPhase(eRaceStateId.START);

        Assert.Equal(2, WholeHalves());
        Assert.Empty(Errors);

        // Counts the glass components whose unbroken object is still active: 2 for a whole window.
        static int WholeHalves() =>
            Scenes
                .FindComponents<GlassExplosionTrackAttachedEventComponent>()
                .Count(static glass => glass._completeGlassObject.IsActive);
    }
}
