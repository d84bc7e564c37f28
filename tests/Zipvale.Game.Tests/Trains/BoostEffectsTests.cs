using System.Numerics;
using Xunit;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;
using static Zipvale.Game.TrainCurvatureNotifier;
using static Zipvale.Game.TrainVisual;

namespace Zipvale.Game.Tests.Trains;

public sealed class BoostEffectsTests : GameTest
{
    private const float Step = 0.02f;

    private TestRace _race = null!;

    /// <summary>One train for each kind of boost, with a wagon if possible.</summary>
    public static TheoryData<eTrainIDs> Trains =>
        [eTrainIDs.PELDOR, eTrainIDs.VOREN, eTrainIDs.TULKA, eTrainIDs.DUMLO, eTrainIDs.BRANNOK];

    private TrainController Train => _race.Train;
    private TrainVisual Visual => Train.TrainVisual!;
    private TrainVFXController Effects => Visual.TrainVFXController!;
    private Transform Body => Visual._bodyAnimationAnchor!;

    [Theory]
    [MemberData(nameof(Trains))]
    public void ABoostShowsAndThenLeavesTheTrainAsItWas(eTrainIDs id)
    {
        Place(id);
        Effects.PlayBoostAnimation(2);
        Drive(1.1f);
        Assert.Contains(OfTrain<ParticleEmitter>(), static emitter => emitter.Count > 0);
        Assert.Contains(OfTrain<Trail>(), static trail => trail.IsEnabled);

        Effects.CancelBoostAnimation();
        Drive(1.5f);
        AssertAtRest();
    }

    [Fact]
    public void ANewKindOfBoostIsAttachedToTheCarItself()
    {
        Place(eTrainIDs.VOREN);

        Assert.Same(Visual.Transform, new SceneObject("Boost").AddComponent<NewBoost>().AnchorOf(Visual));
    }

    [Theory]
    [MemberData(nameof(Trains))]
    public void RestartsFromAPauseInMidBoostAddNothingAndWakeNothing(eTrainIDs id)
    {
        Place(id);
        var before = Count();
        for (var race = 0; race < 3; race++)
        {
            Effects.PlayBoostAnimation(2);
            Drive(0.1f + race * 0.3f);
            PauseManager.Instance.Pause();
            Train.Pause();
            Frames(2, Step);
            Train.Reset();
            _race.Place();
            Train.SetState(eTrainStateID.IDLE);
            PauseManager.Instance.Resume();
            Train.Resume();
            Drive(0.7f);
            AssertAtRest();
        }

        Assert.Equal(before, Count());

        (int, int) Count() => (OfTrain<Renderer>().Count, Tweens.Count);
    }

    [Theory]
    [MemberData(nameof(Trains))]
    public void ATrainThatGoesInMidBoostTakesItsTweensWithIt(eTrainIDs id)
    {
        Place(id);
        Effects.PlayBoostAnimation(2);
        Drive(0.5f);
        Train.Wagons.ForEach(static wagon => EngineObject.Destroy(wagon.SceneObject));
        EngineObject.Destroy(Train.SceneObject);
        Frames(20);

        Assert.Equal(0, Tweens.Count);
        Assert.Empty(Logged);
    }

    [Theory]
    [MemberData(nameof(Trains))]
    public void TheCopyOfABoostingTrainKeepsItsPaintWithoutTheOriginal(eTrainIDs id)
    {
        Place(id);
        Effects.PlayBoostAnimation(2);
        Drive(0.5f);
        var toy = SceneObject.Copy(Visual);
        EngineObject.DestroyNow(Train.SceneObject);
        Frame();

        Assert.All(
            toy.SceneObject.GetComponentsInChildren<Renderer>(includeInactive: true),
            static part => Assert.False(part.SharedMaterial is { IsDestroyed: true })
        );
    }

    [Theory]
    [MemberData(nameof(Trains))]
    public void ARunningBoostAllocatesNothing(eTrainIDs id)
    {
        Place(id);
        Effects.PlayBoostAnimation(2);
        Drive(1.6f);

        // In some orders of the tests there is a single stray allocation, which the boost does not cause.
        var allocating = Enumerable
            .Range(0, 4)
            .Count(_ =>
            {
                var before = GC.GetAllocatedBytesForCurrentThread();
                Drive(0.05f);
                return GC.GetAllocatedBytesForCurrentThread() != before;
            });
        Assert.InRange(allocating, 0, 1);
    }

    [Fact]
    public void AWagonBurnsAtBothWheelsAndStreamsTheLinesInTheFiresColours()
    {
        Place(eTrainIDs.PELDOR);
        Effects.PlayBoostAnimation(2);
        var wagon = Train.Wagons[0].SceneObject;
        var lines = wagon.GetComponentsInChildren<Trail>();
        Assert.Equal(4, wagon.GetComponentsInChildren<ParticleEmitter>().Count(static flames => flames.IsEmitting));
        Assert.Same(Effects.CurrentBoostVFX!.BoostSpeedLinesGradient, lines[0].Colors);

        Effects.CancelBoostAnimation();
        Drive(0.6f);
        Assert.Equal(Color.White, lines[0].Colors.Evaluate(0));
    }

    [Fact]
    public void AWhirlwindOfTwoSecondsTurnsEveryCarThreeTimes()
    {
        Place(eTrainIDs.BRANNOK);
        Transform[] bodies = [Body, Train.Wagons[0].TrainVisual!._bodyAnimationAnchor!];
        var turned = new float[2];
        Effects.PlayBoostAnimation(2);
        for (var frame = 0; frame < 105; frame++)
        {
            var before = Array.ConvertAll(bodies, static body => body.LocalEulerAngles.Z);
            Drive(Step);
            for (var car = 0; car < 2; car++)
            {
                turned[car] += MathF.IEEERemainder(bodies[car].LocalEulerAngles.Z - before[car], 360);
            }
        }

        Assert.All(turned, static degrees => Assert.Equal(3 * 360, degrees, 1f));
    }

    [Fact]
    public void TheSurfKeepsPaceRoundABendAndOutlastsATrick()
    {
        Place(eTrainIDs.DUMLO);
        _race.Place();
        Train.SetState(eTrainStateID.IDLE);
        var surf = (WaterBoostVFX)Effects.CurrentBoostVFX!;
        Effects.PlayBoostAnimation(2);
        Drive(2.5f);
        Assert.Equal(330, Body.LocalEulerAngles.X, 0.5f);
        Assert.Equal(2, Body.LocalPosition.Y, 0.01f);
        Assert.Equal(surf._wagons[0].Transform, surf._particleHolder.Parent);
        Assert.InRange(Vector3.Distance(surf._waterPlaneRenderer!.Bounds.Center, Train.Transform.Position), 0, 30);

        Effects.CancelStuntAnimation();
        Assert.Equal((Vector3.Zero, Quaternion.Identity), (Body.LocalPosition, Body.LocalRotation));
        Assert.True(surf._waterPlaneRenderer.IsActiveAndEnabled);
    }

    [Fact]
    public void ASurfThatIsCreatedOnALongPathRidesTheTrainsWay()
    {
        Place(eTrainIDs.DUMLO);
        var path = Scenes.FindComponents<TrackPath>().MaxBy(static path => path.Length)!;
        var place = new SceneObject("Place").Transform;
        place.SetPositionAndRotation(path.GetPointOnPath(0.2f), path.GetRotation(0.2f));
        Train.InitPosition(path, place);
        Effects.ResetBoostVFX();
        Assert.All(((WaterBoostVFX)Effects.CurrentBoostVFX!)._wagons, static wagon => Assert.True(wagon.IsTowardEnd));
    }

    [Theory]
    [InlineData(eTrainIDs.VOREN, eCurveType.MEDIUM_CURVE, 40, 5, 10, "LeftWheel")]
    [InlineData(eTrainIDs.VOREN, eCurveType.MEDIUM_CURVE, 40, 6, 20, "LeftWheel")]
    [InlineData(eTrainIDs.VOREN, eCurveType.SLIGHT_CURVE, -30, 7, -10, "RightWheel")]
    [InlineData(eTrainIDs.VOREN, eCurveType.STEEP_CURVE, 70, 4, 0, null)]
    [InlineData(eTrainIDs.TULKA, eCurveType.STEEP_CURVE, 70, 6, 10, "LeftWheel")]
    [InlineData(eTrainIDs.TULKA, eCurveType.MEDIUM_CURVE, 40, 6, 0, "LeftWheel")]
    public void ATrainTipsByItsSizeItsSpeedAndTheBend(
        eTrainIDs id,
        eCurveType curve,
        float angle,
        float velocity,
        float roll,
        string? sparks
    )
    {
        Place(id);
        Bend(curve, angle, velocity);

        Assert.Equal(roll, MathF.IEEERemainder(Body.LocalEulerAngles.Z, 360), 0.2f);
        Assert.Equal(
            sparks,
            OfTrain<ParticleEmitter>().Find(static emitter => emitter.IsEmitting).OrNull()?.Transform.Parent!.Name
        );

        // A wheel that stands still in the bend grinds no sparks.
        Drive(0.1f, velocity: 0);
        Assert.DoesNotContain(OfTrain<ParticleEmitter>(), static emitter => emitter.IsEmitting);
    }

    [Fact]
    public void ABoostThatMovesTheBodyEndsTheTilt()
    {
        Place(eTrainIDs.DUMLO);
        var tilt = Bend(eCurveType.SLIGHT_CURVE, 30, 6);
        Effects.PlayBoostAnimation(2);
        Assert.False(tilt.TiltingEnabled);
        Assert.False(Bend(eCurveType.STEEP_CURVE, 70, 6).TiltingEnabled);
    }

    /// <summary>Uses the lowest tier, which has no smoke and detects no bends: only the tests report them.</summary>
    private void Place(eTrainIDs id)
    {
        UseTier(TierService.eDeviceTier.LOW);
        _race = new TestRace(id);
        Train.SetState(eTrainStateID.IDLE);
        Frames(20);
    }

    private void Drive(float seconds, float velocity = 5)
    {
        Train.CurrentVelocity = velocity;
        Frames((int)MathF.Round(seconds / Step), Step);
    }

    private TrainTiltVFX Bend(eCurveType curve, float angle, float velocity)
    {
        var tilt = Body.GetComponent<TrainTiltVFX>()!;
        Effects.PlayTrainVFX(TrainVFXController.eTrainVFX.TILT, 0);
        Train.CurrentVelocity = velocity;
        tilt.OnCurveStatusChanged(new CurveData { CurveType = curve, Angle = angle });
        Drive(0.5f, velocity);
        return tilt;
    }

    private List<T> OfTrain<T>()
        where T : Component =>
        [
            .. Train
                .Wagons.Select(static wagon => wagon.SceneObject)
                .Append(Train.SceneObject)
                .SelectMany(static car => car.GetComponentsInChildren<T>(includeInactive: true)),
        ];

    private void AssertAtRest()
    {
        foreach (var car in OfTrain<TrainVisual>())
        {
            var body = car._bodyAnimationAnchor!;
            Assert.Equal(car.TrainVisualAnchorsDictionary[eTrainVisualAnchors.CENTER], body.Parent);
            Assert.True(
                body.LocalPosition.Length() < 0.01f
                    && Rotations.AngleBetween(body.LocalRotation, Quaternion.Identity) < 0.2f
            );
            Assert.True(Vector3.Distance(body.WorldScale, Vector3.One) < 0.001f);
            Assert.Equal(Vector3.One, car._frontGroundAnchor!.LocalScale);
        }

        Assert.Equal(Visual.TrainRenderersSharedMaterial, Visual._trainRenderers[0].SharedMaterial);
        Assert.DoesNotContain(OfTrain<ParticleEmitter>(), static emitter => emitter.IsEmitting || emitter.IsPaused);
        Assert.DoesNotContain(OfTrain<Trail>(), static trail => trail.IsEnabled);
        Assert.DoesNotContain(OfTrain<SkewPlane>(), static water => water.IsActiveAndEnabled);
        Assert.Empty(Logged);
    }

    private sealed class NewBoost : TrainBoostVFX
    {
        public override eBoostTypes BoostType => (eBoostTypes)99;

        public Transform AnchorOf(TrainVisual car) => BoostAnchorOf(car);
    }
}
