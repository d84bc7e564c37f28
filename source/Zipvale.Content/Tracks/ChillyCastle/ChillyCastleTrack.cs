/*
 * Describes the castle lap to its TrackScene base through overrides. Some hand over data, such as
 * spots, plants, models and camera views, and others build the air, the terrain, the set pieces
 * and the events. Positions are mostly places along the track's plan, and several come from Castle
 * and Igloo, so moving those pieces also moves their tunnels, reserved ground and sounds.
 * BuildSetPieces is a coroutine that passes the castle's hall and the igloo's bounds on to the
 * snowfall.
 */
using System.Collections;
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.ChillyCastle;

/// <summary>Burst out of a castle window and toboggan home.</summary>
[SceneName("ChillyCastle")]
internal sealed class ChillyCastleTrack() : TrackScene(TrackPlans.ChillyCastle)
{
    /// <summary>
    /// ChillyCastleSpots derives the penguins' height from this level: 13 - 20 = -7.
    /// </summary>
    public const float LakeLevel = 13;

    /// <summary>
    /// One pond serves three steps: Shape hollows the terrain with it, Reserve keeps plants off it,
    /// and BuildSetPieces shows its water. They must agree on its middle, radius and level.
    /// </summary>
    private readonly Pond _lake = new(new Vector2(0, 260), 235, LakeLevel)
    {
        Deep = Color.FromHex("6FB4F0"),
        Shallow = Color.FromHex("C4E8FF"),
    };

    protected override Spot[] Spots => ChillyCastleSpots.All;

    protected override (Crop Crop, Func<Vector2, float, float> Density)[] Growth => ChillyCastlePlants.All;

    protected override IEnumerable<string> MoreModels =>
        [.. ChillyCastleJokes.Models, "RoseWindow", "IglooArch", "IglooPortal"];

    protected override IEnumerable<string> MoreMeshes => Castle.Meshes;

    protected override bool IsReversable => true;

    protected override Shot[] FlyBy =>
        [
            new(5, new(4300, -230, 70), new(3900, -150, 90), 4050, 3300),
            new(4, new(1830, 20, 75), new(1700, 0, 36), 1640, 1594) { LookUp = 36 },
            new(3.5f, new(480, 170, 90), new(290, 120, 44), 400, 260),
        ];

    /// <summary>
    /// AddEvents asks for these views by name, so a name must change in both places. The snowman
    /// and the dragon have a second view for reversed races, while WINDOW serves both directions.
    /// </summary>
    protected override Vista[] Vistas =>
        [
            new("WINDOW", Plan.Level(1735, -20, 30), Plan.Level(Castle.Window, 0, 30)),
            new("SNOWMAN", Plan.Level(4565, -65, 45), Plan.Level(4400, 45, 42), JokeAt: -9),
            new("SNOWMAN_REVERSED", Plan.Level(4225, -75, 50), Plan.Level(4380, 45, 42)),
            new("DRAGON", Plan.Level(2960, 165, -5), Plan.Level(2820, 0, -22), JokeAt: 10),
            new("DRAGON_REVERSED", Plan.Level(2776, 165, -5), Plan.Level(2916, 0, -22), JokeAt: -14),
        ];

    protected override (Atmosphere Air, Light Sun) AddAir()
    {
        var air = new SceneObject("Air").AddComponent<Atmosphere>();
        (air.Horizon, air.SkyMiddle, air.SkyTop) = (
            Color.FromHex("6F8FE8"),
            Color.FromHex("3F50B8"),
            Color.FromHex("171B52")
        );
        air.AmbientMode = AmbientMode.Trilight;
        (air.SkyLight, air.EquatorLight, air.GroundLight) = (
            Color.FromHex("8290D0"),
            Color.FromHex("9A96C4"),
            Color.FromHex("9AA2CC")
        );
        (air.FogStart, air.FogEnd) = (500, 4200);
        var moon = new SceneObject("Moonlight").AddComponent<Light>();
        moon.Transform.EulerAngles = new Vector3(42, 140, 0);
        (moon.Color, moon.Intensity, moon.ShadowDistance) = (Color.FromHex("E8ECFF"), 0.72f, 620);
        return (air, moon);
    }

    protected override Terrain Shape(TrackMap map) =>
        new(
            map,
            new Soil
            {
                Low = Color.FromHex("CFE2FB"),
                High = Color.FromHex("F2F9FF"),
                Hollow = Color.FromHex("A9C9F2"),
                HillHeight = 95,
            }
        )
        {
            Ponds = [_lake],
        };

    protected override void Reserve()
    {
        // The extra tenth widens the bare circle from 235 to 258.5, which leaves a strip of shore
        // without plants.
        Plants.Reserve(_lake.Middle, _lake.Radius * 1.1f);
        Castle.Reserve(Plan, Plants);
        // The length of 420 is a multiple of 60, so the last of the eight circles falls exactly on
        // Igloo.To. A radius of 80 is more than the step, so the circles overlap and leave no gap
        // for a plant.
        for (var place = Igloo.From; place <= Igloo.To; place += 60)
        {
            Plants.Reserve(Flat(Plan.At(place).Position), 80);
        }

        // The penguins slide beside the rails.
        for (var place = 4600; place < 5860; place += 50)
        {
            Plants.Reserve(Flat(Plan.At(place).Position), 82);
        }
    }

    /// <summary>
    /// Each yield hands control back between pieces, so that the work is spread out instead of
    /// being done in one go. The order matters: the snowfall needs the hall and the igloo's bounds,
    /// and the jokes take the same RaisedTrack as the castle.
    /// </summary>
    protected override IEnumerator BuildSetPieces()
    {
        // The lake is frozen, so its mirror gets no ripple.
        Mirror.Show(_lake.Water(), Land, ripple: 0);
        var raised = new RaisedTrack(Track, Terrain, Plants) { Blocks = ["SupportBlue", "SupportPurple"] };
        var castle = new Castle(Stage, Plants, Terrain, raised);
        foreach (var piece in castle.Build())
        {
            Ground.Show(piece, Land);
            yield return null;
        }

        new RoseWindow(Stage).Add();
        yield return null;
        var igloo = new Igloo(Stage).Add(Land);
        NightSky.AddLights(Land, new Vector3(200, 60, 600));
        var snowfall = NightSky.AddSnowfall(Land, castle.Hall, igloo).SceneObject;
        snowfall.Layer = GameLayers.Landscape;
        Effects.Meshes([snowfall.Transform]);
        yield return null;
        foreach (var joke in new ChillyCastleJokes(Stage, raised).All)
        {
            joke();
            yield return null;
        }

        var start = Stage.Events.FirstPlace;
        Stage
            .Events.Loop("ChillyCastle_SleighBells", start, Stage.Events.After(start, 440))
            .Loop("ChillyCastle_Organ", Castle.Gate, Castle.HallEnd)
            .Loop("ChillyCastle_Wind", 2458, 3457)
            .Loop("ChillyCastle_Penguins", 4566, 5884);
    }

    protected override void AddEvents(TrackEvents events)
    {
        events
            .Start()
            .Tunnel(Castle.Gate, Castle.HallEnd)
            .Jump(2588, events.IsReversed ? 3148 : 3128, 2868, events.IsReversed ? "DRAGON_REVERSED" : "DRAGON")
            .Plunge(3517, 4216, GameEnums.eAutoPilotTypes.TRACK_DROP)
            .Tunnel(Igloo.From, Igloo.To);
        // The camera needs other spans when the trains come from the far side. Reversed, the
        // reveal and the view of the window share the border at 1670, so they meet without
        // overlapping.
        if (events.IsReversed)
        {
            events.Watch("SNOWMAN_REVERSED", 4217, 4416, after: "PLUNGE");
            // A camera ahead of the train would pass through the window before the train does.
            events.Reveal(1670, 1830, after: "TUNNEL");
            events.Watch("WINDOW", 1490, 1670, after: "TUNNEL");
        }
        else
        {
            events.Watch("WINDOW", Castle.HallEnd, Castle.Window + 85);
            events.Gaze(4305, 4720);
            events.Watch("SNOWMAN", 4305, 4540, after: "GAZE");
        }
    }
}
