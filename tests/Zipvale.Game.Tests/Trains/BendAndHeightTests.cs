using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game.Tests.Tracks;
using static Zipvale.Game.TrainCurvatureNotifier.eCurveType;

namespace Zipvale.Game.Tests.Trains;

public sealed class BendAndHeightTests : GameTest
{
    public BendAndHeightTests()
    {
        (BenchmarkStatistics.LoadScore, BenchmarkStatistics.RenderScore) = (100, 60);
        StartServices();
    }

    /// <summary>The train drives into the first bend, which turns left with a radius of about 255.</summary>
    [Fact]
    public void ATrainReportsABendOnlyWhenItsKindChanges()
    {
        var race = new TestRace();
        var recorded = new List<TrainCurvatureNotifier.eCurveType>();
        var angles = new List<float>();
        race.Train.TrainCurvatureNotifier!.OnCurveStatusChanged += bend =>
        {
            recorded.Add(bend.CurveType);
            angles.Add(bend.Angle);
        };
        race.Train.SetState(eTrainStateID.IDLE);
        race.Train.CurrentVelocity = 4;
        Frames(45);
        Assert.Equal([SLIGHT_CURVE], recorded);
        Assert.InRange(angles[0], -40, -25);
    }

    [Theory]
    [InlineData(0.95f, NONE)]
    [InlineData(0.9f, NONE)]
    [InlineData(0.8f, SLIGHT_CURVE)]
    [InlineData(0.6f, MEDIUM_CURVE)]
    [InlineData(-1, STEEP_CURVE)]
    public void TheLessAlikeTheDirectionsTheSharperTheBend(float dot, TrainCurvatureNotifier.eCurveType kind) =>
        Assert.Equal(kind, TrainCurvatureNotifier.GetCurrentCurveType(dot));

    /// <summary>There is no direction to sample beyond the last path, and that must not count as a bend.</summary>
    [Fact]
    public void TheEndOfATrackIsNoBend()
    {
        var path = TrackGraph.Straight("Alone", Vector3.Zero, new Vector3(0, 0, 300));
        var train = new SceneObject("Train").AddComponent<TrainController>(static train =>
            train._vehicle = new SceneObject("Wheels").AddComponent<ZVLVehicleBase>()
        );
        train.Vehicle!.Transform.Position = new Vector3(0, 0, 290);
        train.Vehicle.InitPosition(path, new Vector3(0, 0, 290));
        var curves = train.AddComponent<TrainCurvatureNotifier>();
        var recorded = 0;
        curves.OnCurveStatusChanged += _ => recorded++;
        curves.Init(train);
        Frames(10);
        Assert.Equal(0, recorded);
    }

    [Fact]
    public void TheCamerasPointSinksInATunnelAndComesBack()
    {
        var anchor = new SceneObject("Anchor").Transform;
        anchor.LocalPosition = new Vector3(1, 15, 2);
        var height = new SceneObject("Height").AddComponent<TrainHeightController>(height =>
            height._trainFollowTargetAnchor = anchor
        );
        height.Init();
        height.StartHeightTransition(1, Ease.Linear, 9);
        Frames(5);
        Assert.Equal(new Vector3(1, 12, 2), anchor.LocalPosition, static (a, b) => Vector3.Distance(a, b) < 0.01f);
        Frames(6);
        Assert.Equal(9, anchor.LocalPosition.Y);
        height.ResetHeightTransition(1, Ease.Linear);
        Frames(3);
        height.Reset();
        Frames(3);
        Assert.Equal(15, anchor.LocalPosition.Y);
    }
}
