/*
 * Plays the drive showcase through simulated touches, in fixed steps of 1/30 second. One test
 * drums on the controls until the train has covered some distance, then taps another train and
 * checks that a different one is ready to start. The other sizes the window before loading the
 * scene and measures how far the go button lies from the right edge.
 */
using Zipvale.Content;
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Showcases;

public sealed class DriveTests : GameTest
{
    private const float FrameTime = 1 / 30f;

    public DriveTests() => GameLayers.Name();

    [Fact]
    public void AChildDrivesWithOneFingerAndThenTakesAnotherTrain()
    {
        Scenes.Load("Showcase/Drive");
        Frames(5, FrameTime);
        var first = Driven();
        Drum(seconds: 14);
        Assert.InRange(first.CurrentVelocity, 1, 6);
        Assert.InRange(first.TotalDistance, 600, 3000);

        // Offsets from the middle of a 1280 by 720 window are given for a height of 768 and scaled
        // down: 588 becomes 551.25, so x is 88.75.
        Tap(640 - 588 * 720 / 768f, 360 + 296 * 720 / 768f);
        Frames(30, FrameTime);
        var second = Driven();
        Assert.NotEqual(first.TrainId, second.TrainId);
        Assert.Equal("RACE_START", second.TrainMovementContext.CurrentState!.StateId);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Err") || line.StartsWith("Exc"));
    }

    [Theory]
    [InlineData(960)]
    [InlineData(1680)]
    public void ControlsStayAtTheSidesOfAnyWindow(int width)
    {
        Screen.Resize(width, 720);
        Scenes.Load("Showcase/Drive");
        Frames(60, FrameTime);
        var go = Scenes.FindComponents<HudButton>().Single(static button => button.Name == "Go_Up");
        var place = go._camera.WorldToScreen(go.Transform.Position);
        // The same distance must hold for both widths, within one pixel: x is 807.5 at 960 and
        // 1527.5 at 1680.
        Assert.Equal(152.5f, width - place.X, 1f);
    }

    private static TrainController Driven() => GameSceneServices.Instance!.RaceController.TrainControllerLeft!;

    /// <summary>Three taps a second where the go button is, and one where the boost is.</summary>
    private static void Drum(int seconds)
    {
        // Each tap takes two frames, so a round lasts 2 + 2 + 6 = 10 frames, a third of a second.
        for (var i = 0; i < seconds * 3; i++)
        {
            Tap(640 + 520 * 720 / 768f, 360 - 212 * 720 / 768f);
            Tap(640 + 548 * 720 / 768f, 360 + 62 * 720 / 768f);
            Frames(6, FrameTime);
        }
    }

    private static void Tap(float x, float y)
    {
        FingerDown(x, y);
        Frame(FrameTime);
        FingerUp(x, y);
        Frame(FrameTime);
    }
}
