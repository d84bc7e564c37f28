/*
 * Checks the cameras of a real race: how the split screen becomes one view, whether trains and
 * signs are framed as they should be, and what a repeated pause does to slow motion and engine
 * sound. The tests enter through the versus screen and wait for a race phase. Those about framing
 * the trains then call StandApart, which halts both at set distances, and measure through
 * CameraOf, which finds the camera that belongs to a train.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.ScreenDivisionController.eScreenDivisionType;

namespace Zipvale.Game.Tests.Races;

public class RaceCameraTests : RealRaceTest
{
    private static GameCamerasController Cameras => GameSceneServices.Instance!.GameCamerasController;

    private static Camera CameraOf(TrainController train) =>
        Cameras.GetPlayerCamerasController(train.Vehicle)!.CameraStateMachine!.PlayerCamera;

    /// <summary>Stops both trains, with the rival ahead by this distance, and waits for the cameras.</summary>
    private static void StandApart(float lead)
    {
        // Starting from 150 leaves room for a rival behind: a lead of -90 puts it at 60.
        foreach (var (train, distance) in new[] { (Child, 150), (Rival, 150 + lead) })
        {
            // Idle state and no speed keep the trains where they are put while the cameras settle.
            train.SetState(eTrainStateID.IDLE);
            (train.CurrentVelocity, train._totalDistance) = (0, distance);
            train.Vehicle!.MoveBy(distance);
        }

        Play(3);
    }

    [Theory]
    [InlineData(false, 0.5f, 0.75f)]
    [InlineData(true, 1, 1)]
    public void TheScreenSlidesToOneViewAndReportsOnce(bool jumps, float least, float most)
    {
        OpenVersusScreen("RaceForTwo");
        WaitForPhase(eRaceStateId.START);
        var (left, right, reports) = (Cameras.LeftCamera!, Cameras.RightCamera!, 0);
        Assert.Equal((new Rect(0, 0, 0.5f, 1), new Rect(0.5f, 0, 0.5f, 1)), (left.Viewport, right.Viewport));
        Cameras.ScreenDivisionController.OnScreenDivisionDone = () => reports++;

        Cameras.ScreenDivisionController.SetScreenDivisionType(CAMERA_LEFT_ONLY, 1, jumps);
        Play(0.05f);
        // After 0.05 seconds a slide is still under way, between half and three quarters of the
        // width, while a jump has already filled it. The right view starts where the left one
        // ends, and nothing has been reported yet.
        Assert.InRange(left.Viewport.Width, least, most);
        Assert.Equal((left.Viewport.Width, 0), (right.Viewport.X, reports));
        Play(1);

        Assert.Equal((Rect.Unit, false, 1), (left.Viewport, right.IsEnabled, reports));
    }

    [Theory]
    [InlineData(-90)]
    [InlineData(0)]
    [InlineData(90)]
    public void ARivalThatIsNearIsInThePicture(float lead)
    {
        OpenVersusScreen();
        WaitForPhase(eRaceStateId.RACING);
        StandApart(lead);

        var camera = CameraOf(Child);
        // Z must be positive because a point behind the camera can also project between 0 and 1.
        Assert.All(
            [Child, Rival],
            train =>
                Assert.True(
                    camera.WorldToViewport(train.Transform.Position) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }
                )
        );
    }

    [Fact]
    public void GoStandsAboveTheFace()
    {
        OpenVersusScreen();
        WaitForPhase(eRaceStateId.RACING);
        Play(0.4f);

        var sign = Find("Countdown/Number_3")!.GetComponent<TavroSprite>()!;
        var eye = Child.TrainVisual!.GetComponentInChildren<TrainFace>()!.Transform.Position;
        // The sign and the train are seen by different cameras, so both heights are turned into
        // screen points before they are compared.
        var lowerEdge = CameraManager.Instance.GUICamera!.WorldToScreen(sign.MeshRenderer!.Bounds.Min).Y;
        Assert.Equal("Go", sign.CurrentSprite);
        Assert.InRange(sign.Alpha, 0.9f, 1);
        Assert.True(lowerEdge > CameraOf(Child).WorldToScreen(eye).Y);
    }

    [Fact]
    public void OfTwoChildrenTheOneWhoFallsBehindSeesAsMuchOfTheOwnTrain()
    {
        StartRaceForTwo("Race", QualityTier.High);
        StandApart(90);

        // The rival leads by 90, yet the two distances from camera to own train may differ by no
        // more than 3.
        Assert.Equal(DistanceTo(Rival), DistanceTo(Child), 3f);

        static float DistanceTo(TrainController train) =>
            Vector3.Distance(CameraOf(train).Transform.Position, train.Transform.Position);
    }

    [Fact]
    public void ASecondPauseKeepsSlowMotionAndEngines()
    {
        OpenVersusScreen();
        WaitForPhase(eRaceStateId.RACING);
        DriveUntil(() => Child.TotalDistance > 200, tapsPerSecond: 4);
        var services = GameSceneServices.Instance!;
        var engine = Child
            .SceneObject.GetComponentsInChildren<LoopingSFX3DHandler>()
            .First(static loop => !loop.IsEndAudioSourcePlaying);
        services.TimeScaleService.SetTimeScale(0.5f, 0);

        services.OnPause();
        // A second pause must not store the paused values 1 and 0 as those to restore, and one
        // resume undoes both calls.
        services.OnPause();
        Assert.Equal((1, 0), (Time.Scale, engine.LoopingAudioSource.Volume));
        services.OnResume();

        Assert.Equal((0.5f, 1), (Time.Scale, engine.LoopingAudioSource.Volume));
    }
}
