/*
 * Builds one race scene on top of TrackScene and ties its cameras and effects to places along the
 * track. Shape starts two mesh builds in the background, and BuildSetPieces waits for them, so
 * Shape has to run first. The set pieces then go up in stages with pauses between them, ending
 * with the jokes and the looping sounds. AddEvents picks its camera views by the state names given
 * in Vistas, so the two must agree. Places are the same numbers in both directions of the race,
 * and events.Before, After and InOrder turn them to suit the direction.
 */
using System.Collections;
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.RoaringFalls;

/// <summary>In one ear of a sleeping giant, out of the other, then down his nose.</summary>
[SceneName("RoaringFalls")]
internal sealed class RoaringFallsTrack() : TrackScene(TrackPlans.RoaringFalls)
{
    /// <summary>
    /// Both ends of the drop stay in rising order even in a reversed race, where the trains climb
    /// from DropTo to DropFrom. AddEvents passes the same pair either way.
    /// </summary>
    private const float DropFrom = 3215;
    private const float DropTo = 3765;
    /// <summary>
    /// The waterfall's loop in AddSounds runs 60 further at each end, from 1280 to 1560, so the
    /// water is heard before the screen turns blue. Move them together.
    /// </summary>
    private const float CurtainFrom = 1340;
    private const float CurtainTo = 1500;

    private Task<Mesh[]> _cliff = null!;
    private Task<Mesh> _river = null!;

    protected override Spot[] Spots => RoaringFallsSpots.All;
    protected override (Crop Crop, Func<Vector2, float, float> Density)[] Growth => RoaringFallsPlants.All;
    protected override IEnumerable<string> MoreModels =>
        ["Giant", "HollowTree", "Rainbow", "Bubble", "Gull", "RedRock1", "RedRock2", .. RoaringFallsJokes.Models];
    protected override bool IsReversable => true;

    protected override Shot[] FlyBy =>
        [
            new(5, new(3090, -110, 110), new(3900, 30, 110), 3260, 3480),
            new(4, new(1490, 22, 44), new(1360, 8, 26), 1330, 1250),
            new(3.5f, new(480, -170, 90), new(340, -70, 44), 400, 260),
        ];

    /// <summary>
    /// Views of the giant's face and of the see-saw below the gap. The cameras that ride with the trains cannot show
    /// them.
    /// </summary>
    protected override Vista[] Vistas =>
        [
            new("RIGHT_EAR", Before(250, 84, 310), Before(85, 92, 0), JokeAt: -8),
            new("LEFT_EAR", Before(-250, 84, 310), Before(-85, 92, 0), JokeAt: 8),
            new("NOSE", Before(30, 165, 440), Before(0, 135, 80)),
            new("SNEEZE", Before(70, 160, 500), Before(0, 145, 0)),
            SeeSaw("SEE_SAW", 1),
            SeeSaw("SEE_SAW_REVERSED", -1),
        ];

    protected override (Atmosphere Air, Light Sun) AddAir()
    {
        var air = new SceneObject("Air").AddComponent<Atmosphere>(static air =>
        {
            (air.SkyTop, air.SkyMiddle, air.Horizon) = (
                Color.FromHex("9FBCF6"),
                Color.FromHex("FFD0DA"),
                Color.FromHex("FFF1E4")
            );
            air.AmbientMode = AmbientMode.Trilight;
            (air.SkyLight, air.EquatorLight, air.GroundLight) = (
                Color.FromHex("A9ABD6"),
                Color.FromHex("BDA9B5"),
                Color.FromHex("99998A")
            );
            (air.FogStart, air.FogEnd) = (450, 3600);
        });
        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(30, 305, 0);
        sun.ShadowDistance = 520;
        // Takes the sun's rotation as it is now, so the angles have to be set before this call.
        Effects.SunFlare(sun.Transform.Rotation);
        for (var i = 0; i < 10; i++)
        {
            Cloud.Add(i, new Vector2(500, 300));
        }

        return (air, sun);
    }

    /// <summary>
    /// Both builds run on pool threads while the terrain is set up, so Cliff.Build and Valley.Water
    /// must not depend on each other's progress or on work done later here.
    /// </summary>
    protected override Terrain Shape(TrackMap map)
    {
        (_cliff, _river) = (Task.Run(Cliff.Build), Task.Run(Valley.Water));
        var moss = new Soil
        {
            Low = Color.FromHex("3E9E58"),
            High = Color.FromHex("A5DB62"),
            Hollow = Color.FromHex("46A868"),
            HillHeight = 130,
        };
        return new Terrain(map, moss) { Sculpt = Valley.Sculpt };
    }

    /// <summary>Keeps the vistas free of trees.</summary>
    protected override void Reserve()
    {
        foreach (var vista in Vistas)
        {
            // Clears a fifth of the way from the camera to its target, flattened to the ground.
            // SNEEZE looks from 500 in front of the giant to 0, so its clearing lies 400 in front.
            // Both see-saw views are cleared, whichever way the race runs.
            Plants.Reserve(Flat(Vector3.Lerp(vista.From, vista.LookAt, 0.2f)), 85);
        }
    }

    protected override IEnumerator BuildSetPieces()
    {
        // The meshes are read through Result below, which would block the frame if a build were
        // still running, and throws if one has failed.
        yield return Task.WhenAll(_cliff, _river);
        Array.ForEach(_cliff.Result, piece => Ground.Show(piece, Land, castsShadow: false));
        Mirror.Show(_river.Result, Land, flow: new Vector2(0, -9));
        var water = new Waterfalls(Track, Effects);
        water.AddFalls();
        water.AddSlide();
        yield return null;

        new SleepingGiant(Stage, Land).Add();
        AddLandmarks();
        yield return null;

        var raised = new RaisedTrack(Track, Terrain, Plants);
        raised.AddDecks(1830, 1930);
        raised.AddStacks(1790, 2270);
        raised.AddStacks(3590, 3750);
        // These stacks and the next stand around the two ends of the jump. They leave 5110 to 5380
        // open for the log jam and see-saw at JumpTop, 5244.
        raised.AddStacks(4870, 5110);
        raised.AddStacks(5380, 5540);
        foreach (var step in new RoaringFallsJokes(Stage).Steps)
        {
            // Pausing before each step keeps the jokes from being built in one go.
            yield return null;
            step();
        }

        AddSounds();
    }

    protected override void AddEvents(TrackEvents events)
    {
        const float Top = RoaringFallsJokes.JumpTop;
        events.Start().Jump(4954, 5514, Top);
        events.Watch(
            events.IsReversed ? "SEE_SAW_REVERSED" : "SEE_SAW",
            events.Before(Top, 370),
            events.Before(Top, 120),
            after: "JUMP"
        );
        AddEars(events);
        AddCurtain(events);
        if (events.IsReversed)
        {
            // In the direction of the race, filmedUntil comes 2 before the end of the view that
            // follows: 3072 against 3070 here, 3648 against 3650 in the other branch. Change each
            // pair together.
            events.Plunge(DropFrom, DropTo, GameEnums.eAutoPilotTypes.TRACK_DROP, filmedUntil: 3072);
            events.Watch("SNEEZE", 3070, 3500);
        }
        else
        {
            events.Plunge(DropFrom, DropTo, GameEnums.eAutoPilotTypes.DROP, fastest: 7, filmedUntil: 3648);
            events.Watch("NOSE", 3362, 3650);
            // The slowed stretch ends at 3355, just before the view of the nose begins at 3362.
            events.Between(
                "Brink",
                3295,
                3355,
                static brink => TrackEvents.Add<TimeScaleTrackAttachedEventComponent>(brink)
            );
        }
    }

    /// <summary>
    /// A point relative to the giant: right of him as seen from the front, above the ground, and in front of him.
    /// </summary>
    private static Vector3 Before(float right, float height, float away) =>
        new(Valley.Giant.X + right, height, Valley.Giant.Y - away);

    /// <summary>
    /// The camera stands past the top of the jump and looks back at the coming train: from 5339
    /// towards 5189 for direction 1, and from 5149 towards 5299 for -1. Y is replaced, so the
    /// heights do not depend on the track's own.
    /// </summary>
    private Vista SeeSaw(string state, int direction) =>
        new(
            state,
            Plan.Level(RoaringFallsJokes.JumpTop + direction * 95, -125, 0) with
            {
                Y = 88,
            },
            Plan.Level(RoaringFallsJokes.JumpTop - direction * 55, 0, 0) with
            {
                Y = 78,
            }
        );

    /// <summary>The camera follows the train into one ear, and watches from outside as it leaves the other.</summary>
    private static void AddEars(TrackEvents events)
    {
        // Forwards, the entry is 970 and the exit 1278, so the view changes at 1178 and ends at
        // 1333. Reversed, the entry is 1278 and the exit 970, which gives 1070 and 915.
        var (entry, exit) = events.InOrder(SleepingGiant.LeftEar, SleepingGiant.RightEar);
        var (inside, outside) = (events.Before(exit, 100), events.After(exit, 55));
        events.Follow(events.Before(entry, 200), inside);
        // In a reversed race `inside` is the smaller number, so the ends are sorted first.
        events.Tunnel(MathF.Min(entry, inside), MathF.Max(entry, inside));
        events.Watch(events.IsReversed ? "LEFT_EAR" : "RIGHT_EAR", inside, outside);
    }

    /// <summary>Behind the waterfall all is blue and muffled, and drops run down the screen.</summary>
    private void AddCurtain(TrackEvents events) =>
        events.Between(
            "Behind the waterfall",
            CurtainFrom,
            CurtainTo,
            curtain =>
            {
                TrackEvents.Add<VignetteTrackAttachedEventComponent>(
                    curtain,
                    static spray => spray._color = Color.FromHex("4FCBE6").WithAlpha(0.3f)
                );
                TrackEvents.Add<LowPassFilterMusicTrackAttachedEventComponent>(curtain);
                TrackEvents.Add<DropsOnLens>(curtain, lens => lens._particleSystems = [DropsOnLens.AddDrops(Land)]);
            }
        );

    private void AddLandmarks()
    {
        // The owls in the trunk are placed around Valley.Tree too, so move the tree there and not
        // here.
        var tree = Stage.Add(
            "HollowTree",
            Land,
            new Vector3(Valley.Tree.X, 14, Valley.Tree.Y),
            1.2f,
            float.PositiveInfinity
        );
        tree.Transform.LocalEulerAngles = new Vector3(0, 200, 0);

        var rainbow = Stage.Add("Rainbow", Land, Before(0, 262, -150), 1, float.PositiveInfinity);
        rainbow.GetComponentInChildren<MeshRenderer>(includeInactive: true)!.CastsShadow = false;

        // The meadow lies in the clouds.
        var low = new Crop { Radius = 0, SeenFrom = 1200 };
        for (var i = 0; i < 22; i++)
        {
            // Clouds alternate between the sides, 32 apart from 2380 to 3052. Hashes of the index
            // vary them, with a different second number for offset, height and size so that the
            // three do not vary in step.
            var side = (i % 2 == 0 ? -1 : 1) * (100 + Noise.Hash(i, 1) * 70);
            var at = Stage.Point(2380 + i * 32, side, Noise.Hash(i, 2) * 22);
            Plants.Put("Cloud2", at, Rotations.FromEuler(0, 90 + i * 47, 0), 1.6f + Noise.Hash(i, 3) * 1.4f, low);
        }

        Vector3[] round = [Before(-330, 190, 330), Before(60, 230, 560), Before(420, 170, 380), Before(60, 300, 200)];
        Effects.Flyer("Gull", 22, round, scale: 1.6f).AddComponent<MovingModel>(static gull => gull._model = "Gull");
    }

    /// <summary>The reeds are heard between the gate and the end of the reed bend, in both directions.</summary>
    private void AddSounds() =>
        Stage
            .Events.Loop("RoaringFalls_Reeds", Stage.Events.IsReversed ? 280 : Stage.Events.FirstPlace, 870)
            .Loop("RoaringFalls_Waterfall", 1280, 1560)
            .Loop("RoaringFalls_Waterfall", 3500, 3900)
            .Loop("RoaringFalls_Crickets", 4103, 4870);
}
