using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.RoaringFalls;

/// <summary>What trains set off: frogs, owls, cloud sheep, a splash, geysers, lily pads and beavers.</summary>
internal sealed class RoaringFallsJokes(Stage stage)
{
    public const float JumpTop = 5244;

    public static readonly string[] Models =
    [
        "Frog",
        "LilyPad",
        "LilyPadFlower",
        "OwlFamily",
        "Geyser",
        "LogJam",
        "SeeSaw",
        "BeaverWave",
    ];

    private static readonly Lane[] s_lanes = [Lane.Left, Lane.Right];

    private TrackEvents Events => stage.Events;

    /// <summary>Construction steps, which may be spread over several frames.</summary>
    public Action[] Steps => [AddChoir, AddOwls, AddSheep, AddSplash, AddGeysers, AddLilies, AddSeeSaw];

    /// <summary>Adds a mark on the water, turned from the direction of the race towards the track.</summary>
    private Transform Afloat(string name, float place, float side)
    {
        var mark = stage.Mark(name, place, side);
        mark.Position = mark.Position with { Y = Valley.WaterLevel };
        mark.Rotate(new Vector3(0, -MathF.Sign(side) * Events.Direction * 45, 0));
        return mark;
    }

    /// <summary>Frogs on rocks in the reeds swell with their song, one after the other.</summary>
    private void AddChoir()
    {
        for (var i = 0; i < 4; i++)
        {
            var (place, side) = (640 + i * 30, i == 1 ? 58 : -60);
            var rock = stage.Mark("Choir", place, side, side < 0 ? -8 : -18);
            rock.Rotate(new Vector3(0, -MathF.Sign(side) * Events.Direction * 45, 0));
            stage.Add("RedRock1", rock, new Vector3(0, -14, 0), 1.4f);
            stage.Add("Frog", rock, new Vector3(0, 7, 0), 1.7f, seenFrom: 600);
            var beat = i * MathF.PI / 2;
            var song = new AnimationClip("Song", 3.2f).Scale(
                "Frog",
                Keys.Along(
                    0,
                    3.2f,
                    32,
                    share =>
                        (
                            Vector3.One
                            + new Vector3(0.35f, 0.6f, 0.35f)
                                * MathF.Max(MathF.Sin(share * MathF.Tau * 4 + beat), 0)
                                * MathF.Min(MathF.Sin(share * MathF.PI) * 3, 1)
                        ) * (1.7f * Planting.ModelScale)
                )
            );
            stage.Act(rock, song, Events.Before(place, 30));
        }

        Events.Sound("RoaringFalls_FrogSong", Events.Before(680, 50));
    }

    /// <summary>
    /// Adds a family of owls in the trunk, and another in the cliff, because the camera sees more of the cliff in the
    /// bend.
    /// </summary>
    private void AddOwls()
    {
        AddOwls(2180, Valley.Tree, 122, facing: 1);
        AddOwls(2100, Valley.Bay, Valley.BayRadius - 18, facing: -1);
        Events.Sound("RoaringFalls_OwlFamily", Events.Before(2140, 40));
    }

    /// <param name="facing">1 if the wall faces away from `middle`, -1 if it faces `middle`.</param>
    private void AddOwls(float place, Vector2 middle, float radius, float facing)
    {
        var at = stage.Point(place, up: 10);
        var centre = new Vector3(middle.X, at.Y, middle.Y);
        var outwards = Vector3.Normalize(at - centre);
        var hole = stage.Mark("Knot-hole", place);

        // Turns the hole a little in the direction of the race, because the camera looks back from ahead.
        hole.SetPositionAndRotation(
            centre + outwards * radius,
            Rotations.Look(outwards * facing + hole.Forward * 0.35f)
        );
        stage.Cheer(
            stage.Add("OwlFamily", hole, scale: 1.3f, seenFrom: 500),
            Events.Before(place, 120),
            Events.After(place, 300)
        );
    }

    private void AddSheep()
    {
        for (var i = 0; i < 3; i++)
        {
            stage.Obstacles(
                "CloudSheep",
                2480 + i * 150,
                1.05f,
                $"RoaringFalls_CloudSheep_{i + 1}",
                static at =>
                {
                    var puffs = Bursts
                        .Pieces(at, "SteamPuff", 14, 12, 130)
                        .From(new Vector3(0, 14, 0), new Vector3(0, 1, -0.15f));
                    (puffs.Gravity, puffs.Drag, puffs.Angle) = (new Vector3(0, 14, 0), 1.8f, 60);
                    return [puffs];
                }
            );
        }
    }

    /// <summary>At the foot of the slide, each train throws up water, which flies along beside it.</summary>
    private void AddSplash()
    {
        const float Place = 3785;
        foreach (var lane in s_lanes)
        {
            var foot = stage.Mark("Splash", Events.After(Place, 20), (int)lane * 16);
            var splash = Events.On(lane, "Splash", Place);
            Stage.AddParticles(
                splash,
                Bursts.Splash(foot, 34, 8, 170).From(Vector3.UnitX * -12, new Vector3(-0.6f, 0.9f, 0.7f)),
                Bursts.Splash(foot, 34, 8, 170).From(Vector3.UnitX * 12, new Vector3(0.6f, 0.9f, 0.7f))
            );
            TrackEvents.AddSound(splash, "RoaringFalls_Splash", isForAll: true);
        }
    }

    /// <summary>Geysers beside the slide. In a reversed race, they erupt pair by pair as the trains climb it.</summary>
    private void AddGeysers()
    {
        const float Bubbling = 0.2f;
        foreach (var (place, height) in ((float, float)[])[(3740, 0.7f), (3690, 0.9f), (3640, 1.1f)])
        {
            foreach (var lane in s_lanes)
            {
                var pool = Afloat("Geyser", place, (int)lane * 68);
                var water = stage.Add("Geyser", pool).Transform.Find("Water")!;
                water.LocalScale = new Vector3(1, Bubbling, 1);
                if (Events.IsReversed)
                {
                    var eruption = new AnimationClip("Eruption", 2).Scale(
                        "Geyser/Water",
                        [
                            .. Keys.Times(
                                    Vector3.UnitY,
                                    (0, Bubbling),
                                    (0.25f, height * 1.15f),
                                    (0.5f, height),
                                    (0.9f, height * 1.1f),
                                    (1.3f, height),
                                    (2, Bubbling)
                                )
                                .Select(static key => (key.Item1, key.Item2 + new Vector3(1, 0, 1))),
                        ]
                    );
                    stage.Act(pool, eruption, place + 100);
                    stage.Burst(
                        place + 100,
                        Bursts.Splash(pool, 20, 8, 70).From(Vector3.UnitY * height * 95, Vector3.UnitY).After(0.25f)
                    );
                }
            }
        }

        if (Events.IsReversed)
        {
            Events.Sound("RoaringFalls_Geyser", 3830);
        }
    }

    /// <summary>Pad after pad ducks under, and its frog leaps up with the next note of the scale.</summary>
    private void AddLilies()
    {
        const int Notes = 8;
        var (first, last) = Events.InOrder(4110, 4390);
        for (var note = 0; note < Notes; note++)
        {
            var place = first + (last - first) * note / (Notes - 1);
            var side = note % 2 == 0 ? -68 : 68;
            var pad = Afloat("Lily", place, side);
            stage.Add("LilyPad", pad, scale: 1.7f, seenFrom: 600);
            stage.Add("Frog", pad, Vector3.UnitY * 2, 1.6f, seenFrom: 600);
            stage.Add("LilyPadFlower", Afloat("Flower", place, -side * 1.25f), scale: 1.5f, seenFrom: 500);
            var croak = new AnimationClip("Croak", 1.6f)
                .Move(
                    "LilyPad",
                    Keys.Times(Vector3.UnitY, (0, 0), (0.2f, -6), (0.6f, 1), (1.3f, 0), (1.4f, -3), (1.6f, 0))
                )
                .Move(
                    "Frog",
                    [
                        (0, Vector3.UnitY * 2),
                        .. Keys.Arc(0.15f, 1.35f, default, default, 30 + note * 3),
                        (1.6f, Vector3.UnitY * 2),
                    ]
                );
            stage.Act(pad, croak, place);
        }

        Events.Tune("RoaringFalls_Lily", Notes, first, last);
    }

    /// <summary>The plank throws both beavers up beside the train, where they wave during the slow motion.</summary>
    private void AddSeeSaw()
    {
        const float Seat = 38;
        const float Seated = 49;
        const float Beside = 94;
        var jam = stage.Mark("Log jam", JumpTop);
        jam.Position = jam.Position with { Y = Valley.WaterLevel };

        // Piled high enough to be seen from the air.
        var logs = stage.Add("LogJam", jam, seenFrom: 700).Transform;
        (logs.LocalEulerAngles, logs.LocalScale) = (
            new Vector3(0, 90, 0),
            logs.LocalScale * new Vector3(0.75f, 1.3f, 1.3f)
        );
        stage.Add("RedRock2", jam, scale: 1.25f, seenFrom: 700);
        stage.Add("SeeSaw", jam, Vector3.UnitY * 28, 1.3f).GetComponent<MovingModel>()!.IsEnabled = false;

        // The clip starts where the autopilot already controls the train's speed. One end of the plank flies up, then
        // the other.
        var flight = new AnimationClip("Flight", 2.9f).Turn(
            "SeeSaw/Plank",
            Keys.Times(Vector3.UnitZ, (0, 0), (0.12f, 18), (0.26f, -18), (0.42f, 18), (0.7f, -10), (1, 0))
        );
        foreach (var (side, launch) in ((int, float)[])[(-1, 0.26f), (1, 0.42f)])
        {
            var seat = new Vector3(side * Seat, Seated, 0);
            var high = new Vector3(side * (Seat + 4), Beside, 0);
            var beaver = stage.Add("BeaverWave", jam, seat, 1.3f);
            beaver.Name = "Beaver " + side;
            beaver.Transform.LocalEulerAngles = new Vector3(0, -side * 15, 0);
            stage.Cheer(beaver, Events.Before(JumpTop, 400), Events.After(JumpTop, 300));
            flight.Move(
                beaver.Name,
                (0, seat),
                (launch - 0.15f, seat - Vector3.UnitY * 11),
                (launch, seat + Vector3.UnitY * 12),
                (launch + 0.3f, high + new Vector3(0, -2, -72)),
                (1.1f, high + new Vector3(0, 2, -44)),
                (1.4f, high + new Vector3(0, 8, 0)),
                (1.85f, high + new Vector3(0, 4, 24)),
                (2.9f, seat)
            );
        }

        stage.Act(jam, flight, Events.Before(JumpTop, 250), keepsPace: true);
        Events.Sound("RoaringFalls_Seesaw", Events.Before(JumpTop, 310));
    }
}
