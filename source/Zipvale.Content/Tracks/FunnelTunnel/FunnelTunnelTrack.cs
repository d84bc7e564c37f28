/*
 * Puts the track's scene together from its plan: ground, plants, set pieces, cameras, events and
 * sounds. The base class takes each part from the overridden members. They share the two spirals,
 * the pond and the ends of the tunnel, so that ground, models and reserved room agree on where
 * things are. BuildSetPieces is an iterator that yields between pieces, and it gives the wanderers
 * the same spirals and funnel that it built the shell and walls from. Many other places on the lap
 * are plain numbers repeated in events, sounds and models, and these must be changed together.
 */
using System.Collections;
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>Up round a giant snail, over the sheep, down a giant funnel.</summary>
[SceneName("FunnelTunnel")]
internal sealed class FunnelTunnelTrack() : TrackScene(TrackPlans.FunnelTunnel)
{
    private const float TunnelFrom = 5700;
    private const float TunnelTo = 6260;

    private readonly Spiral _snail = new(
        TrackPlans.FunnelTunnel,
        TrackPlans.FunnelTunnel.StartOf(1),
        TrackPlans.FunnelTunnel.StartOf(3)
    );

    private readonly Spiral _whirl = new(
        TrackPlans.FunnelTunnel,
        TrackPlans.FunnelTunnel.StartOf(5),
        TrackPlans.FunnelTunnel.StartOf(6)
    );

    private readonly Pond _pond = new(Flat(TrackPlans.FunnelTunnel.At(6500).Beside(-185)), 118, 9);

    protected override Spot[] Spots => FunnelTunnelSpots.All;

    protected override (Crop Crop, Func<Vector2, float, float> Density)[] Growth => FunnelTunnelPlants.All;

    protected override IEnumerable<string> MoreModels => [.. FunnelTunnelWanderers.Models, .. FunnelTunnelJokes.Models];

    /// <summary>
    /// The shots last 12.5 seconds together. In the second and third, the camera and its aim both
    /// move back against the lap, and the aim ends at 316, in the village.
    /// </summary>
    protected override Shot[] FlyBy =>
        [
            new(5, new(3150, 420, 230), new(3700, -30, 170), 4200, 5100),
            new(4, new(1600, 420, 110), new(1530, 190, 30), 1420, 1370) { LookSide = 60, LookUp = 30 },
            new(3.5f, new(560, 10, 110), new(375, 0, 26), 430, 316),
        ];

    /// <summary>
    /// AddEvents refers to these vistas by the same names, in Jump and Watch, so a name must change
    /// in both.
    /// </summary>
    protected override Vista[] Vistas =>
        [
            new("SHEEP", Plan.Level(2950, -150, -20), Plan.Level(2820, 0, -38), JokeAt: -5),
            new("FUNNEL", _whirl.Point(200, 150, 285), Plan.Level(3700, -10, 32)),
        ];

    protected override (Atmosphere Air, Light Sun) AddAir()
    {
        var air = new SceneObject("Air").AddComponent<Atmosphere>();
        (air.FogStart, air.FogEnd) = (700, 5200);
        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(52, 215, 0);
        sun.ShadowDistance = 620;
        Effects.SunFlare(sun.Transform.Rotation);
        for (var i = 0; i < 14; i++)
        {
            // Each cloud gets the same vector, so only the number i tells the calls apart.
            Cloud.Add(i, new Vector2(-600, 700));
        }

        return (air, sun);
    }

    protected override Terrain Shape(TrackMap map) =>
        new(map, new Soil())
        {
            Tunnel = new TunnelHill(TunnelFrom, TunnelTo, 92),
            Ponds = [_pond],
            // Where the sheep stand, under the gap.
            Knolls = [new Knoll(Flat(Plan.At(2871).Position), 78, 168)],
        };

    protected override void Reserve()
    {
        Plants.Reserve(_snail.Middle, 270);
        // Keeps plants off the water and 23.6 beyond its edge: 118 times 1.2 is 141.6.
        Plants.Reserve(_pond.Middle, _pond.Radius * 1.2f);
        // The sheep have their knoll to themselves.
        Plants.Reserve(Flat(Plan.At(2871).Position), 170);
        // Keeps the doors of the tunnel free.
        Plants.Reserve(Flat(Plan.At(TunnelFrom + 25).Position), 60);
        Plants.Reserve(Flat(Plan.At(TunnelTo - 25).Position), 60);
    }

    protected override IEnumerator BuildSetPieces()
    {
        foreach (var shell in new SnailShell(_snail).Build())
        {
            Ground.Show(shell, Land);
            yield return null;
        }

        var funnel = new Funnel(_whirl);
        foreach (var wall in funnel.Build())
        {
            Ground.Show(wall, Land);
            yield return null;
        }

        Mirror.Show(_pond.Water(), Land);
        new MoleTunnel(Track, Plants, TunnelFrom, TunnelTo).Build();
        yield return null;
        var raised = new RaisedTrack(Track, Terrain, Plants);
        raised.AddDecks(2330, 2540);
        yield return null;
        // The two runs of stacks leave 2740 to 3000 open, round the sheep at 2871. They take in
        // both ends of the jump, 2591 and 3131.
        raised.AddStacks(2500, 2740);
        raised.AddStacks(3000, 3160);
        AddXylophone();
        yield return null;
        new FunnelTunnelWanderers(Plan, Land).Add(_snail, _whirl, funnel);
        yield return null;
        new FunnelTunnelJokes(Stage).Add();
        yield return null;
        AddSounds();
    }

    protected override void AddEvents(TrackEvents events)
    {
        events
            .Start()
            .Gaze(1370, 1600)
            .Jump(2591, 3131, 2871, "SHEEP")
            .Plunge(3791, 5208, GameEnums.eAutoPilotTypes.TRACK_DROP)
            .Tunnel(TunnelFrom, TunnelTo);
        // Ends one short of the plunge, which begins at 3791, so the two stretches do not overlap.
        events.Watch("FUNNEL", 3591, 3790, after: "PLUNGE");
    }

    /// <summary>
    /// The gurgle stops where the plunge does, at 5208, and the plop follows at 5260, just before
    /// the funnel's spout at 5275.
    /// </summary>
    private void AddSounds() =>
        Stage
            .Events.Loop("FunnelTunnel_VillageBand", Stage.Events.FirstPlace, 760)
            .Tune("FunnelTunnel_Sleeper", 8, 760, 1096)
            .Sound("FunnelTunnel_Ladybirds", 1800)
            .AnySound("FunnelTunnel_Sheep", 3, 2700)
            .AnySound("FunnelTunnel_Sheep", 3, 2800)
            .Sound("FunnelTunnel_SheepJump", 2871)
            .Sound("FunnelTunnel_Marbles", 3340)
            .Loop("FunnelTunnel_Gurgle", 3300, 5208)
            .Sound("FunnelTunnel_Plop", 5260)
            .Loop("FunnelTunnel_MoleDrums", TunnelFrom, TunnelTo)
            .Loop("FunnelTunnel_Pond", 6331, 6700)
            .Sound("FunnelTunnel_Balloons", 7420);

    /// <summary>Eight sleepers a lane that play a scale, upwards like the track.</summary>
    private void AddXylophone()
    {
        var crop = new Crop { Radius = 0, SeenFrom = 600 };
        for (var note = 0; note < 8; note++)
        {
            foreach (var lane in (Lane[])[Lane.Left, Lane.Right])
            {
                // Note 0 lies at 760 and note 7 at 760 + 7 * 48 = 1096, the two ends of the
                // sleepers' tune in AddSounds. Changing the start, the step or the count here
                // means changing the tune as well.
                var at = Plan.At(760 + note * 48, lane);
                Plants.Put($"XylophoneBar{note + 1}", at.Beside(0, 1.6f), at.Rotation, 1, crop);
            }
        }
    }
}
