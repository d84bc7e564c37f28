using System.Numerics;
using Xunit;
using Zipvale.Engine;
using Zipvale.Tests;

namespace Zipvale.Game.Tests.Tracks;

public sealed class VehicleBaseTests : WorldTest
{
    private static readonly Vector3[] s_square = [new(0, 0, 0), new(0, 0, 100), new(100, 0, 100), new(100, 0, 0)];

    [Theory]
    [InlineData(30, "0", 50)]
    [InlineData(90, "1", 10)]
    [InlineData(-10, "0", 10)]
    // A move changes to the next path only once, so the vehicle is beyond that path's end until its next move.
    [InlineData(290, "1", 210)]
    public void Moves_along_its_path_and_on_to_the_next(float distance, string path, float reached)
    {
        var vehicle = RideTheSquare(at: 20);

        Assert.True(vehicle.MoveBy(distance));

        Assert.Equal(path, vehicle.CurrentTrackPath!.Id);
        Assert.Equal(reached, vehicle.CurrentDistance, 0.01);
        Assert.Equal(distance, vehicle.TraveledDistance, 0.01);
        Assert.Empty(Logged);
    }

    [Fact]
    public void A_long_step_never_turns_a_vehicle_round()
    {
        var vehicle = RideTheSquare(at: 10);
        for (var i = 1; i <= 30; i++)
        {
            // A step covers most of a side, so at its beginning the joint behind can be nearer than the one ahead.
            vehicle.MoveBy(94);

            Assert.Equal((10 + i * 94) / 100 % 4, int.Parse(vehicle.CurrentTrackPath!.Id));
            Assert.True(vehicle.IsTowardEnd);
        }
    }

    [Theory]
    [InlineData(10, 120, 30, 100)]
    [InlineData(10, 350, 40, 0)]
    [InlineData(10, 1230, 0, 40)]
    [InlineData(90, 20, 10, 100)]
    [InlineData(90, -20, 0, 70)]
    [InlineData(90, -120, 0, 0)]
    public void Looks_over_short_paths(float at, float distance, float x, float z)
    {
        var vehicle = RideTheSquare(at);

        var seen = vehicle.GetAheadPosition(distance);

        Assert.Equal(x, seen.X, 0.01);
        Assert.Equal(z, seen.Z, 0.01);
        Assert.Equal(at, vehicle.CurrentDistance, 0.01);
    }

    [Fact]
    public void Backwards_it_goes_round_the_other_way_and_looks_ahead_all_the_same()
    {
        var vehicle = RideTheSquare(at: 10);
        vehicle.IsGoingBackwards = true;

        vehicle.MoveBy(-30);

        Assert.Equal("3", vehicle.CurrentTrackPath!.Id);
        Assert.Equal(80, vehicle.CurrentDistance, 0.01);
        Assert.Equal(-1, vehicle.Transform.Forward.X, 0.01);
    }

    [Fact]
    public void ANewPlayerManagerStaysWhenItReplacesTheOldOneInTheSameFrame()
    {
        EngineObject.Destroy(new SceneObject("old").AddComponent<PlayerManager>());
        var manager = new SceneObject("new").AddComponent<PlayerManager>();
        Frame();
        Assert.Same(manager, PlayerManager.Instance);
    }

    [Fact]
    public void The_end_of_the_track_stops_it()
    {
        var vehicle = TrackGraph.Ride(
            TrackGraph.Straight("alone", Vector3.Zero, new Vector3(0, 0, 50)),
            Vector3.Zero,
            Vector3.UnitZ
        );

        Assert.True(VehicleBase.IsInvalid(vehicle.GetAheadPosition(60)));
        Assert.False(vehicle.MoveBy(60));

        Assert.True(vehicle.IsTrackCompleted);
        Assert.Null(vehicle.CurrentTrackPath);
        Assert.False(vehicle.MoveBy(1));
        Assert.Equal(60, vehicle.TraveledDistance);
    }

    [Fact]
    public void Takes_the_paths_that_it_was_told_to_take_and_looking_uses_none_up()
    {
        var vehicle = RideTheSquare(at: 50);
        TrackGraph.Straight("branch", new Vector3(0, 0, 100), new Vector3(-100, 0, 100), "0");
        vehicle.SetDestinationPathIds(["branch"]);

        Assert.Equal(-10, vehicle.GetAheadPosition(60).X, 0.01);
        vehicle.MoveBy(60);

        Assert.Equal("branch", vehicle.CurrentTrackPath!.Id);
        Assert.Empty(vehicle.DestinationPathIds);
    }

    [Fact]
    public void ACopyOfARidingVehicleTakesTheSameWay()
    {
        var vehicle = RideTheSquare(at: 50);
        TrackGraph.Straight("branch", new Vector3(0, 0, 100), new Vector3(-100, 0, 100), "0");
        vehicle.AddDestinationPathId("branch");

        var copy = SceneObject.Copy(vehicle.SceneObject).GetComponent<VehicleBase>()!;
        copy.MoveBy(60);
        Assert.Equal("branch", copy.CurrentTrackPath!.Id);

        vehicle.MoveBy(60);
        Assert.Equal("branch", vehicle.CurrentTrackPath!.Id);
        Assert.Equal(vehicle.Transform.Position, copy.Transform.Position);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(true, -1)]
    [InlineData(false, 1)]
    [InlineData(false, -1)]
    public void Laps_of_a_single_closed_path_go_on_the_same_way(bool isTowardEnd, int gear)
    {
        var path = TrackGraph.Straight("ring", Vector3.Zero, Vector3.UnitZ, "ring");
        path.Points = [Vector3.Zero, new(0, 0, 100), new(100, 0, 100), Vector3.Zero];
        var vehicle = TrackGraph.Ride(path, path.GetPointOnPath(0.5f), Vector3.UnitX);
        (vehicle.IsTowardEnd, vehicle.IsGoingBackwards) = (isTowardEnd, gear < 0);
        var (start, step) = (vehicle.CurrentDistance, gear * path.Length / 10);

        for (var i = 0; i < 20; i++)
        {
            vehicle.MoveBy(step);
            Assert.Equal(isTowardEnd, vehicle.IsTowardEnd);
        }

        Assert.Equal(start, vehicle.CurrentDistance, 0.01);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 1)]
    [InlineData(false, -1)]
    [InlineData(true, -1)]
    public void OnAFigureOfEightItGoesStraightOverTheCrossing(bool isSecondLoopReversed, int gear)
    {
        // Both loops begin and end at the origin. The first ends towards +x and +z, where the second begins.
        Vector3[] first = [Vector3.Zero, new(-100, 0, 100), new(-100, 0, -100), Vector3.Zero];
        Vector3[] second = [Vector3.Zero, new(100, 0, 100), new(100, 0, -100), Vector3.Zero];
        if (isSecondLoopReversed)
        {
            Array.Reverse(second);
        }

        TrackPath[] loops = [Loop("first", "second", first), Loop("second", "first", second)];
        var vehicle = TrackGraph.Ride(loops[0], loops[0].GetPointOnPath(0.5f), -Vector3.UnitZ);
        vehicle.IsGoingBackwards = gear < 0;
        var heading = vehicle.Transform.Forward;
        for (var way = 0f; way < 3 * loops[0].Length; way++)
        {
            vehicle.MoveBy(gear);

            Assert.True(Vector3.Dot(heading, vehicle.Transform.Forward) > 0.9f, $"It turned round after {way}.");
            heading = vehicle.Transform.Forward;
        }

        static TrackPath Loop(string id, string next, Vector3[] points)
        {
            var loop = TrackGraph.Straight(id, Vector3.Zero, Vector3.UnitZ, next);
            loop.Points = [.. points];
            loop.UpdateLength();
            return loop;
        }
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.5f)]
    [InlineData(0.9f)]
    public void PlacedOnABendItKeepsItsHeading(float place)
    {
        var bend = TrackGraph.Straight("bend", Vector3.Zero, new(100, 0, 0));
        bend.Points = [Vector3.Zero, new(0, 0, 130), new(100, 0, 130), new(100, 0, 0)];
        bend.UpdateLength();
        foreach (var way in (int[])[1, -1])
        {
            var heading = bend.GetLocalForward(place) * way;

            var vehicle = TrackGraph.Ride(bend, bend.GetPointOnPath(place), heading);

            Assert.Equal(way > 0, vehicle.IsTowardEnd);
            Assert.True(Vector3.Dot(heading, vehicle.Transform.Forward) > 0.9f);
        }
    }

    [Fact]
    public void PushedBackOverItsEntryPointItStillFacesTheTrack()
    {
        var vehicle = RideTheSquare(at: 10);

        vehicle.MoveBy(-30);

        Assert.Equal(Vector3.Zero, vehicle.Transform.Position);
        Assert.Equal(1, vehicle.Transform.Forward.Z, 0.01);
    }

    [Fact]
    public void APathOfItsRouteThatWasMovedAwayIsLeftOut()
    {
        var vehicle = RideTheSquare(at: 90);
        TrackGraph.Straight("moved away", new Vector3(300, 0, 100), new Vector3(400, 0, 100), "1");
        vehicle.AddDestinationPathIds(["moved away", "2"]);

        Assert.Equal(10, vehicle.GetAheadPosition(20).X, 0.01);
        vehicle.MoveBy(20);

        Assert.Equal("1", vehicle.CurrentTrackPath!.Id);
        Assert.Equal(["2"], vehicle.DestinationPathIds);
    }

    private static VehicleBase RideTheSquare(float at)
    {
        var vehicle = TrackGraph.Ride(TrackGraph.Ring(s_square)[0], new Vector3(0, 0, at), Vector3.UnitZ);
        vehicle._lookAtDistance = 5;
        return vehicle;
    }
}
