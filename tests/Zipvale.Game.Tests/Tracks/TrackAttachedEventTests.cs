/*
 * Checks which track events a moving vehicle raises, in which order and how often. The constructor
 * lays a ring of three paths with a length of about 324. Add places an event on one of them with a
 * Note beside it, and Ride sets a vehicle 10 along the first path. Each Note writes to the shared
 * list _passed when its event comes or ends, so that list holds the order the tests compare.
 */
using System.Numerics;
using Xunit;
using Zipvale.Engine;
using Zipvale.Tests;

namespace Zipvale.Game.Tests.Tracks;

public sealed class TrackAttachedEventTests : WorldTest
{
    private readonly List<string> _passed = [];
    private readonly List<TrackPath> _paths;

    // A field initializer would run before the base constructor, which empties the world.
    public TrackAttachedEventTests() => _paths = TrackGraph.Ring(new(0, 0, 0), new(0, 0, 100), new(100, 0, 50));

    /// <summary>
    /// "end" and "next" lie on the same joint, one at the end of a path and one at the start of the
    /// following. Neither may be lost or raised twice.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Each_event_comes_once_a_lap_whatever_the_steps_and_the_way_round(int way)
    {
        Add("start", 0, 0);
        Add("middle", 0, 0.5f);
        Add("end", 0, 1);
        Add("next", 1, 0);
        Add("last", 2, 0.99f);
        var vehicle = Ride(way);

        // 2.2 laps are enough for two full rounds of five events. Whatever comes after them is not
        // compared.
        while (vehicle.TraveledDistance < 2.2f * _paths.Sum(static path => path.Length))
        {
            // Steps of 10 from the start at 10 can end exactly on the joint at 100, while the
            // random ones mostly fall beside it.
            vehicle.MoveBy(Dice.Value < 0.5f ? 10 : Dice.Range(1, 60f));
        }

        // Events that are passed in the same step are raised in the order of their creation.
        string[] lap = ["end", "last", "middle", "next", "start"];
        Assert.Equal(lap, _passed.Take(5).Order());
        Assert.Equal(lap, _passed.Skip(5).Take(5).Order());
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(-1, 1)]
    [InlineData(1, -1)]
    public void OnALoopOfOnePathEventsComeInTheOrderOfTheirPlaces(int way, int gear)
    {
        // The path names itself as its successor, so a vehicle that leaves one end comes in at the
        // other.
        var loop = TrackGraph.Straight("loop", Vector3.Zero, Vector3.UnitZ, "loop");
        loop.Points = [Vector3.Zero, new(0, 0, 100), new(100, 0, 100), Vector3.Zero];
        loop.UpdateLength();
        _paths.Add(loop);
        // The places are out of order on purpose for the check, and 0.97 and 0.98 fall into the
        // same step of a tenth.
        float[] places = [0.75f, 0.02f, 0.98f, 0.25f, 0.5f, 0.97f];
        Array.ForEach(places, place => Add($"{place}", 3, place));
        var vehicle = TrackGraph.Ride(loop, loop.GetPointOnPath(0.1f), Vector3.UnitZ);
        (vehicle.IsTowardEnd, vehicle.IsGoingBackwards) = (way > 0, gear < 0);
        // The distance counts in the direction of travel, so 0.9 from the far end is the same
        // place as 0.1 from the start.
        vehicle.CurrentDistance = (way > 0 ? 0.1f : 0.9f) * loop.Length;
        vehicle._triggerTrackAttachedEvents = true;

        // Twenty steps of a tenth make two laps.
        for (var i = 0; i < 20; i++)
        {
            vehicle.MoveBy(gear * loop.Length / 10);
        }

        // From 0.1 onwards a lap meets 0.25, 0.5, 0.75, 0.97 and 0.98, and 0.02 only after the
        // joint. The other way round it is exactly the reverse, beginning with 0.02.
        var lap = places.Order().Where(static place => place > 0.1f).Append(0.02f).Select(static place => $"{place}");
        lap = way * gear > 0 ? lap : lap.Reverse();
        Assert.Equal([.. lap, .. lap], _passed);
    }

    [Fact]
    public void Backwards_over_a_joint_it_passes_what_lies_behind()
    {
        Add("ahead", 0, 0.5f);
        Add("behind", 0, 0.05f);
        Add("over the joint", 2, 0.9f);
        Add("farther", 2, 0.5f);
        var vehicle = Ride();
        vehicle.IsGoingBackwards = true;

        // 10 of the 30 lead back to the joint and 20 into the last path, which is about 112 long.
        // The vehicle stops near ratio 0.82, so it passes 0.9 but not 0.5.
        vehicle.MoveBy(-30);

        Assert.Equal(["behind", "over the joint"], _passed);
    }

    [Fact]
    public void A_step_longer_than_the_next_path_leaves_out_nothing()
    {
        Add("middle", 1, 0.5f);
        Add("end", 1, 1);
        var vehicle = Ride();

        // 90 are left on the first path and the second takes about 112, so this one step ends some
        // 88 into the third.
        vehicle.MoveBy(290);
        // A further small step must not raise the events again.
        vehicle.MoveBy(1);

        Assert.Equal(["middle", "end"], _passed);
    }

    [Theory]
    [InlineData(7)]
    [InlineData(60)]
    public void AFinishLineAtTheOpenEndOfATrackIsPassedWhateverTheSteps(float step)
    {
        _paths.Add(TrackGraph.Straight("open", new Vector3(500, 0, 0), new Vector3(500, 0, 100)));
        Add("finish", 3, 0.97f);
        Add("buffer", 3, 1);
        var vehicle = TrackGraph.Ride(_paths[3], new Vector3(500, 0, 0), Vector3.UnitZ);
        vehicle._triggerTrackAttachedEvents = true;

        // MoveBy returns false once the track is at its end, which ends the loop. With steps of 60
        // the second one passes both events, while steps of 7 pass them one after the other.
        while (vehicle.MoveBy(step)) { }

        Assert.Equal(["finish", "buffer"], _passed);
    }

    [Fact]
    public void AnEventMayMoveAnotherVehicle()
    {
        var next = Ride();
        // This vehicle goes to 70 before the events exist, or it would raise "scan" itself.
        next.MoveBy(60);
        // The push comes in the middle of the other vehicle's step. It moves this one from 70 to
        // 80 over "label" at 75, and only then does the outer step go on to "scan" at 30.
        Add("push", 0, 0.2f).OnTriggered += (_, _) => next.MoveBy(10);
        Add("scan", 0, 0.3f);
        Add("label", 0, 0.75f);

        Ride().MoveBy(40);

        Assert.Equal(["push", "label", "scan"], _passed);
    }

    [Fact]
    public void Events_end_others_switch_them_and_forget_nothing_until_the_next_race()
    {
        var begin = Add("begin", 0, 0.3f);
        var end = Add("end", 0, 0.6f);
        var once = Add("once", 0, 0.8f);
        begin._endTrackAttachedEvent = end;
        // The event switches itself off, so it has to be raised first and disabled afterwards.
        once._trackAttachedEventToDisableOnTrigger = [once];
        TrackAttachedEvent[] all = [begin, end, once];
        // Init follows the linking, since the end event has to learn which event it ends.
        Array.ForEach(all, static trackEvent => trackEvent.Init());
        var vehicle = Ride();

        vehicle.MoveBy(90);
        Assert.Equal(["begin", "end", "end of begin", "once"], _passed);
        Assert.Same(begin, end.StartTrackAttachedEvent);
        Assert.False(once.IsEventActive);

        Array.ForEach(all, static trackEvent => trackEvent.Reset());
        Assert.True(once.IsEventActive);
        // Reset has made the end forget its beginning, so it is raised alone, without another "end
        // of begin" after it.
        end.Trigger(vehicle, triggerComponents: true);
        Assert.Equal("end", _passed[^1]);
    }

    /// <summary>
    /// The string gives the active event after each trigger, with a dash for none. Event 0 is
    /// active at first, so the first trigger leads to 1.
    /// </summary>
    [Theory]
    [InlineData(TrackAttachedEventAlternator.eTrackAlternatorMode.LOOP, "12012")]
    [InlineData(TrackAttachedEventAlternator.eTrackAlternatorMode.REPEAT_LAST, "12222")]
    [InlineData(TrackAttachedEventAlternator.eTrackAlternatorMode.NONE, "12---")]
    public void An_alternator_hands_the_active_role_on(
        TrackAttachedEventAlternator.eTrackAlternatorMode mode,
        string active
    )
    {
        TrackAttachedEvent[] events = [Add("0", 1, 0), Add("1", 1, 0), Add("2", 1, 0)];
        events[1].IsEventActive = events[2].IsEventActive = false;
        var alternator = new SceneObject("Alternator").AddComponent<TrackAttachedEventAlternator>(alternator =>
            (alternator._trackAttachedEvents, alternator._alternatorMode) = ([.. events], mode)
        );
        // The alternator advances its list even when it is inactive itself.
        alternator.IsEventActive = false;

        foreach (var expected in active)
        {
            alternator.Trigger(Ride(), triggerComponents: true);

            // FindIndex gives -1 if no event is active, which becomes the dash.
            var now = Array.FindIndex(events, static trackEvent => trackEvent.IsEventActive);
            Assert.Equal(expected, now < 0 ? '-' : (char)('0' + now));
        }
    }

    /// <summary>
    /// The path is an index into _paths: 0 to 2 are the ring, and 3 is a path that the test has
    /// added itself.
    /// </summary>
    private TrackAttachedEvent Add(string name, int path, float ratio)
    {
        var holder = new SceneObject(name);
        var note = holder.AddComponent<Note>(note => note.Passed = _passed);
        return holder.AddComponent<TrackAttachedEvent>(trackEvent =>
        {
            (trackEvent._trackPath, trackEvent._ratioOnPath) = (_paths[path], ratio);
            // The event is given its Note directly, so the name of their common object is what
            // turns up in _passed.
            trackEvent._trackAttachedEventComponents = [note];
        });
    }

    private VehicleBase Ride(int way = 1)
    {
        // A way of -1 turns the vehicle towards the start of the path, from the same place.
        var vehicle = TrackGraph.Ride(_paths[0], new Vector3(0, 0, 10), Vector3.UnitZ * way);
        vehicle._triggerTrackAttachedEvents = true;
        return vehicle;
    }

    private sealed class Note : TrackAttachedEventComponent
    {
        public List<string> Passed = [];

        public override void Trigger(VehicleBase vehicleBase) => Passed.Add(Name);

        /// <summary>
        /// The entry names the ending event first and then the one it ends, such as "end of begin".
        /// </summary>
        public override void OnEndTrackAttachedEventTriggered(
            TrackAttachedEvent trackAttachedEvent,
            VehicleBase vehicleBase
        ) => Passed.Add($"{trackAttachedEvent.Name} of {Name}");
    }
}
