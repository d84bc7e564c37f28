/*
 * Builds nine jokes beside the docks track, each in its own method that All hands out as an
 * action. A method usually puts a mark at a place on the plan, adds a model under it, and ties
 * clips, particles and sounds to places that the trains pass. Clips address their targets by name
 * or path below the mark, so a model's name and its tracks must change together. The methods share
 * only the stage and a few helpers: Afloat for marks on the sea, Jet for steady water and Beam for
 * the lighthouse.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.DaringDocks;

/// <summary>The jokes that trains trigger in the docks, in the order of the lap.</summary>
internal sealed class DaringDocksJokes(Stage stage)
{
    /// <summary>
    /// Passed as seenFrom for the large models, so that distance never hides them.
    /// </summary>
    private const float Everywhere = float.PositiveInfinity;

    public static readonly string[] Models =
    [
        "Gull",
        "Hooksby",
        "Whale",
        "ConfettiCannon",
        "Ferry",
        "WalrusCook",
        "Pancake",
        "Lighthouse",
        "Tugboat",
    ];

    /// <summary>
    /// Reading this only lists the methods. A joke is built when its action is called, and calling
    /// it twice would build it twice.
    /// </summary>
    public Action[] All =>
        [AddGulls, AddHooksby, AddSplashes, AddWhale, AddCannon, AddFerry, AddWalrus, AddLighthouse, AddTugboat];

    /// <summary>The gulls flap up from the quay, fly a loop over the trains and come back.</summary>
    private void AddGulls()
    {
        const float Seconds = 5;
        for (var i = 0; i < 5; i++)
        {
            // The perches are 22 apart and alternate between 58 and 78 to the side, so that the
            // gulls sit in a zigzag.
            var perch = stage.Mark("Perch", 730 + i * 22, -58 - i % 2 * 20, -3);
            stage.Add("Gull", perch, scale: 1.2f);
            // Each gull gets a wider loop than the one before, from 45 to 81, which keeps their
            // paths apart.
            var radius = 45 + 9 * i;
            var flight = new AnimationClip("Take off", Seconds)
                .Move("Gull", Keys.Along(0, Seconds, 16, share => Round(share) * radius))
                .Turn(
                    "Gull",
                    Keys.Along(
                        0,
                        Seconds,
                        16,
                        static share => new Vector3(0, 360 * share, -25 * MathF.Sin(MathF.PI * share))
                    )
                );
            // The triggers are only 16 apart while the perches are 22 apart, so the warning grows:
            // the first gull leaves 10 ahead of its perch and the last one 34.
            stage.Act(perch, flight, 720 + i * 16);
        }

        stage.Events.Sound("DaringDocks_GullsTakeOff", 730);

        // The loop starts and ends at zero, which returns the gull to its perch. Halfway it is at
        // (2, 1, 0), so a radius of 45 takes it 90 aside and 45 up. At a share of 1 the rounded
        // sine can fall just below zero, and without Abs the root would give NaN.
        static Vector3 Round(float share) =>
            new(
                1 - MathF.Cos(MathF.Tau * share),
                MathF.Sqrt(MathF.Abs(MathF.Sin(MathF.PI * share))),
                MathF.Sin(MathF.Tau * share)
            );
    }

    private void AddHooksby()
    {
        var feet = Afloat("Hooksby", 1084, -208, 90);
        var crane = stage.Add("Hooksby", feet, seenFrom: Everywhere);
        stage.Cheer(crane, 800, 1500);
        var away = new SceneObject("Away", feet).Transform;
        away.LocalEulerAngles = new Vector3(0, -42, 0);
        // The arm swings between two empty anchors: "Over" keeps the direction of the mark, and
        // "Away" is turned 42 degrees from it.
        var swing = feet.AddComponent<HooksbyTrackAttachedEventComponent>(swing =>
        {
            swing._armRotationAnchor = crane.Transform.Find("Cab")!;
            (swing._armActiveAnchor, swing._armInactiveAnchor) = (new SceneObject("Over", feet).Transform, away);
        });
        stage.Share(swing, 880, 1450);
        stage.Events.Sound("DaringDocks_CraneSwings", 880).Sound("DaringDocks_RubberDuck", 1060);
    }

    /// <summary>The lane that dips under the other one runs through the water.</summary>
    private void AddSplashes()
    {
        foreach (var (lane, middle) in ((Lane, float)[])[(Lane.Left, 1414), (Lane.Right, 5202)])
        {
            foreach (var place in (float[])[middle - 70, middle, middle + 70])
            {
                var dip = stage.Mark("Dip", place);
                // The mark starts on the middle of the track and is moved onto the rails of the
                // lane that dips, while its rotation stays.
                dip.Position = stage.Plan.At(place, lane).Position;
                var passed = stage.Events.On(lane, "Splash", place - 10);
                Stage.AddParticles(passed, Wave(dip, -1), Wave(dip, 1));
                // Three pairs of waves rise along the dip, but only the middle one sounds, so that
                // a passing train is heard once. The comparison is exact because the value is
                // copied, not computed.
                if (place == middle)
                {
                    TrackEvents.AddSound(passed, "DaringDocks_Splash", isForAll: true);
                }
            }
        }

        static ParticleEmitter Wave(Transform dip, int side) =>
            Bursts.Splash(dip, 26, 7, 95).From(new Vector3(side * 16, -4, 0), new Vector3(side * 0.6f, 1, 0.7f));
    }

    private void AddWhale()
    {
        var water = Afloat("Whale", 1930, -135, 50);
        var whale = stage.Add("Whale", water, scale: 1.7f, seenFrom: Everywhere);
        stage.Cheer(whale, 1700, 2350);
        // The whale leaps twice, to 22 and then to 16, and is back at rest after 3.5 seconds. The
        // jet below runs just as long and hangs on the whale's own spout, so it moves with her.
        var breach = new AnimationClip("Breach", 3.5f)
            .Move("Whale", Keys.Times(Vector3.UnitY, (0, 0), (0.7f, 22), (1.6f, 8), (2.4f, 16), (3.5f, 0)))
            .Turn("Whale", Keys.Times(Vector3.UnitX, (0, 0), (0.7f, -12), (1.6f, 6), (3.5f, 0)));
        stage.Act(water, breach, 1980);
        stage.Burst(1980, Jet(whale.Transform.Find("Spout")!, Vector3.UnitY, 110, 3.5f));
        stage.Events.Sound("DaringDocks_WhaleTail", 1960);
    }

    private void AddCannon()
    {
        var plinth = stage.Mark("Cannon", 2230, 66, -4);
        plinth.Rotate(new Vector3(0, -60, 0));
        stage.Add("SupportYellow", plinth, new Vector3(0, -80, 0), 2.5f, Everywhere);
        var muzzle = stage.Add("ConfettiCannon", plinth, scale: 1.7f).Transform.Find("Muzzle")!;
        // The path starts at the plinth, so the model has to stay its direct child under this
        // name. The barrel swells until 0.28 seconds and then snaps back. The confetti waits for
        // 0.3 seconds so that it bursts out at that moment.
        var recoil = new AnimationClip("Recoil", 0.9f).Scale(
            "ConfettiCannon/Barrel",
            Keys.Times(Vector3.One, (0, 1), (0.28f, 1.45f), (0.4f, 0.8f), (0.6f, 1.1f), (0.9f, 1))
        );
        stage.Act(plinth, recoil, 2200);
        stage.Burst(2200, [.. Enumerable.Range(1, 6).Select(Confetti)]);
        stage.Events.Sound("DaringDocks_ConfettiCannon", 2200);

        ParticleEmitter Confetti(int color)
        {
            var confetti = Bursts
                .Pieces(muzzle, $"GlassShard{color}", 20, 6, 260)
                .From(default, new Vector3(0, 0.55f, 1));
            (confetti.Angle, confetti.Drag, confetti.Lifetime) = (28, 2, (2, 3.5f));
            confetti.Gravity = new Vector3(0, -40, 0);
            return confetti.After(0.3f);
        }
    }

    private void AddFerry()
    {
        // The ferry's doors lie this far to the left of her middle.
        const float Keel = 25.6f;
        var (stern, bow) = (stage.Point(Harbour.Stern), stage.Point(Harbour.Bow));
        var water = stage.Mark("Ferry", Harbour.Stern);
        // The mark is made at the stern, then moved to the middle between stern and bow, at sea
        // level and facing the bow.
        water.SetPositionAndRotation(((stern + bow) / 2) with { Y = Harbour.SeaLevel }, Rotations.Look(bow - stern));
        // Shifting her by Keel to the right brings the doors, which lie that far to the left, onto
        // the line of the mark.
        var ferry = stage.Add("Ferry", water, new Vector3(Keel, 0, 0), seenFrom: Everywhere);
        // Her own shadow would leave the hold pitch dark.
        ferry.Transform.Find("Body")!.GetComponent<MeshRenderer>()!.CastsShadow = false;
        stage.Cheer(ferry, Harbour.Bow - 50, 3400);
    }

    /// <summary>Two pancakes fly over the trains; the third goes straight up and lands on the cook's hat.</summary>
    private void AddWalrus()
    {
        var galley = stage.Mark("Galley", 2700, -52, -7);
        var cook = stage.Add("WalrusCook", galley, scale: 1.35f);
        cook.Transform.Rotate(new Vector3(0, 140, 0));
        stage.Cheer(cook, 2450, 2900);
        // The point is read after the cook has been scaled and turned, and in the galley's space,
        // because the clip moves the pancakes within the galley.
        var pan = galley.PointToLocal(cook.Transform.Find("Pancake")!.Position);
        var tossing = new AnimationClip("Pancakes", 5);
        // The last number is the second at which a pancake starts to shrink. The first two vanish
        // about 0.3 seconds after landing, but the third lands at 1.1 and stays on the hat until
        // 4.7, which still ends within the clip's 5 seconds.
        Toss("First", 0, new Vector3(110, 0, 20), 30, 1.3f);
        Toss("Second", 0.35f, new Vector3(105, 0, -10), 34, 1.65f);
        Toss("Third", 0.1f, new Vector3(0, 47, 0), 26, 4.7f);
        stage.Act(galley, tossing, 2600);
        stage.Events.Sound("DaringDocks_Pancake", 2600);

        void Toss(string name, float start, Vector3 to, float height, float gone)
        {
            const float Flight = 1;
            // Each pancake starts at size 0, hidden until its toss begins, and gets its own name
            // so that the tracks can tell the three apart.
            stage.Add("Pancake", galley, pan, 0).Name = name;
            tossing
                .Move(name, Keys.Arc(start, start + Flight, pan, to, height))
                .Turn(name, (start, default), (start + Flight, new Vector3(0, 0, -720)))
                .Scale(name, Keys.Sizes((start, 0), (start + 0.1f, 2.4f), (gone, 2.4f), (gone + 0.2f, 0)));
        }
    }

    /// <summary>The lighthouse stands in the middle of the bend, and its lamp follows the trains.</summary>
    private void AddLighthouse()
    {
        var rock = Afloat("Lighthouse", 3266, 190, -90);
        var lighthouse = stage.Add("Lighthouse", rock, seenFrom: Everywhere);
        stage.Cheer(lighthouse, 2960, 3600);
        // The beam hangs below the lamp, so it turns wherever the lamp does.
        var beam = Ground.Show(Beam(), lighthouse.Transform.Find("Lamp")!, new Material("Zipvale/Glow"));
        beam.SharedMaterial!.SetFloat("_Light", 0.7f);
        beam.Transform.LocalEulerAngles = new Vector3(25, 0, 0);
        stage.Events.Sound("DaringDocks_Lighthouse", 3150);
    }

    /// <summary>The tugboat squirts an arch of water to each side of the trains that fly over it.</summary>
    private void AddTugboat()
    {
        var water = Afloat("Tugboat", 3900, 0, -50);
        var tugboat = stage.Add("Tugboat", water, scale: 1.55f, seenFrom: Everywhere);
        stage.Cheer(tugboat, 3450, 4300);
        var hop = new AnimationClip("Hop", 2).Move(
            "Tugboat",
            Keys.Times(Vector3.UnitY, (0, 0), (0.3f, 12), (0.7f, -3), (1.1f, 9), (1.5f, -2), (2, 0))
        );
        stage.Act(water, hop, 3680);
        // The jets start at 3380, well before the boat at 3900, and run for 10 seconds, so that
        // the arches already stand when the trains fly over. The hop follows at 3680.
        stage.Burst(
            3380,
            Jet(tugboat.Transform.Find("Spout.L")!, new Vector3(-0.35f, 1, 0), 112, 10),
            Jet(tugboat.Transform.Find("Spout.R")!, new Vector3(0.35f, 1, 0), 112, 10)
        );
        stage.Events.Sound("DaringDocks_Tugboat", 3640);
    }

    /// <summary>Adds a mark on the water, turned by an angle from the direction of the race.</summary>
    private Transform Afloat(string name, float place, float side, float angle)
    {
        var mark = stage.Mark(name, place, side);
        // The height of the track at this place is replaced by that of the sea, so the model
        // floats however high the rails run.
        mark.Position = mark.Position with { Y = Harbour.SeaLevel };
        mark.Rotate(new Vector3(0, angle, 0));
        return mark;
    }

    private static ParticleEmitter Jet(Transform spout, Vector3 direction, float speed, float seconds)
    {
        // A splash is a single burst. Clearing its bursts and setting a rate turns it into a
        // stream that lasts for the given seconds. The narrow angle and a speed spread of 3% hold
        // the stream together, and its drops live longer the faster they are: 110 gives about 2.4
        // seconds.
        var jet = Bursts.Splash(spout, 160, 15, speed).From(default, direction);
        (jet.Bursts, jet.Rate, jet.Duration) = ([], 50, seconds);
        (jet.Angle, jet.Speed, jet.Lifetime) = (3, (speed * 0.97f, speed), speed / 45);
        return jet;
    }

    /// <summary>A cone of light along z that fades towards its wide end, in the models' units.</summary>
    private static Mesh Beam()
    {
        const int Sides = 14;
        var cone = new MeshBuilder();
        var light = Color.FromHex("FFF3B0");
        // The last pair of corners repeats the first and closes the cone.
        for (var i = 0; i <= Sides; i++)
        {
            var (x, y) = MathF.SinCos(MathF.Tau * i / Sides);
            // The near ring has a radius of 1 at z = 1 and a little light; the far ring has 3.6 at
            // z = 29 and none, which makes the fade.
            var near = cone.Add(new Vector3(x, y, 1), color: light.WithAlpha(0.26f));
            cone.Add(new Vector3(x * 3.6f, y * 3.6f, 29), color: light.WithAlpha(0));
            if (i > 0)
            {
                // Each step adds two corners, so near - 2 and near - 1 are the previous pair. The
                // first step has none, hence the check.
                cone.AddQuad(near - 2, near - 1, near + 1, near);
            }
        }

        return cone.ToMesh("Beam");
    }
}
