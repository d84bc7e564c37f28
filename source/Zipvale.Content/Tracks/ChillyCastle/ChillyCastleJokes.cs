/*
 * Sets up the animated jokes around the track. The methods in All follow one pattern: mark a spot
 * on the stage, add models to it, build a clip that addresses them by name, then tie the clip,
 * bursts and sounds to a place that trains pass. Cues are measured with Before and After, and
 * sides or angles are multiplied by Direction where needed, so that reversed races work too. Clips
 * with moving parts end in the pose they began with, which makes them ready for the next lap.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.ChillyCastle;

/// <summary>
/// The jokes that trains trigger around the castle, in the order of the lap. Reversed races meet them in reverse order.
/// </summary>
internal sealed class ChillyCastleJokes(Stage stage, RaisedTrack raised)
{
    /// <summary>
    /// Castle.Reserve reads both constants to keep the ground around the snowman free of plants.
    /// </summary>
    public const float Snowman = 4400;
    public const float SnowmanSide = 125;

    /// <summary>
    /// Given as seenFrom for the dragon and the moon, so that distance never hides them.
    /// </summary>
    private const float Everywhere = float.PositiveInfinity;

    /// <summary>
    /// Models that the jokes add by name. The snowball and snowflake of the bursts are listed in
    /// Castle.Meshes instead.
    /// </summary>
    public static readonly string[] Models =
    [
        "BigFish",
        "PineSnowLoose",
        "BannerPink",
        "BannerBlue",
        "OwlBrown",
        "Dragon",
        "SnowRing",
        "Moon",
        "SnowMound",
        "PenguinSlide",
        "PenguinUmbrella",
    ];

    /// <summary>
    /// Reading this runs nothing; a joke exists only after its action has been invoked. A new joke
    /// must be added here to be set up.
    /// </summary>
    public Action[] All =>
        [AddFish, AddFirs, AddHelmet, AddFlags, AddOwls, AddDragon, AddMoon, AddMounds, AddSnowman, AddPenguins];

    private TrackEvents Events => stage.Events;

    /// <summary>A big fish swims along under the ice, and leaps through it twice to look at the trains.</summary>
    private void AddFish()
    {
        const float Leap = 1.1f;
        var cue = Events.FirstPlace;
        var ice = stage.Mark("Under the ice", StartGate.Place, Events.Direction * -80);
        // Puts the mark's origin at the level of the lake, so a local height of 0 is the surface
        // and -34 is below the ice.
        ice.Position = ice.Position with { Y = ChillyCastleTrack.LakeLevel };
        Vector3[] holes = [new(0, -34, 50), new(0, -34, 135), new(0, -34, 200)];
        stage.Add("BigFish", ice, holes[0], 1.6f);
        // The first leap lasts from 0 to 1.1 seconds and the second from 1.2 to 2.2. The fish then
        // swims back under the ice until second 5. Its pitch swings from -50 to 50 during a leap
        // and snaps back in the tenth of a second between the two.
        var swim = new AnimationClip("Swim", 5)
            .Move(
                "BigFish",
                [
                    .. Keys.Arc(0, Leap, holes[0], holes[1], 78),
                    .. Keys.Arc(Leap + 0.1f, 2 * Leap, holes[1], holes[2], 78),
                    (5, holes[0]),
                ]
            )
            .Turn(
                "BigFish",
                Keys.Times(Vector3.UnitX, (0, -50), (Leap, 50), (Leap + 0.1f, -50), (2 * Leap, 50), (5, 0))
            );
        stage.Act(ice, swim, cue);
        // One splash per hole at 0, 1.1 and 2.2 seconds, matching the first jump out, the landing
        // between the leaps and the last dive.
        stage.Burst(
            cue,
            [
                .. holes.Select(
                    (hole, i) => Bursts.Splash(ice, 20).From(hole with { Y = 0 }, Vector3.UnitY).After(i * Leap)
                ),
            ]
        );
        Events.Sound("ChillyCastle_IceFish", cue);
    }

    /// <summary>Each fir shakes itself like a wet dog; its snow is back by the next lap.</summary>
    private void AddFirs()
    {
        foreach (var (place, side) in ((float, float)[])[(640, -62), (690, -66), (715, 62), (745, -62)])
        {
            var root = stage.Mark("Fir", place, side, -9);
            stage.Add("PineSnowLoose", root, scale: 1.9f, seenFrom: 2600);
            // The swings die down from 14 degrees to 0 within a second. The snow shrinks to 0.4 of
            // its size meanwhile, stays so until second 8 and has grown back by second 9.
            var shake = new AnimationClip("Shake", 9)
                .Turn(
                    "PineSnowLoose",
                    Keys.Times(
                        Vector3.UnitZ,
                        (0, 0),
                        (0.12f, 14),
                        (0.3f, -13),
                        (0.48f, 10),
                        (0.66f, -7),
                        (0.84f, 4),
                        (1, 0)
                    )
                )
                .Scale("PineSnowLoose/Snow", Keys.Times(Vector3.One, (0.1f, 1), (0.4f, 0.4f), (8, 0.4f), (9, 1)));
            stage.Act(root, shake, Events.After(place, 10));
            // The delay of 0.1 seconds lets the snowballs fly just as the snow on the fir starts
            // to shrink.
            stage.Burst(
                Events.After(place, 10),
                Bursts.Pieces(root, "Snowball", 26, 8, 55).From(new Vector3(0, 40, 0), Vector3.UnitY).After(0.1f)
            );
            Events.Sound("ChillyCastle_SnowyFir", place);
        }

        // Sounds 380 before the gate, which is at 680 in a forward race.
        Events.Sound("ChillyCastle_Portcullis", Events.Before(Castle.Gate, 380));
    }

    /// <summary>The last armour salutes so hard that its helmet flies off and rolls about.</summary>
    private void AddHelmet()
    {
        const float Place = 1420;
        var armour = stage.Place(ChillyCastleSpots.Armour(Place, -43)).Transform;
        // Read before the clip is built, because it is both the first and the last key: the helmet
        // must return to exactly this spot.
        var neck = armour.Find("Helmet")!.LocalPosition;
        var floor = new Vector3(1, 0.3f, 2.6f);
        // The empty name addresses the helmet itself, since the clip is played on it. It drops for
        // 0.8 seconds, hops once and lies still until second 5. A turn of 450 degrees leaves it
        // tipped over by a quarter; 720 is two full turns, so it is upright again on the neck.
        var fall = new AnimationClip("Helmet", 6)
            .Move(
                "",
                [
                    .. Keys.Arc(0, 0.8f, neck, floor, 3.6f),
                    .. Keys.Arc(0.81f, 1.3f, floor, floor * 1.2f, 1.4f),
                    (5, floor * 1.2f),
                    (6, neck),
                ]
            )
            .Turn("", Keys.Times(Vector3.UnitX, (0, 0), (1.3f, 450), (5, 450), (6, 720)));
        stage.Act(armour.Find("Helmet")!, fall, Events.Before(Place, 90));
        Events.Sound("ChillyCastle_Helmet", Events.Before(Place, 90));
    }

    /// <summary>Rolled-up flags hang from masts on the outside of the bend, and unroll as the trains pass.</summary>
    private void AddFlags()
    {
        for (var i = 0; i < 5; i++)
        {
            var (place, model) = (1800 + i * 45, i % 2 == 0 ? "BannerPink" : "BannerBlue");
            var top = stage.Mark("Mast", place, -56, 62);
            // The mast stands 4 units behind the flag, so the two do not overlap.
            raised.AddStack(top.Position - top.Forward * 4, top.Forward, 0.4f);
            var cloth = stage.Add(model, top, scale: 1.2f).Transform.Find("Cloth")!;
            // Rolled up means a tenth of the height and four times the depth. It must be set
            // before the clip is made, because the clip reads this scale for its first and last
            // key.
            cloth.LocalScale = new Vector3(1, 0.1f, 4);
            var unroll = new AnimationClip("Unroll", 9).Scale(
                "",
                (0, cloth.LocalScale),
                (0.35f, new Vector3(1, 1.15f, 1)),
                (0.6f, Vector3.One),
                (8, Vector3.One),
                (9, cloth.LocalScale)
            );
            // Each flag has its own place as cue, from 1800 to 1980 in steps of 45, so they unroll
            // one after another.
            stage.Act(cloth, unroll, place);
        }

        // One sound serves the five flags, timed by the middle one at 1890 so that it fits both
        // directions of the race.
        Events.Sound("ChillyCastle_Flags", Events.Before(1890, 80));
    }

    /// <summary>
    /// Each owl gets a stack to sit on, at the same height of 8 and a unit nearer the track. No
    /// clip is built here; the Spot carries the settings of the owl. The one sound is tied to the
    /// middle owl.
    /// </summary>
    private void AddOwls()
    {
        foreach (var (place, scale) in ((float, float)[])[(2185, 1.5f), (2230, 2), (2275, 1.3f)])
        {
            var perch = stage.Point(place, -58, 8);
            raised.AddStack(perch, stage.Plan.At(place).Forward);
            stage.Place(
                new Spot("OwlBrown", place, -59)
                {
                    Scale = scale,
                    Up = 8,
                    Watch = 45,
                }
            );
        }

        Events.Sound("ChillyCastle_Owl", 2230);
    }

    /// <summary>The dragon yawns, and blows a ring of snowflakes in front of each train.</summary>
    private void AddDragon()
    {
        const float Top = 2868;
        var seat = stage.Mark("Dragon", Top, 0, -105);
        raised.AddStack(seat.Position, seat.Forward, 4.5f);
        var dragon = stage.Add("Dragon", seat, scale: 1.75f, seenFrom: Everywhere).Transform;
        // The yaw changes sign with the direction of the race, so the dragon is turned towards the
        // side that trains come from. Size and facing are also the resting pose in which the yawn
        // starts and ends.
        var (size, facing) = (dragon.LocalScale, new Vector3(0, Events.Direction * 75, 0));
        var yawn = new AnimationClip("Yawn", 2)
            .Turn("Dragon", (0, facing), (0.4f, facing with { X = -24 }), (1.2f, facing with { X = -14 }), (2, facing))
            .Scale("Dragon", (0, size), (0.3f, size * new Vector3(0.95f, 1.1f, 0.95f)), (0.7f, size));
        dragon.LocalEulerAngles = facing;
        var cue = Events.Before(Top, 270);
        stage.Act(seat, yawn, cue);
        foreach (var lane in (Lane[])[Lane.Left, Lane.Right])
        {
            var way = stage.Mark("Ring", Top, (int)lane * TrackPlan.LaneOffset, 18);
            // The mouth is converted to the space of the lane's mark. This must follow the turning
            // of the dragon above, because that moves the mouth.
            var mouth = way.PointToLocal(dragon.Find("Mouth")!.Position);
            // Added at size 0, so the ring stays invisible until its clip enlarges it.
            stage.Add("SnowRing", way, mouth, 0);
            // The ring leaves the mouth at 0.15 seconds and reaches the origin of the mark, in the
            // middle of the lane, at 0.8. It hangs there, growing slowly, and has vanished by 3.2.
            var ring = new AnimationClip("Ring", 3.2f)
                .Move("SnowRing", (0.15f, mouth), (0.45f, mouth * 0.25f), (0.8f, default))
                .Scale("SnowRing", Keys.Sizes((0.15f, 0), (0.8f, 0.62f), (2.7f, 0.75f), (3.2f, 0)));
            // Limited to its own lane, so a train sets off only the ring in front of it.
            stage.Act(way, ring, cue, lanes: [lane]);
        }

        Events.Sound("ChillyCastle_DragonYawn", cue);
    }

    /// <summary>The moon hangs where the camera looks back from the battlements. A train's shadow crosses it.</summary>
    private void AddMoon()
    {
        const float Size = 2.2f;
        // A reversed race comes from higher places, so its cue at 3300 is met 770 units before the
        // moon's mark at 2530. In a forward race the mark and the cue coincide.
        var (place, cue) = Events.IsReversed ? (2530, 3300) : (2470, 2470);
        var sky = stage.Mark("Moon", place);
        sky.Translate(new Vector3(Events.IsReversed ? -700 : -450, 330, -2400));
        // Must follow the move, since the rotation depends on where the moon has ended up.
        sky.LookAt(stage.Point(place));
        var light = new Material("Zipvale/Unlit");
        Light(stage.Add("Moon", sky, scale: Size, seenFrom: Everywhere), Color.White);

        var edge = new Vector3(-150, -60, 110);
        var shadow = SceneObject.Copy(Resources.Require<SceneObject>("Models/Trains/Voren.far"), sky);
        // The clip below finds the copy by this name.
        shadow.Name = "Shadow";
        (shadow.Transform.LocalScale, shadow.Transform.LocalEulerAngles) = (Vector3.Zero, new Vector3(0, 90, 0));
        Light(shadow, Color.FromHex("0A0C30"));
        // The shadow flies from X -150 to 150 in 3 seconds. It has size 0 at both ends, so it is
        // seen neither appearing at the edge nor between two crossings.
        var crossing = new AnimationClip("Crossing", 3)
            .Move("Shadow", Keys.Arc(0, 3, edge, edge with { X = -edge.X }, 30))
            .Scale("Shadow", Keys.Sizes((0, 0), (0.3f, 5), (2.7f, 5), (3, 0)));
        stage.Act(sky, crossing, cue);
        Events.Sound("ChillyCastle_Moon", cue);

        // Gives moon and shadow the same unlit material and tells them apart by tint alone.
        // Inactive parts are included, so none keeps its old look if it is shown later.
        void Light(SceneObject model, Color tint)
        {
            foreach (var part in model.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
            {
                (part.SharedMaterial, part.Tint) = (light, tint);
            }
        }
    }

    /// <summary>Mounds of snow lie where the slide ends: at its foot, or at its top in a reversed race.</summary>
    private void AddMounds() =>
        stage.Obstacles(
            "SnowMound",
            Events.IsReversed ? 3490 : 4240,
            1.1f,
            "ChillyCastle_SnowBurst",
            static at =>
                [Bursts.Pieces(at, "Snowball", 44, 12, 140).From(new Vector3(0, 8, 0), new Vector3(0, 1, 0.7f))]
        );

    /// <summary>The snowman sneezes: his carrot flies off, loops round and comes back.</summary>
    private void AddSnowman()
    {
        // Seconds into the clip at which the carrot leaves and at which it is back. The keys of
        // the body, the carrot and the snowflakes are derived from these two.
        const float Choo = 1.3f;
        const float Back = 3.85f;
        var cue = Events.Before(Snowman, Events.IsReversed ? 50 : 330);
        var snowman = stage
            .Place(
                new Spot("Snowman", Snowman, SnowmanSide)
                {
                    Scale = 0.62f,
                    Radius = 90,
                    Watch = 25,
                    Notice = 300,
                }
            )
            .Transform;
        // Lit like the snow behind him, he would vanish in it.
        foreach (var part in snowman.SceneObject.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            part.SharedMaterial = Material.Bright;
        }

        // Read after the placing, so that the keys are multiples of the final size and the carrot
        // returns to its own spot.
        var (size, nose) = (snowman.LocalScale, snowman.Find("Carrot")!.LocalPosition);
        // He swells to 1.2 of his height just before the sneeze, is squashed to 0.78 just after it
        // and then settles. The carrot makes four full turns, 1440 degrees, so it lands the way it
        // left.
        var sneeze = new AnimationClip("Sneeze", Back + 0.4f)
            .Scale(
                "",
                (0, size),
                (0.4f, size * Tall(1.1f)),
                (0.55f, size * Tall(1.04f)),
                (Choo - 0.1f, size * Tall(1.2f)),
                (Choo + 0.08f, size * Tall(0.78f)),
                (Choo + 0.4f, size * Tall(1.06f)),
                (Choo + 0.7f, size)
            )
            .Move("Carrot", Keys.Along(Choo, Back, 16, share => nose + Boomerang(share)))
            .Turn("Carrot", (Choo, default), (Back, new Vector3(0, 1440, 0)))
            .Scale("Carrot", Keys.Times(Vector3.One, (Choo, 1), (Choo + 0.3f, 2.2f), (Back - 0.4f, 2.2f), (Back, 1)));
        stage.Act(snowman, sneeze, cue);
        stage.Burst(
            cue,
            Bursts.Pieces(snowman, "Snowflake", 36, 7, 170).From(nose, new Vector3(0, 0.15f, 1)).After(Choo)
        );
        Events.Sound("ChillyCastle_SnowmanSneeze", cue);

        // Keeps the volume constant: at a height of 1.2 the width and depth are about 0.91, and
        // 0.91 squared times 1.2 is about 1.
        static Vector3 Tall(float height) => new(1 / MathF.Sqrt(height), height, 1 / MathF.Sqrt(height));

        // The offset is zero at share 0 and 1, so the path closes at the nose. At a quarter it is
        // 10 to one side, at half 22 in front, and at three quarters 10 to the other side, which
        // makes a loop.
        static Vector3 Boomerang(float share) =>
            new Vector3(0, 3, 22) * MathF.Sin(MathF.PI * share) + Vector3.UnitX * (10 * MathF.Sin(MathF.Tau * share));
    }

    /// <summary>Three gangs of penguins slide along with the trains, and each ends in a pile.</summary>
    private void AddPenguins()
    {
        const float Slide = 300;
        for (var gang = 0; gang < 3; gang++)
        {
            // The slides are centred on 4800, 5180 and 5560, since each starts half its length
            // earlier.
            var start = Events.Before(4800 + gang * 380, Slide / 2);
            var side = gang % 2 == 0 ? -58 : 58;
            var track = stage.Mark("Penguins", start);
            // Timed for trains at 200 units a second. The penguins return to their start much later.
            var (seconds, clip) = (Slide / 200, new AnimationClip("Slide", 6));
            for (var i = 0; i < 3; i++)
            {
                // The penguins lead by 30, -8 and -46 units, so they set out in a row. Level is
                // the layer that each one takes in the pile.
                var (name, lead, level) = ($"Penguin {i}", 30 - 38 * i, i);
                var penguin = stage.Add(i == 1 && gang != 1 ? "PenguinUmbrella" : "PenguinSlide", track, Way(0), 1.5f);
                penguin.Name = name;
                // They stop at 1.5, 1.65 and 1.8 seconds, so the pile builds up from the bottom.
                var end = seconds + 0.15f * i;
                // Fourteen samples make the path follow the bends of the track. The penguins lie
                // in the pile until 5.8 seconds and then jump back to the start within a hundredth
                // of a second.
                clip.Move(name, [.. Keys.Along(0, end, 14, Way), (5.8f, Way(1)), (5.81f, Way(0))])
                    .Turn(
                        name,
                        Keys.Along(0, end, 14, share => new Vector3(0, Heading(share) + 40 * level * Piled(share), 0))
                    );

                // Whatever the lead, a share of 1 gives 330 past the start, so the three meet at
                // one place.
                float Place(float share) => Events.After(start, lead + (Slide + 30 - lead) * share);

                // In the finished pile the layers lie at heights of -3, 9 and 21. Before that the
                // three slide at the same height.
                Vector3 Way(float share) =>
                    track.PointToLocal(stage.Point(Place(share), side, -3 + 12 * level * Piled(share)));

                float Heading(float share)
                {
                    // The direction of the race turns the penguins round in a reversed one. It is
                    // converted to the space of the mark, because the clip's angles are local.
                    var forward = track.DirectionToLocal(stage.Plan.At(Place(share)).Forward * Events.Direction);
                    return float.RadiansToDegrees(MathF.Atan2(forward.X, forward.Z));
                }
            }

            // The penguins set out behind the train, where the camera sees them.
            var cue = Events.After(start, 75);
            stage.Act(track, clip, cue, keepsPace: true);
            // The pile sounds 300 units after the cue. At 200 units a second that is 1.5 seconds,
            // the moment when the first penguin stops.
            Events
                .Sound($"ChillyCastle_Penguin_{gang + 1}", cue)
                .Sound("ChillyCastle_PenguinPile", Events.After(cue, Slide));
        }

        // Rises from 0 at a share of 0.88 to 1 at the end, so 0.94 gives 0.5. Climbing and
        // twisting thus happen only in the last stretch of the slide.
        static float Piled(float share) => Interpolation.InverseLerp(0.88f, 1, share);
    }
}
