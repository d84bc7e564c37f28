/*
 * Checks the scenery that reacts to a passing train: glass, crossing, crane, animation and looping
 * sounds. Race makes a train with a given speed, and Add puts a component beside a
 * TrackAttachedEvent and initialises it. The tests then call Trigger on the component directly,
 * let time pass with Wait and compare the scene with what the train's speed or side demands. Race
 * has to come first, because Vehicle reads the race that it stores.
 */
using System.Numerics;
using Xunit;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.Trains;

namespace Zipvale.Game.Tests.Tracks;

public sealed class SceneryEventTests : GameTest
{
    private TestRace _race = null!;

    private VehicleBase Vehicle => _race.Train.Vehicle!;

    /// <summary>
    /// The side of the train decides the sign of x and the direction of the race that of z. A train
    /// on the left drives the glass to the right, so x is positive.
    /// </summary>
    [Theory]
    [InlineData(RaceLane.eTrackSide.LEFT, false, 1, 1)]
    [InlineData(RaceLane.eTrackSide.RIGHT, false, -1, 1)]
    [InlineData(RaceLane.eTrackSide.LEFT, true, 1, -1)]
    public void GlassFliesAwayFromTheTrainAndIsWholeAfterARestart(
        RaceLane.eTrackSide side,
        bool isReversed,
        int x,
        int z
    )
    {
        Race(4);
        _race.Train.RaceLane!.TrackSide = side;
        ApplicationServices.Instance.GameStatusService.IsReversed = isReversed;
        var (whole, broken) = (new SceneObject("Whole"), new SceneObject("Broken"));
        var piece = new SceneObject("Piece", broken.Transform).Transform;
        var glass = Add<GlassExplosionTrackAttachedEventComponent>(glass =>
        {
            (glass._completeGlassObject, glass._completeBrokenGlassObject) = (whole, broken);
            (glass._glassPieceContainers, glass._glassPieceRotationAnchors) = (
                [piece],
                [new SceneObject("", piece).Transform]
            );
            (glass._leftImpactAnchor, glass._rightImpactAnchor) = (Node(x: -14), Node(x: 14));
        });

        // The second round shows that Reset brings back everything the next race needs.
        for (var race = 0; race < 2; race++)
        {
            glass.Trigger(Vehicle);
            Wait(0.5f);
            Assert.False(whole.IsActive);
            Assert.Equal((x, z), (MathF.Sign(piece.LocalPosition.X), MathF.Sign(piece.LocalPosition.Z)));
            Assert.InRange(MathF.Abs(piece.LocalPosition.Z), 105, 112);

            Wait(0.6f);
            // 1.1 seconds after the first impact the glass is triggered again, and the pieces must
            // stay hidden.
            glass.Trigger(Vehicle);
            Assert.False(piece.SceneObject.IsActive);

            glass.Reset();
            Assert.True(whole.IsActive);
            // The scale is compared as well as the place, so a piece may not come back shrunken.
            Assert.Equal((Vector3.Zero, Vector3.One), (piece.LocalPosition, piece.LocalScale));
        }
    }

    /// <summary>
    /// Four times the speed only halves the opening time, so the two are not simply in inverse
    /// proportion.
    /// </summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(8, 1)]
    public void ACrossingBlinksWhileItOpensThenShowsGreen(float velocity, float seconds)
    {
        Race(velocity);
        var (red, green) = (new Color(1, 0, 0, 1), new Color(0, 1, 0, 1));
        var crossing = Add<RoadCrossingTrackAttachedEventComponent>(crossing =>
        {
            (crossing._gateAnchor, crossing._raisedGateRotation) = (Node(), new Vector3(0, 0, 80));
            (crossing._leftLight, crossing._rightLight) = (Light(), Light());
            (crossing._redLightOn, crossing._greenLightOn) = (red, green);
        });

        crossing.Trigger(Vehicle);
        Wait(seconds / 2);
        // Half of the time has passed, so the gate stands at half of its 80 degrees.
        Assert.Equal(40, crossing._gateAnchor.LocalEulerAngles.Z, 2f);
        // The lights blink in turn, so they differ in the middle of the opening.
        Assert.NotEqual(crossing._leftLight.SharedMaterial!.Color, crossing._rightLight.SharedMaterial!.Color);
        // The extra tenth of a second carries the clock safely past the end of the opening.
        Wait(seconds / 2 + 0.1f);
        Assert.Equal(green, crossing._leftLight.SharedMaterial.Color);

        // A crossing that is reset while it opens stays shut.
        crossing.Trigger(Vehicle);
        crossing.Init(crossing.TrackAttachedEvent!);
        // Three seconds are longer than either opening takes, so a movement that had survived the
        // reset would show.
        Wait(3);
        Assert.Equal(0, crossing._gateAnchor.LocalEulerAngles.Z, 0.01f);
        Assert.Equal(red, crossing._leftLight.SharedMaterial.Color);

        static Renderer Light() =>
            Node().AddComponent<MeshRenderer>(static light => light.SharedMaterial = Material.Lit);
    }

    [Fact]
    public void TheCraneSwingsAsFastAsTheTrainComesAndRestsAfterARestart()
    {
        Race(8);
        var crane = Add<HooksbyTrackAttachedEventComponent>(static crane =>
        {
            (crane._armRotationAnchor, crane._armInactiveAnchor, crane._armActiveAnchor) = (Node(), Node(), Node());
            crane._armActiveAnchor.LocalEulerAngles = new Vector3(0, 90, 0);
        });

        crane.Trigger(Vehicle);
        Wait(0.25f);
        // At a speed of 8 a quarter of a second brings the arm halfway to its 90 degrees. The
        // tolerance of 7 leaves room for the steps of single frames.
        Assert.Equal(45, crane._armRotationAnchor.LocalEulerAngles.Y, 7f);
        crane.Reset();
        // The swing was cut off halfway. If it still ran, this second would turn the arm away from
        // its rest.
        Wait(1);
        Assert.Equal(Quaternion.Identity, crane._armRotationAnchor.LocalRotation);
    }

    [Fact]
    public void AnAnimationRunsAsFastAsTheTrain()
    {
        Race(2);
        var states = new AnimationController("Friend");
        states.AddState("Rest");
        // The clip lasts one second, so the part that has been played after one second equals the
        // playing speed.
        states.AddTriggeredState("Wave", new AnimationClip("Wave", 1), "SpeedMultiplier");
        var animator = Node().AddComponent<Animator>(animator => animator.Controller = states);
        var friend = Add<AnimatorTrackAttachedEventComponent>(friend =>
        {
            (friend._animator, friend._initAnimationName, friend._animationName) = (animator, "Rest", "Wave");
            (friend._smoothTransition, friend._multiplySpeedWithTrainVelocity) = (true, true);
        });

        friend.Trigger(Vehicle);
        Wait(1);
        // A speed of 2 plays the clip at half its pace.
        Assert.Equal(0.5f, animator.GetCurrentState().NormalizedTime, 0.03f);
        friend.Reset();
        // "Rest" has no clip and so no length, which tells it apart from "Wave" with its length of
        // 1.
        Assert.Equal(0, animator.GetCurrentState().Length);
    }

    [Fact]
    public void TwoLanesShareOneLoopWhichEndsWithTheTrainThatBeganIt()
    {
        Race(4);
        // Both loops must exist before they can refer to each other.
        var (left, right) = (Loop(), Loop());
        (left._otherRaceLaneLoopingSFXComponent, right._otherRaceLaneLoopingSFXComponent) = (right, left);

        left.Trigger(Vehicle);
        right.Trigger(Vehicle);
        // The right loop finds the left one playing and stays silent, although it was triggered
        // too.
        Assert.Equal((true, false), (IsPlaying(left), IsPlaying(right)));
        left.OnEndTrackAttachedEventTriggered(left.TrackAttachedEvent!, Vehicle);
        Assert.False(IsPlaying(left));
    }

    [Theory]
    [InlineData("nothing", true)]
    [InlineData("end", false)]
    [InlineData("restart", false)]
    [InlineData("leave", false)]
    public void ADelayedLoopStartsOnlyIfNothingCameBetween(string between, bool isHeard)
    {
        Race(4);
        var loop = Loop();
        // The wait of one second below is twice this delay, so a start that was not called off
        // would be heard.
        loop._delayStartTime = 0.5f;
        loop.Trigger(Vehicle);
        switch (between)
        {
            case "end":
                loop.OnEndTrackAttachedEventTriggered(loop.TrackAttachedEvent!, Vehicle);
                break;
            case "restart":
                loop.Reset();
                break;
            case "leave":
                EngineObject.Destroy(loop.SceneObject);
                break;
        }

        Wait(1);
        // After "leave" the loop is destroyed, so it is compared with null before IsPlaying asks
        // for its SceneObject.
        Assert.Equal(isHeard, loop != null && IsPlaying(loop));
        // A delayed start that still reached the destroyed loop could fail without a sound, so the
        // log is searched too.
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Error") || line.StartsWith("Exception"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheComputerIsHeardOnlyWhereItMayBe(bool may)
    {
        Race(4, isHuman: false);
        var loop = Loop();
        loop._computerCanTrigger = may;
        loop.Trigger(Vehicle);
        Assert.Equal(may, IsPlaying(loop));
    }

    private void Race(float velocity, bool isHuman = true)
    {
        _race = new TestRace(isHuman: isHuman);
        _race.Train.CurrentVelocity = velocity;
    }

    private static void Wait(float seconds)
    {
        // A part of a frame counts as a whole one: 0.5 seconds make 30 frames and 0.01 seconds
        // make one.
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            Frame(1 / 60f);
        }
    }

    /// <summary>
    /// The nested braces set the position on the transform that the object already has, and do not
    /// make a new one.
    /// </summary>
    private static Transform Node(float x = 0) =>
        new SceneObject("Node") { Transform = { LocalPosition = new(x, 0, 0) } }.Transform;

    private static T Add<T>(Action<T> author)
        where T : TrackAttachedEventComponent, new()
    {
        var passed = Node().AddComponent<TrackAttachedEvent>();
        var component = passed.AddComponent(author);
        // Init ties the component to its event, which tests later read back as TrackAttachedEvent.
        component.Init(passed);
        return component;
    }

    private static LoopingSFXTrackAttachedEventComponent Loop() =>
        Add<LoopingSFXTrackAttachedEventComponent>(static loop =>
        {
            // All loops share this id, so IsPlaying needs the SceneObject to tell which of them is
            // heard.
            loop._uniqueId = "Loop";
            loop._beginAudioClip = loop._loopingAudioClip = loop._endAudioClip = AudioManager.FindSFX("Tunnel_LOOP");
        });

    private static bool IsPlaying(LoopingSFXTrackAttachedEventComponent loop) =>
        AudioManager3D.Instance.IsLooping3DSFXPlaying("Loop", loop.SceneObject);
}
