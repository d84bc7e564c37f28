/*
 * Checks the search for routes, the search for a point ahead and the zone that brakes a driver,
 * all on one small network of tracks. The constructor lays the loop and an unconnected island,
 * marks some paths as points of interest and sets a vehicle 12 along "start", before it adds the
 * manager. The tests then search from that vehicle and read the route from its DestinationPathIds.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Tracks;

/// <summary>A loop that forks behind "start" into a long way and a short one, which meet again before "goal".</summary>
public sealed class NavigationTests : WorldTest
{
    private readonly NavigationManager _manager;
    private readonly VehicleBase _vehicle;

    public NavigationTests()
    {
        Vector3 origin = new(0, 0, 0),
            fork = new(0, 0, 50),
            bend = new(12, 0, 80),
            join = new(0, 0, 110),
            end = new(0, 0, 150),
            corner = new(-60, 0, 75);
        var start = TrackGraph.Straight("start", origin, fork, "long1", "short");
        // Either half of the long way measures about 32.3, so it takes 64.6 from fork to join
        // where the short one takes 60.
        Mark(TrackGraph.Straight("long1", fork, bend, "long2"));
        TrackGraph.Straight("long2", bend, join, "goal");
        Mark(TrackGraph.Straight("short", fork, join, "goal"));
        Mark(TrackGraph.Straight("goal", join, end, "back1"));
        TrackGraph.Straight("back1", end, corner, "back2");
        TrackGraph.Straight("back2", corner, origin, "start");
        // No path leads to the island, so a search for it has to end without a route.
        Mark(TrackGraph.Straight("island", new(500, 0, 0), new(500, 0, 50)));
        Mark(start);
        _vehicle = TrackGraph.Ride(start, origin, Vector3.UnitZ);
        _vehicle.MoveBy(12);
        _manager = new SceneObject("Navigation").AddComponent<NavigationManager>();
        Frame();

        // The object bears the id of its path, and the searches name their destination by that id.
        static void Mark(TrackPath path) =>
            new SceneObject(path.Id) { Tag = PointOfInterest.Tag }.AddComponent<PointOfInterest>(point =>
                point._path = path
            );
    }

    /// <summary>
    /// The second name is a point to pass on the way. An empty route means that the vehicle is
    /// already there, and null that no route exists. From "long1" to "short" the route needs a
    /// whole lap, since the two branches only meet again behind the fork.
    /// </summary>
    [Theory]
    [InlineData("goal", "goal", "short goal")]
    [InlineData("goal", "long1", "long1 long2 goal")]
    [InlineData("start", "start", "")]
    [InlineData("short", "long1", "long1 long2 goal back1 back2 start short")]
    [InlineData("island", "island", null)]
    [InlineData("goal", "island", null)]
    public void TheShortestRouteWinsAndEverySearchEnds(string destination, string via, string? route)
    {
        foreach (var isOneFrame in (bool[])[true, false])
        {
            _manager.IsOneFrameMode = isOneFrame;
            _manager.SearchBestPath(destination, via, _vehicle);
            // A search that is spread over frames gets 900 of them, while the other must be done
            // after one.
            Frames(isOneFrame ? 1 : 900);
            Assert.Equal(route, _manager.HasFoundBestRoute ? string.Join(' ', _vehicle.DestinationPathIds) : null);
            // Inactive probes count too, so a search may not leave any behind, whether it found a
            // route or not.
            Assert.Empty(Scenes.FindComponents<Probe>(includeInactive: true));
        }
    }

    [Fact]
    public void ARouteFromOneBranchLeadsRoundToTheOther()
    {
        // 12 + 45 = 57 is 7 beyond the fork, on "long1". The route leaves out the path on which
        // the vehicle already is, so it begins with "long2".
        _vehicle.MoveBy(45);
        _manager.IsOneFrameMode = true;
        _manager.SearchBestPath("short", _vehicle);
        Assert.Equal(["long2", "goal", "back1", "back2", "start", "short"], _vehicle.DestinationPathIds);
    }

    [Fact]
    public void ARouteLeadsToAStationThatWasAddedOverAHalfCircleThatWasLaidBackwards()
    {
        var fork = new Vector3(0, 0, 50);
        // The path ends at the fork instead of beginning there, so the vehicle has to ride it from
        // its end to its start, where "platform" begins.
        var circle = TrackGraph.Straight("circle", new Vector3(40, 0, 50), fork, "platform");
        circle.Points = [new(40, 0, 50), new(40, 0, 76), new(0, 0, 76), fork];
        // The length was that of a straight line, so it must be measured again once the points
        // have changed.
        circle.UpdateLength();
        TrackGraph.Straight("platform", new Vector3(40, 0, 50), new Vector3(40, 0, 0));
        _vehicle.CurrentTrackPath!.ConnectingPaths.Add("circle");
        var station = new SceneObject("station").AddComponent<PointOfInterest>(static point =>
            point._path = TrackController.Instance.GetTrackPath("platform")
        );
        // The manager has been running since the constructor, so the new station is entered in its
        // list by hand.
        _manager.PointsOfInterest.Add(station);

        _manager.IsOneFrameMode = true;
        _manager.SearchBestPath("station", _vehicle);

        Assert.Equal(["circle", "platform"], _vehicle.DestinationPathIds);
    }

    [Fact]
    public void TheVehicleComesToThePointThatWasFoundAheadOnItsRoute()
    {
        var found = Vector3.Zero;
        _manager.IsOneFrameMode = true;
        _manager.OnPointOnTrackFound += point => found = point;
        _manager.SearchBestPath("goal", _vehicle);
        // The vehicle stands at z 12, so 70 ahead is z 82, on "short". That path runs straight
        // along z, so distance and z grow alike.
        _manager.FindPositionFromVehicle(_vehicle, 70);
        _vehicle.MoveBy(70);
        Assert.Equal(82, found.Z, 0.3f);
        Assert.Equal(0, Vector3.Distance(found, _vehicle.Transform.Position), 0.3f);
    }

    /// <summary>
    /// Gates that are turned by 180 degrees face the other way, so the zone must leave this driver
    /// alone.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(180, false)]
    public void AZoneSlowsAndStopsADriverWhoComesItsWay(float gateTurn, bool stops)
    {
        var player = _vehicle.AddComponent<Player>(player => player.Vehicle = _vehicle);
        // The gates are trigger boxes, so the vehicle needs a collider of its own to set them off.
        _vehicle.AddComponent<SphereCollider>();
        (player.CurrentVelocity, player.TargetVelocityRatio) = (30, 1);
        // The vehicle starts at 12, before the first pair of gates at 16 and 48. The second pair
        // lies behind it.
        var zone = new SceneObject("Zone").AddComponent<AutoPilotZone>(zone =>
        {
            (zone._slowDetector1, zone._stopDetector1, zone._slowDetector2, zone._stopDetector2) = (
                Gate(16),
                Gate(48),
                Gate(-50),
                Gate(-60)
            );
            (zone._deactivateOnStart, zone._checkDirection) = (false, true);
        });
        // Half a second at a speed of 30 covers at most 15, up to z 27. That is past the slowing
        // gate but short of the stopping one.
        Frames(25, 0.02f);
        Assert.Equal(stops ? 0.6f : 1, player.TargetVelocityRatio, 0.06f);
        Frames(250, 0.02f);
        Assert.Equal(stops ? 0 : 30, player.CurrentVelocity);
        Assert.Equal(stops, zone.EnterFromGate == AutoPilotZone.eGateName.GATE1);
        Assert.False(player.IsAutoPilotOn);

        PlayerDetector Gate(float z)
        {
            var gate = new SceneObject("Gate");
            gate.Transform.SetPositionAndRotation(new Vector3(0, 0, z), Rotations.FromEuler(0, gateTurn, 0));
            gate.AddComponent<BoxCollider>(static box => box.IsTrigger = true);
            return gate.AddComponent<PlayerDetector>();
        }
    }
}
