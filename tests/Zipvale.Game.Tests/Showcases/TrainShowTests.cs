/*
 * Tests the train showcase, which the constructor loads and runs for two seconds before each test.
 * The tests touch the turntable's own controls at their projected positions, then count the guests
 * and compare their train, heading or effects with the state of the turntable. The waits matter:
 * they let one guest leave and the next arrive, except where quick steps are the point.
 */
using System.Numerics;
using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Showcases;

namespace Zipvale.Game.Tests.Showcases;

public sealed class TrainShowTests : GameTest
{
    private const float FrameTime = 1 / 30f;

    public TrainShowTests()
    {
        GameLayers.Name();
        Scenes.Load("Showcase/Trains");
        Frames(60, FrameTime);
    }

    [Fact]
    public void EveryTrainComesBoostsAndRollsOn()
    {
        var turntable = Scenes.FindComponents<Turntable>().Single();
        var seen = new HashSet<GameEnums.eTrainIDs>();
        // The number of steps comes from the game's own table, so a new train there lengthens the
        // test.
        var count = GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Count;
        for (var i = 0; i < count; i++)
        {
            seen.Add(turntable.Train);
            Touch(turntable._boost.Transform.Position);
            Frames(30, FrameTime);
            var guest = Assert.Single(Scenes.FindComponents<RollingGuest>());
            var effects = guest.GetComponent<TrainVisual>()!.TrainVFXController!;
            Assert.True(effects.CurrentBoostVFX!.IsActive, guest.Name);
            Touch(turntable._next.Transform.Position);
            // Two seconds let the old guest leave, as the next pass accepts only one.
            Frames(60, FrameTime);
        }

        // As many different trains as steps, and then the first one again, show that the turntable
        // goes round all of them without a repeat.
        Assert.Equal(count, seen.Count);
        Assert.Equal(GameEnums.eTrainIDs.VOREN, turntable.Train);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Err") || line.StartsWith("Exc"));
    }

    [Fact]
    public void ManyQuickStepsLeaveOneTrain()
    {
        var turntable = Scenes.FindComponents<Turntable>().Single();
        for (var i = 0; i < 25; i++)
        {
            // No wait follows a touch, so the next step comes two frames later. Of the 25 steps, 9
            // go back and 16 forward.
            Touch((i % 3 == 0 ? turntable._previous : turntable._next).Transform.Position);
        }

        Frames(60, FrameTime);
        var guest = Assert.Single(Scenes.FindComponents<RollingGuest>());
        Assert.Equal(turntable.Train, guest.GetComponent<TrainVisual>()!.TrainID);
    }

    [Fact]
    public void ATouchBesideTheTrainTurnsTheTableOnce()
    {
        var turntable = Scenes.FindComponents<Turntable>().Single();
        var guest = Scenes.FindComponents<RollingGuest>().Single();
        var heading = guest.Transform.Forward;
        // The point lies 20 units from the disc's origin in its own space. It is projected with
        // the turntable's camera, as the disc is not part of the GUI.
        Touch(turntable._eye, turntable._disc.PointToWorld(new Vector3(20, 1, 0)));
        Frames(30, FrameTime);
        // After one second the train must point at least 26 degrees away from its old heading; two
        // seconds later it must be back within 3 degrees, having made its turn and stopped.
        Assert.True(Vector3.Dot(heading, guest.Transform.Forward) < 0.9f);
        Frames(60, FrameTime);
        Assert.True(Vector3.Dot(heading, guest.Transform.Forward) > 0.999f);
    }

    [Fact]
    public void OutlinesTurnIntoTrains()
    {
        Touch(Scenes.FindComponents<Turntable>().Single()._toLineUp.Transform.Position);
        Frames(40, FrameTime);
        var lineUp = Scenes.FindComponents<LineUp>().Single();
        foreach (var outline in Scenes.FindComponents<Outline>())
        {
            Assert.False(outline.IsKnown);
            // Aims 9 units above the outline's position, through the camera of the line-up.
            Touch(lineUp._eye, outline.Transform.Position + new Vector3(0, 9, 0));
            Assert.True(outline.IsKnown, outline.Name);
        }
    }

    private static void Touch(Vector3 place) => Touch(CameraManager.Instance.GUICamera!, place);

    private static void Touch(Camera eye, Vector3 place)
    {
        var pixel = eye.WorldToScreen(place);
        FingerDown(pixel.X, pixel.Y);
        Frame(FrameTime);
        FingerUp(pixel.X, pixel.Y);
        Frame(FrameTime);
    }
}
