/*
 * Describes the harbour lap to the TrackScene base class, which is given the plan and reads the
 * overrides for spots, camera shots, air, terrain, set pieces and events. Harbour supplies the sea
 * level and the ship's doors, and DaringDocksSpots the ends of the row of buoys, so scenery,
 * sounds and events share the same numbers. BuildSetPieces works in steps and relies on the base
 * class's Stage, Land, Terrain and Plants being there when it runs.
 */
using System.Collections;
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.DaringDocks;

/// <summary>Two trains play leapfrog round a harbour full of helpful giants.</summary>
[SceneName("DaringDocks")]
internal sealed class DaringDocksTrack() : TrackScene(TrackPlans.DaringDocks)
{
    private static readonly Vector2 s_middle = new(1000, 350);

    protected override Spot[] Spots => DaringDocksSpots.All;

    protected override (Crop Crop, Func<Vector2, float, float> Density)[] Growth => [];

    protected override IEnumerable<string> MoreModels => DaringDocksJokes.Models;

    protected override IEnumerable<string> MoreMeshes => Harbour.Meshes;

    /// <summary>
    /// CameraRig.FilmFlyBy names its camera states from an array of five names, so a sixth shot
    /// would run past its end.
    /// </summary>
    protected override Shot[] FlyBy =>
        [
            new(5, new(3480, -260, 70), new(4020, -230, -10), 3250, 3880),
            new(4, new(2020, -240, 110), new(1560, -110, 50), 1880, 1414),
            new(3.5f, new(620, 130, 90), new(365, 0, 36), 430, 250),
        ];

    /// <summary>
    /// The state names must match those in AddEvents. JokeAt counts only on a divided screen, where
    /// CameraRig turns the view by JokeAt plus 7 degrees outwards: 14 becomes 7 on the left half
    /// and 21 on the right.
    /// </summary>
    protected override Vista[] Vistas =>
        [
            new("CRANE", Plan.Level(1210, 110, 75), Plan.Level(1050, -45, 55), JokeAt: 14),
            new("TUGBOAT", Plan.Level(4030, -205, -25), Plan.Level(3850, 0, -48), JokeAt: -11),
        ];

    protected override (Atmosphere Air, Light Sun) AddAir()
    {
        var air = new SceneObject("Air").AddComponent<Atmosphere>();
        (air.Horizon, air.SkyMiddle, air.SkyTop) = (
            Color.FromHex("FFE2AE"),
            Color.FromHex("FFA994"),
            Color.FromHex("6F93E6")
        );
        air.AmbientMode = AmbientMode.Trilight;
        (air.SkyLight, air.EquatorLight, air.GroundLight) = (
            Color.FromHex("A5A6CC"),
            Color.FromHex("B39AA6"),
            Color.FromHex("7F9AA0")
        );
        (air.FogStart, air.FogEnd) = (900, 6000);
        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(30, 235, 0);
        (sun.Color, sun.ShadowDistance) = (Color.FromHex("FFE0B0"), 620);
        // The flare takes the sun's rotation as an argument, so the angles must be set first.
        Effects.SunFlare(sun.Transform.Rotation);
        for (var i = 0; i < 10; i++)
        {
            Cloud.Add(i, s_middle);
        }

        return (air, sun);
    }

    protected override Terrain Shape(TrackMap map) =>
        new(
            map,
            new Soil
            {
                Low = Color.FromHex("A779C4"),
                High = Color.FromHex("C99BD6"),
                Hollow = Color.FromHex("B98BC9"),
                HillWidth = 700,
            }
        )
        {
            // The pond in BuildSetPieces uses the same constant, which keeps the terrain and the
            // water in agreement.
            SeaLevel = Harbour.SeaLevel,
        };

    protected override IEnumerator BuildSetPieces()
    {
        var sea = new Pond(s_middle, 6000, Harbour.SeaLevel)
        {
            Deep = Color.FromHex("12A7B5"),
            Shallow = Color.FromHex("2F8FD0"),
        };
        Mirror.Show(sea.Water(), Land);
        var raised = new RaisedTrack(Track, Terrain, Plants) { Blocks = ["SupportRed"] };
        // Harbour.Build adds its props while it is being enumerated, so this loop must run to the
        // end or the last ones are missing. Yielding after each piece spreads the work over
        // several steps.
        foreach (var piece in new Harbour(Stage, Plants, raised).Build())
        {
            Ground.Show(piece, Land, castsShadow: false);
            yield return null;
        }

        foreach (var joke in new DaringDocksJokes(Stage).All)
        {
            joke();
            yield return null;
        }

        AddGulls(1400, 0);
        AddGulls(3300, 1);
        AddGulls(4900, 2);
        Stage
            .Events.Loop("DaringDocks_GullsAndWaves", Stage.Events.FirstPlace, 1014)
            .Loop("DaringDocks_ShipEngine", Harbour.Stern, Harbour.Bow)
            .Sound("DaringDocks_Foghorn", 3000)
            .Loop("DaringDocks_Waves", 3565, 4840)
            .Tune("DaringDocks_Buoy", 8, DaringDocksSpots.FirstBuoy, DaringDocksSpots.LastBuoy);
    }

    protected override void AddEvents(TrackEvents events)
    {
        // The tunnel uses the ship's doors, and the gaze starts 40 past the bow, where Harbour's
        // piers begin again.
        events
            .Start()
            .Tunnel(Harbour.Stern, Harbour.Bow)
            .Gaze(Harbour.Bow + 40, 3120)
            .Jump(3615, 4175, 3905, "TUGBOAT");
        events.Watch("CRANE", 900, 1150);
    }

    /// <summary>Adds two gulls that circle over a place.</summary>
    private void AddGulls(float place, int number)
    {
        // The second gull flies higher and wider than the first, at 105 instead of 80 and with a
        // radius of 220 instead of 170, and starts 150 degrees further round. Eight points 45
        // degrees apart close the circle without repeating the first.
        for (var i = 0; i < 2; i++)
        {
            var middle = Stage.Point(place, 0, 80 + 25 * i);
            Vector3[] round =
            [
                .. Enumerable
                    .Range(0, 8)
                    .Select(step =>
                        middle
                        + Vector3.Transform(
                            Vector3.UnitX * (170 + 50 * i),
                            Rotations.FromEuler(0, step * 45 + i * 150, 0)
                        )
                    ),
            ];
            // The three calls pass numbers 0 to 2, so the six gulls get the different values 14 to
            // 19 here.
            Stage.Enliven(Effects.Flyer("Gull", 14 + number + 3 * i, round, 1.3f), "Gull");
        }
    }
}
