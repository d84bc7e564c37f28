/*
 * Mixes the sounds of the castle's figures and things, most of them from struck iron, glass and
 * wood, filtered noise and the calls of Creature. Extension methods on Mix hold what recurs: each
 * takes a start time, adds its sounds relative to it and returns the mix, so calls can be chained.
 * Owl and Jingle are also used by the landscape sounds in Ambiences, at a much lower gain. InRoom
 * ends every recipe but Wind, which is a bare loop.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The castle in the snow, with all who live there.</summary>
public static class ChillyCastle
{
    /// <summary>
    /// Short recipes stand here as lambdas, longer ones as methods below. Penguin takes a pitch, so
    /// Effect.Each gets three pitches for it, and its effects are spread into this list.
    /// </summary>
    public static IEnumerable<Effect> All =>
        [
            new("IceFish", -20, IceFish),
            new("SnowyFir", -20, () => new Mix(1.6).Snow(0, 0.8).Sparkle(0.2, 0.9, 5, 0.1).InRoom(0.25)),
            new("Portcullis", -18, Portcullis),
            new("Armour", -19, Armour),
            new("Helmet", -18, Helmet),
            new("Window", -15, Window),
            new("Flags", -21, Flags),
            new("Owl", -19, () => new Mix(2.4).Owl(0).InRoom(0.5, 1.2)),
            new("DragonYawn", -17, () => new Mix(3.2).DragonYawn(0).InRoom(0.5, 1.3)),
            new("Moon", -21, Moon),
            new(
                "SnowBurst",
                -16,
                () =>
                    new Mix(2).Add(Struck.Thump(66, 0.35), 0, 1.5).Snow(0, 1.3).Sparkle(0.15, 1.1, 10, 0.14).InRoom(0.3)
            ),
            new("SnowmanSneeze", -16, SnowmanSneeze),
            .. Effect.Each("Penguin", -19, [330, 270, 420], Penguin),
            new("PenguinPile", -17, PenguinPile),
            new(
                "Igloo",
                -20,
                () =>
                    new Mix(3.4)
                        .Run(hertz => Struck.Glass(hertz, 1.4), 0, 0.22, 0.6, "E5", "B5", "G#5", "C#6", "B5", "E6")
                        .InRoom(0.6, 1.3)
            ),
            new("SleighBells", -23, SleighBells) { Ends = new(0.5, 0.8) },
            new("Wind", -25, () => new Mix(8, loops: true).AddBed(seconds => Air.Wind(seconds, 620, 3.5)))
            {
                Ends = new(1, 1.2),
            },
            new("Penguins", -24, Penguins) { Ends = new(0.6, 0.8) },
        ];

    /// <summary>
    /// Three hoots, at 0, 0.62 and 0.84 seconds after the start. Each gain is a share of the one
    /// given, so the owl keeps its rhythm and balance whether it is alone at 1 or distant at 0.12.
    /// </summary>
    internal static Mix Owl(this Mix mix, double at, double gain = 1) =>
        mix.Add(Creature.Owl(0.42), at, gain)
            .Add(Creature.Owl(0.16, 350), at + 0.62, gain * 0.8)
            .Add(Creature.Owl(0.6, 330), at + 0.84, gain);

    /// <summary>A small dragon, a large yawn, a ring of snowflakes.</summary>
    internal static Mix DragonYawn(this Mix mix, double at, double gain = 1) =>
        mix.Add(
                Creature.Call(
                    1.7,
                    Curve.Glide((0, 240), (0.55, 430), (1.7, 150)).Swinging(4, 0.015),
                    Curve.Line((0, 330), (0.6, 900), (1.2, 800), (1.7, 330)),
                    Curve.Line((0, 1100), (0.6, 1500), (1.7, 950)),
                    0.3
                ),
                at,
                gain
            )
            .Add(Air.Whoosh(1.2, 2400, 0.4), at + 1.3, gain * 0.6)
            .Sparkle(at + 1.4, at + 2.5, 14, gain * 0.2, "E6");

    /// <summary>
    /// Five little bells start within 0.025 seconds of each other, close enough to be heard as one
    /// shake. Pitch, gain and side are drawn anew for each, so that repeated jingles do not sound
    /// like copies.
    /// </summary>
    internal static Mix Jingle(this Mix mix, double at, double gain = 1)
    {
        for (var bell = 0; bell < 5; bell++)
            mix.Add(
                Struck.Glass(Wave.Chance(2900, 4600), 0.22),
                at + Wave.Chance(0, 0.025),
                gain * Wave.Chance(0.2, 0.5),
                Wave.Chance(-0.6, 0.6)
            );
        return mix;
    }

    /// <summary>
    /// The size stretches time but not loudness: with 1.3 the noise lasts 1.3 seconds and the soft
    /// thump of landing comes after 0.585, while the gains stay the same.
    /// </summary>
    private static Mix Snow(this Mix mix, double at, double size) =>
        mix.Add(
                Wave.Noise(size)
                    .BandPass(Curve.Glide((0, 2400), (size * 0.8, 800)), 0.6)
                    .Times(Curve.Pluck(0.015, size * 0.9)),
                at,
                1.2
            )
            .Add(Struck.Thump(110, 0.15), at + size * 0.45, 0.5);

    /// <summary>Ice sings when something large swims under it.</summary>
    private static Mix IceFish()
    {
        var mix = new Mix(2.8).Bubbles(0.4, 2, 10, 300, 0.35);
        // Each call drops from 2300 to 700 hertz in 0.08 seconds and then sinks slowly to 330.
        // That sudden fall makes the ping of ice.
        foreach (var at in new[] { 0.0, 0.5, 1.1 })
            mix.Add(
                Wave.Tone(0.7, Curve.Glide((0, 2300), (0.08, 700), (0.7, 330)), 1, 0.3, 0.1)
                    .Times(Curve.Pluck(0.002, 0.6)),
                at,
                0.6
            );
        return mix.InRoom(0.6, 1.3);
    }

    private static Mix Portcullis()
    {
        var mix = new Mix(2.8);
        // Fifteen links rattle at 0.1 second steps, the last at 1.4. The short silence after it
        // lets the gate's fall at 1.6 stand alone.
        for (var link = 0; link < 15; link++)
            mix.Add(Struck.Iron(Wave.Chance(600, 760), 0.12), link * 0.1, 0.35).Add(Struck.Wood(300), link * 0.1, 0.3);
        return mix.Add(Struck.Thump(64, 0.45), 1.6, 1.5).Add(Struck.Iron(190, 0.9), 1.6, 0.6).InRoom(0.5, 1.3);
    }

    /// <summary>Clank, clank, salute.</summary>
    private static Mix Armour()
    {
        var mix = new Mix(2.2);
        // The third blow is higher and louder than the two steps before it. Each also gets a
        // weaker strike at 2.3 times its pitch, 0.02 seconds late, which sounds like loose plates.
        foreach (var (at, hertz, gain) in new[] { (0.0, 420.0, 0.5), (0.3, 470, 0.5), (0.6, 640, 0.8) })
            mix.Add(Struck.Iron(hertz, 0.35), at, gain)
                .Add(Struck.Iron(hertz * 2.3, 0.12), at + 0.02, gain * 0.5)
                .Add(Struck.Thump(100, 0.1), at, gain);
        return mix.InRoom(0.6, 1.3);
    }

    /// <summary>The helmet falls, bounces, and rolls round and round until it lies still.</summary>
    private static Mix Helmet()
    {
        var mix = new Mix(3.2);
        // The bounces come closer together and weaker: 0.38 seconds to the first, then 0.22.
        foreach (var (at, gain) in new[] { (0.0, 1.0), (0.38, 0.6), (0.6, 0.4) })
            mix.Add(Struck.Iron(530, 0.5), at, 0.8 * gain).Add(Struck.Thump(130, 0.1), at, gain);
        var gap = 0.17;
        // The gap shrinks before it is added, so the strikes fall at 0.8, 0.958, 1.105 and so on,
        // ever quicker. The sum of the gaps has a limit, here about 2.26, which carries the time
        // past 2.4 and ends the loop. With a factor of 0.9 the time would never pass 2.33 and the
        // loop would not end, so check this sum before changing the gap, the factor or the bound.
        for (var at = 0.8; at < 2.4; at += gap *= 0.93)
            mix.Add(Struck.Iron(700, 0.12), at, 0.25);
        return mix.InRoom(0.5, 1.3);
    }

    /// <summary>Sugar glass: it breaks into notes, not into splinters.</summary>
    private static Mix Window()
    {
        var mix = new Mix(4)
            .Add(Struck.Thump(85, 0.3), 0, 1.4)
            .Add(Wave.Noise(0.4).HighPass(2600).Times(Curve.Pluck(0.002, 0.35)), 0, 0.7);
        // Semitones above 784 hertz that form a major seventh chord over two octaves, so the
        // pieces agree in whatever order they fall. Step 4 gives about 988 hertz and step 24 gives
        // 3136.
        double[] steps = [0, 4, 7, 11, 12, 16, 19, 23, 24];
        for (var piece = 0; piece < 46; piece++)
        {
            var hertz = 784 * Math.Pow(2, steps[piece % steps.Length] / 12);
            // Squaring crowds the pieces towards the start: a draw of 0.5 falls at 0.475 seconds,
            // not at 0.95. None comes later than 1.9, so the factor 1 - at / 2.4 below stays
            // positive, down to about 0.21.
            var at = 1.9 * Math.Pow(Wave.Chance(0, 1), 2);
            mix.Add(Struck.Glass(hertz, 0.8), at, Wave.Chance(0.15, 0.5) * (1 - at / 2.4), Wave.Chance(-0.9, 0.9));
        }
        return mix.InRoom(0.5, 1.2);
    }

    private static Mix Flags()
    {
        var mix = new Mix(1.8);
        // Four flags start 0.14 seconds apart and overlap. Each swells with rising noise and ends
        // in a snap 0.38 seconds after its start, so the snaps keep the same rhythm.
        foreach (var at in new[] { 0.0, 0.14, 0.28, 0.42 })
            mix.Add(
                    Wave.Noise(0.4).BandPass(Curve.Glide((0, 500), (0.3, 1500)), 1.2).Times(Curve.Hold(0.2, 0.4, 0.06)),
                    at,
                    0.9
                )
                .Add(Wave.Noise(0.05).BandPass(1300, 1).Times(Curve.Pluck(0.002, 0.05)), at + 0.38, 1.8);
        return mix.InRoom(0.3);
    }

    private static Mix Moon() =>
        new Mix(4).Run(hertz => Struck.Bell(hertz, 2), 0, 0.28, 0.5, "E5", "B5", "G5", "D6", "B5").InRoom(0.8, 1.3);

    /// <summary>The carrot flies off, far away, and comes back.</summary>
    private static Mix SnowmanSneeze() =>
        new Mix(6)
            .Sneeze(0, 170, 1.1)
            .Add(Air.SlideWhistle(0.8, Curve.Glide((0, 1500), (0.8, 700))), 1.5, 0.4)
            .Add(Air.SlideWhistle(0.9, Curve.Glide((0, 700), (0.9, 1500))), 2.9, 0.35)
            .Add(Buttons.Bubble(420, 900, 0.05), 3.85, 1)
            .Add(Struck.Wood(500), 3.85, 0.8)
            .InRoom(0.4, 1.2);

    /// <summary>
    /// The second cry is shorter and a fifth of the pitch higher, 396 hertz after 330. It falls
    /// inside the whoosh, so the penguin calls once before the slide and once during it.
    /// </summary>
    private static Mix Penguin(double hertz) =>
        new Mix(1.8)
            .Add(Creature.Penguin(hertz, 0.45))
            .Add(Air.Whoosh(1.2, 1500, 0.4, 0.8), 0.1, 0.7)
            .Add(Creature.Penguin(hertz * 1.2, 0.25), 0.75, 0.8)
            .InRoom(0.25);

    private static Mix PenguinPile()
    {
        var mix = new Mix(3.2);
        // Every 0.2 seconds another penguin lands, its cry 0.03 after its thump. Both rise with
        // the pile, the cries from 260 to 470 hertz; the last lands at 1.2, just before the snow,
        // and a higher cry at 1.9 closes the scene.
        for (var i = 0; i < 7; i++)
            mix.Add(Struck.Thump(100 + 12 * i, 0.15), 0.2 * i, 1.1)
                .Add(Creature.Penguin(260 + 35 * i, 0.24), 0.2 * i + 0.03, 0.7);
        return mix.Snow(1.3, 0.7).Add(Creature.Penguin(520, 0.4), 1.9, 0.8).InRoom(0.3);
    }

    private static Mix SleighBells()
    {
        var mix = new Mix(3.2, loops: true);
        // Sixteen steps of 0.2 seconds fill the loop of 3.2 exactly, so the beat goes on across
        // the seam; change the count, the step and the length together. The gains repeat as 1,
        // 0.35, 0.6, 0.35.
        for (var step = 0; step < 16; step++)
            mix.Jingle(
                step * 0.2,
                step % 4 == 0 ? 1
                    : step % 2 == 0 ? 0.6
                    : 0.35
            );
        return mix.InRoom(0.3);
    }

    private static Mix Penguins()
    {
        var mix = new Mix(6, loops: true).AddBed(seconds => Air.Wind(seconds, 800), 0.1);
        // The uneven times keep the colony from sounding like a rhythm. The last cry starts at 5.2
        // and is given at most about 0.45 seconds, so it is over before the loop turns at 6.
        foreach (
            var (at, hertz) in new[]
            {
                (0.3, 320.0),
                (0.9, 270),
                (1.25, 390),
                (2.4, 300),
                (3.3, 420),
                (3.6, 340),
                (4.7, 280),
                (5.2, 360),
            }
        )
            mix.Add(Creature.Penguin(hertz, Wave.Chance(0.2, 0.45)), at, 0.5);
        return mix.InRoom(0.35);
    }
}
