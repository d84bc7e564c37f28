/*
 * Lays whole tracks from their plans and checks the lanes that come out. One test drives a vehicle
 * for fifty laps in steps of random length and checks each step against the one before. The other
 * adds events in a mixed order and reads how the finished lanes sort them. In both, Finish must
 * come before the lanes are read.
 */
using System.Numerics;
using Xunit;
using Zipvale.Content.Tracks;
using Zipvale.Engine;
using Zipvale.Tests;

namespace Zipvale.Game.Tests.Tracks;

public sealed class LaneTests : WorldTest
{
    public static TheoryData<string> Tracks =>
        [
            nameof(TrackPlans.FunnelTunnel),
            nameof(TrackPlans.DaringDocks),
            nameof(TrackPlans.ChillyCastle),
            nameof(TrackPlans.RoaringFalls),
        ];

    /// <summary>A step is what a slow or a boosted train covers in a frame, and sometimes in a very late one.</summary>
    [Theory]
    [MemberData(nameof(Tracks))]
    public void Fifty_laps_at_random_keep_to_the_lane(string name)
    {
        // The case carries the property's name instead of the plan, so the name must be that of a
        // public static property of TrackPlans.
        var plan = (TrackPlan)typeof(TrackPlans).GetProperty(name)!.GetValue(null)!;
        var utilities = new TrackLayer(plan, new SceneObject("Track").Transform).Finish();
        for (var index = 0; index < 2; index++)
        {
            var lane = utilities.GetRaceLane(index)!;
            Assert.Equal(plan.Stretches.Count, lane.AllTrackPaths.Count);
            var start = lane.StartTrackPath!;
            var vehicle = TrackGraph.Ride(start, start.GetPointOnPath(0.3f), Vector3.UnitZ);
            vehicle._lookAtDistance = 10;
            while (vehicle.TraveledDistance < lane.LapDistance * 50)
            {
                var (path, position, forward) = (
                    vehicle.CurrentTrackPath!,
                    vehicle.Transform.Position,
                    vehicle.Transform.Forward
                );
                // At up to 300 units a second, a frame of 1/60 second covers at most 5 units. In
                // about 2 of 100 steps the frame lasts 0.1 to 0.9 seconds, which gives up to 270.
                var step = Dice.Range(0, 300f) * (Dice.Value < 0.02f ? Dice.Range(0.1f, 0.9f) : 1 / 60f);
                vehicle.MoveBy(step);

                // The path after the last one is the first again. A step may stay on its path or
                // reach the next, but not skip one.
                var ahead = (lane.AllTrackPaths.IndexOf(path) + 1) % lane.AllTrackPaths.Count;
                Assert.True(
                    vehicle.CurrentTrackPath == path || vehicle.CurrentTrackPath == lane.AllTrackPaths[ahead],
                    $"from {path} to {vehicle.CurrentTrackPath}"
                );
                Assert.True(vehicle.IsTowardEnd);
                // No jump at a joint, and no sharper turn than the bends have.
                Assert.InRange(Vector3.Distance(vehicle.Transform.Position, position), step * 0.6f - 0.3f, step + 0.3f);
                // The limits grow with the step. For a step of 5, the train must move 2.7 to 5.3
                // units in a straight line and may turn by at most 3 + 4 = 7.
                Assert.InRange(forward.AngleTo(vehicle.Transform.Forward), 0, 3 + step * 0.8f);
            }
        }

        Assert.Empty(Logged);
    }

    [Fact]
    public void Each_lane_lists_its_own_events_in_the_order_in_which_trains_meet_them()
    {
        var plan = TrackPlans.FunnelTunnel;
        var layer = new TrackLayer(plan, new SceneObject("Track").Transform);
        // Added out of order on purpose, so that the lists below can only be right if the lanes
        // sort them.
        foreach (var place in new[] { plan.Length - 100, 100, 200 })
        {
            layer.AddEvent($"{place}", Lane.Right, place);
            layer.AddEvent($"{place} back", Lane.Right, place, static trackEvent => trackEvent._isReversed = true);
        }

        var utilities = layer.Finish(isReversable: true);

        Assert.Equal(["100", "200", $"{plan.Length - 100}"], NamesOn(utilities._raceLanes[0]));
        // The reversed list is not the forward one read backwards, which would begin with Length -
        // 100. It falls from 200 to 100 and goes on across the end of the lap. The right lane has
        // index 0 forwards and index 1 in reverse.
        Assert.Equal(["200 back", "100 back", $"{plan.Length - 100} back"], NamesOn(utilities._reversedRaceLanes[1]));
        Assert.Empty(NamesOn(utilities._raceLanes[1]));

        static IEnumerable<string> NamesOn(RaceLane lane) => lane.AllTrackEvents.Select(static anchor => anchor.Name);
    }
}
