/*
 * Drives the switchyard and dragging showcases by taps, drags and pinches, and checks the train,
 * the track and the camera through their managers. The yard tests wait for conditions rather than
 * fixed times wherever the train or camera has a way to travel. One test enters camera states
 * directly through a local helper instead of by touch. Drag and Pinch spread their gestures over
 * several frames, so that the input code sees each stage.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Showcases;

public sealed class ToolkitTests : PlayTest
{
    private static Camera3DManager Camera => Camera3DManager.Instance!;

    private static string? Mode => Camera.CameraContext.CurrentState!.StateId;

    private static Player Driver => PlayerManager.Instance!.FirstPlayer!;

    [Fact]
    public void TheTrainTakesTheOpenBranchOrTheRouteAndStopsAtTheStation()
    {
        StartShowcase("Switchyard");
        WaitUntil(static () => Camera.SnapToPosition);
        // Closing the fingers from 300 to 100 pixels zooms the camera out, as the camera test
        // confirms, before the switches are tapped.
        Pinch(300, 100);
        Play(6);
        // The first tap closes the outer branch and the second opens it again, so the train can
        // still take it below.
        Tap("Switch Outer");
        Assert.False(TrackController.Instance.GetTrackPath("Outer")!.IsPathActive);
        Tap("Switch Outer");
        Tap("Voren");
        // The waits are checkpoints in the order of the journey: the outer track, the platform,
        // the halt there, and the inner track after the second tap on the station.
        WaitUntil(static () => Driver.Vehicle!.CurrentTrackPath!.Id == "Outer");
        Tap("Station");
        WaitUntil(static () => Driver.Vehicle!.CurrentTrackPath!.Id == "Platform");
        WaitUntil(static () => Driver.CurrentVelocity == 0);
        Tap("Station");
        WaitUntil(static () => Driver.Vehicle!.CurrentTrackPath!.Id == "Inner");
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheCameraFollowsIsDraggedWithinItsBoxAndPinchedOutAndIn()
    {
        StartShowcase("Switchyard");
        WaitUntil(static () => Camera.SnapToPosition);
        Play();
        var before = Camera.Camera.Transform.Position;
        FingerDown(200, 150);
        for (var i = 1; i <= 10; i++)
        {
            Play();
            FingerMove(200 + 60 * i, 150);
        }

        Play();
        FingerUp(800, 150);
        Play();
        var released = Camera.Camera.Transform.Position;
        // The camera must glide on after the release, by at least 5 units, yet stop short of -300.
        Play(3);
        Assert.Equal(eStateId.DRAG_STATE, Mode);
        Assert.True(released.X < before.X - 20);
        Assert.InRange(Camera.Camera.Transform.Position.X, -300, released.X - 5);

        // A change of 20 pixels is too small to count as a pinch, so the mode stays. The 200
        // pixels of the next two pinches change it.
        Pinch(300, 280);
        Assert.Equal(eStateId.DRAG_STATE, Mode);
        Pinch(300, 100);
        Assert.Equal(eStateId.ZOOM_OUT_STATE, Mode);
        Pinch(100, 300);
        Assert.Equal(eStateId.FOLLOW_STATE, Mode);
        WaitUntil(static () => Camera.SnapToPosition);
        Play();
        // Following again must bring the camera back to where it was before the drag.
        Assert.Equal(0, Vector3.Distance(before, Camera.Camera.Transform.Position), 0.01f);
        Assert.False(Scenes.FindComponent<DragState>()!.IsDragging);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheCameraGlidesRidesAlongAndCatchesUpWithAMovingTrain()
    {
        StartShowcase("Switchyard");
        Driver.TargetVelocityRatio = 1;
        var (seat, train, arrivals) = (new SceneObject("Seat"), Driver.SceneObject, 0);
        seat.Transform.Position = new Vector3(100, 60, 0);
        Enter<MoveToNoLerpState>(eStateId.MOVE_TO_NO_LERP_STATE, state => state.CameraTarget = new(seat, train));
        Camera.OnTargetReached += () => arrivals++;
        Play(10);
        // The target must be reported as reached just once, although the state stays current for
        // the whole time.
        Assert.Equal((1, train.Transform.Position), (arrivals, Camera.CurrentLookAtPosition));

        // The roles are swapped: the camera now sits on the moving train and looks at the seat.
        Enter<PiggyBackState>(eStateId.PIGGY_BACK_STATE, state => state.CameraTarget = new(train, seat));
        Play(1);
        Assert.Equal(train.Transform.Position, Camera.Camera.Transform.Position);

        Camera.CameraContext.SetCurrentState(eStateId.FOLLOW_STATE);
        // The train is moving by now, so the camera has to catch up with it and gets a longer
        // limit.
        WaitUntil(static () => Camera.SnapToPosition, seconds: 15);
        Assert.Null(Camera.PiggyBackObject);

        static void Enter<T>(string id, Action<T> author)
            where T : CameraState, new()
        {
            // The id and the target are set while the component is being added, before the state
            // joins the list and is selected by that id.
            Camera.CameraContext.States.Add(
                Camera.AddComponent<T>(state =>
                {
                    state._cameraStateId = id;
                    author(state);
                })
            );
            Camera.CameraContext.SetCurrentState(id);
        }
    }

    [Fact]
    public void ATrainPulledOutOfTheRowStaysWhereItIsDroppedAndCanBeMoved()
    {
        StartShowcase("Dragging");
        Play(0.2f);
        Drag(ScreenPointOf(Find("ItemContainer1")!), new Vector2(0, 300));
        var dropped = Find("Dropped")!;
        // The place is measured before the second drag, as both its starting point and the basis
        // of the comparison.
        var place = ScreenPointOf(dropped);
        Drag(place, new Vector2(200, 0));
        Assert.Equal(place.X + 200, ScreenPointOf(dropped).X, 1f);
        Assert.Empty(Errors);
    }

    private static void Drag(Vector2 from, Vector2 by)
    {
        FingerDown(from.X, from.Y);
        // The last of the ten steps reaches the full distance, so the release adds no movement.
        for (var i = 1; i <= 10; i++)
        {
            Play();
            FingerMove(from.X + by.X * i / 10, from.Y + by.Y * i / 10);
        }

        Play();
        FingerUp(from.X + by.X, from.Y + by.Y);
        Play(0.1f);
    }

    /// <summary>The first finger stays while the second moves; one lifts, and the other is cancelled.</summary>
    private static void Pinch(float from, float to)
    {
        FingerDown(100, 100);
        FingerDown(100 + from, 100, finger: 1);
        Play(0.1f);
        FingerMove(100 + to, 100, finger: 1);
        Play();
        FingerUp(100, 100);
        FingerCancel(100 + to, 100, finger: 1);
        Play(0.1f);
    }
}
