/*
 * Builds the sounds of a village and its animals, each as a recipe that lays short synthesised
 * parts on a Mix at chosen seconds and gains. The list pairs names with functions that return a
 * Mix, so a recipe does its work when its function is called. Mix.Add changes the mix and also
 * returns it, which lets recipes chain calls or drop the result inside a loop. Cuckoo,
 * SnailHiccup, Marbles and Plop write into a mix they are given and leave InRoom to the caller;
 * FlyBys uses them too, so a change to one is heard in both places.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The village, the giant snail, the sheep, the funnel and the moles.</summary>
public static class FunnelTunnel
{
    /// <summary>
    /// Gurgle and Pond are built as loops, so they set Ends: a start of 0.8 s and an end of 1 s,
    /// over which LoopEnds.Split fades the loop in and out. For the three sheep, 270 / hertz gives
    /// 0.9, 1.17 and 0.66 at 300, 230 and 410, so the second argument shrinks as the pitch rises.
    /// </summary>
    public static IEnumerable<Effect> All =>
        [
            new("Cuckoo", -18, () => new Mix(2.4).Cuckoo(0).InRoom(0.5)),
            .. Effect.Each(
                "Sleeper",
                -19,
                Note.Row("C5 D5 E5 F5 G5 A5 B5 C6"),
                hertz => new Mix(2).Add(Struck.Xylophone(hertz)).InRoom(0.25)
            ),
            new("SnailHiccup", -17, () => new Mix(2).SnailHiccup(0).InRoom(0.5, 1.3)),
            new("Ladybirds", -20, Ladybirds),
            new("Bell", -18, () => new Mix(2.8).Add(Struck.BigBell(523, 2.6)).InRoom(0.3)),
            new("Haystack", -18, Haystack),
            new("Hens", -19, Hens),
            .. Effect.Each(
                "Sheep",
                -19,
                [300, 230, 410],
                hertz => new Mix(1.4).Add(Creature.Sheep(hertz, 270 / hertz)).InRoom(0.25)
            ),
            new("SheepJump", -17, SheepJumps),
            new("Marbles", -21, () => new Mix(3).Marbles(0, 2.6).InRoom(0.4)),
            new("Plop", -16, () => new Mix(1.6).Plop(0).InRoom(0.4, 1.3)),
            new("SaucepanMole", -18, SaucepanMole),
            .. Effect.Each("FrogDive", -19, [165, 220, 196, 262], FrogDives),
            new("Cow", -18, () => new Mix(2).Add(Creature.Cow()).Add(Struck.Iron(640, 0.3), 0.2, 0.12).InRoom(0.3)),
            new("Pinwheels", -23, Pinwheels),
            new("Balloons", -21, Balloons),
            new("Gurgle", -22, Gurgle) { Ends = new(0.8, 1) },
            new("Pond", -24, Pond) { Ends = new(0.8, 1) },
        ];

    /// <summary>
    /// The times are offsets from the given start, so the call can sit anywhere in a longer mix.
    /// With a start of 0, the knock falls at 0 and the notes at 0.15, 0.47, 1.0 and 1.32, high
    /// before low in both calls. The mix needs about 1.7 s of room after the start.
    /// </summary>
    internal static Mix Cuckoo(this Mix mix, double at, double gain = 1)
    {
        mix.Add(Struck.Wood(500), at, gain * 0.6);
        for (var call = 0; call < 2; call++)
        {
            mix.Add(Creature.Owl(0.24, 784), at + 0.15 + call * 0.85, gain);
            mix.Add(Creature.Owl(0.34, 659), at + 0.47 + call * 0.85, gain);
        }
        return mix;
    }

    /// <summary>The low voice of a snail as large as a hill, and its small hiccup.</summary>
    internal static Mix SnailHiccup(this Mix mix, double at, double gain = 1) =>
        mix.Add(
                Creature.Call(
                    0.5,
                    Curve.Glide((0, 130), (0.5, 105)),
                    Curve.Line((0, 300), (0.3, 520), (0.5, 330)),
                    900,
                    0.1
                ),
                at,
                gain * 0.5
            )
            .Add(Creature.Call(0.14, Curve.Glide((0, 240), (0.14, 620)), 500, 1500, 0.1), at + 0.56, gain * 1.3)
            .Add(Buttons.Bubble(180, 700, 0.16), at + 0.68, gain * 1.2)
            .Add(Buttons.Bubble(700, 1500, 0.04), at + 1.15, gain * 0.5);

    /// <summary>
    /// Both times are places in the mix, not a start and a length, so the end must lie after the
    /// start. The rumble lasts for the difference, and its envelope gets the same length; change
    /// the two together. The sine moves the centre of the band between 180 and 300.
    /// </summary>
    internal static Mix Marbles(this Mix mix, double from, double to, double gain = 1)
    {
        mix.Add(
            Wave.Noise(to - from)
                .BandPass(new Curve(t => 240 + 60 * Math.Sin(t * 7)), 3)
                .Times(Curve.Hold(0.5, to - from, 0.6)),
            from,
            gain * 1.4
        );
        // Uneven steps keep the clicks from sounding like a machine, so their number differs from
        // span to span. From 0 to 2.6 the last click must start before 2.4, which leaves room for
        // roughly 6 to 20. A span of 0.2 s or less gets the rumble alone.
        for (var at = from; at < to - 0.2; at += Wave.Chance(0.12, 0.4))
            mix.Add(Struck.Glass(Wave.Chance(600, 1300), 0.25), at, gain * Wave.Chance(0.15, 0.5));
        return mix;
    }

    /// <summary>
    /// Each part is scaled by the one gain, which keeps their balance when a caller wants it
    /// quieter: at 0.6, as in the fly-by, the big bubble gets 0.96, the thump 0.6 and the trailing
    /// bubbles 0.24.
    /// </summary>
    internal static Mix Plop(this Mix mix, double at, double gain = 1) =>
        mix.Add(Buttons.Bubble(120, 520, 0.14), at, gain * 1.6)
            .Add(Struck.Thump(90, 0.2), at, gain)
            .Bubbles(at + 0.15, at + 0.7, 7, 400, gain * 0.4);

    /// <summary>Five small riders, one long slide.</summary>
    private static Mix Ladybirds()
    {
        var mix = new Mix(2.4);
        for (var i = 0; i < 5; i++)
        {
            // Gives 720, 790, 860, 930 and 1000, so each rider is higher than the one before. They
            // start 0.16 s apart but call for a whole second, and therefore overlap; the last is
            // done at 1.64.
            var hertz = 720 + 70 * i;
            mix.Add(
                Creature.Call(
                    1,
                    Curve.Glide((0, hertz), (0.3, hertz * 1.3), (1, hertz * 0.8)).Swinging(8, 0.03),
                    420,
                    2500,
                    0.1
                ),
                i * 0.16,
                0.5
            );
        }
        return mix.Add(Air.Whoosh(1.8, 1600, 0.5), 0, 0.6).InRoom(0.3);
    }

    private static Mix Haystack()
    {
        var mix = new Mix(1.6)
            .Add(Struck.Thump(80, 0.25), 0, 1.2)
            .Add(
                Wave.Noise(0.9).BandPass(Curve.Glide((0, 3800), (0.8, 1800)), 0.6).Times(Curve.Pluck(0.02, 0.8)),
                0,
                1.2
            );
        // Scatters 24 dry ticks of 0.03 s over the rustle. Their places are drawn freely, so some
        // may coincide and add up.
        for (var i = 0; i < 24; i++)
            mix.Add(
                Wave.Noise(0.03).HighPass(2500).Times(Curve.Pluck(0.001, 0.025)),
                Wave.Chance(0.05, 0.9),
                Wave.Chance(0.2, 0.8)
            );
        return mix.InRoom(0.25);
    }

    private static Mix Hens()
    {
        var mix = new Mix(2.2);
        foreach (
            var (at, hertz) in new[]
            {
                (0.0, 430.0),
                (0.13, 450),
                (0.26, 440),
                (0.62, 520),
                (0.74, 500),
                (1.12, 400),
                (1.24, 420),
            }
        )
            mix.Add(Creature.Hen(hertz), at, 0.8);
        // The longer cries fill the gaps left between the groups of clucks above: 0.38 follows the
        // cluck at 0.26, 0.86 the one at 0.74, and 1.36 the one at 1.24. Move a group and its cry
        // has to move with it.
        mix.Add(Creature.Hen(620, 0.4), 0.38, 1)
            .Add(Creature.Hen(700, 0.36), 0.86, 0.9)
            .Add(Creature.Hen(560, 0.42), 1.36, 0.9);
        // Scratching under the voices: 22 bursts of 0.05 s, one each 0.07 s, so a gap of 0.02 s
        // keeps them apart.
        for (var at = 0.1; at < 1.6; at += 0.07)
            mix.Add(Wave.Noise(0.05).BandPass(1100, 1).Times(Curve.Hold(0.02, 0.05, 0.02)), at, 0.4);
        return mix.InRoom(0.25);
    }

    /// <summary>The last sheep jumps with a long cry, and lands on something soft.</summary>
    private static Mix SheepJumps() =>
        new Mix(2.4)
            .Add(
                Wave.Tone(0.4, new Curve(t => 210 + 90 * Math.Sin(2 * Math.PI * 11 * t) + 200 * t), 1, 0.4)
                    .Times(Curve.Pluck(0.01, 0.4)),
                0,
                0.6
            )
            .Add(
                Creature.Call(1, Curve.Glide((0, 300), (0.45, 520), (1, 280)).Swinging(8, 0.05), 740, 1850, 0.15),
                0.12,
                1
            )
            .Add(Struck.Thump(90, 0.2), 1.2, 1.2)
            .Add(Creature.Sheep(330, 0.4), 1.45, 0.7)
            .InRoom(0.3);

    /// <summary>The pan on the mole's head spins in the draught, slower and slower.</summary>
    private static Mix SaucepanMole()
    {
        var mix = new Mix(3).Add(Struck.Iron(520, 0.9), 0, 0.7);
        var gap = 0.09;
        // The step first stretches the gap by a tenth and then adds it, so the hits fall at 0.25,
        // 0.349, 0.458 and so on. The whoosh in the body still uses the gap from before the
        // stretch. Twelve hits fit, the last near 2.08, just ahead of the mole's voice at 2.3.
        for (var at = 0.25; at < 2.2; at += gap *= 1.1)
            mix.Add(Struck.Iron(760, 0.25), at, 0.3).Add(Air.Whoosh(gap, 900, 0.5), at, 0.25);
        return mix.Add(Creature.Call(0.3, Curve.Glide((0, 330), (0.3, 560)), 420, 1500, 0.1), 2.3, 0.6).InRoom(0.45);
    }

    /// <summary>
    /// The second croak is 1.4 times as high as the first, for example 231 after 165. The bubble
    /// and the splash come only after both croaks have begun, at 0.55 and 0.57.
    /// </summary>
    private static Mix FrogDives(double hertz) =>
        new Mix(1.8)
            .Add(Creature.Frog(hertz, 0.16), 0, 0.8)
            .Add(Creature.Frog(hertz * 1.4, 0.22), 0.17, 1)
            .Add(Buttons.Bubble(250, 600, 0.08), 0.55, 0.7)
            .Splash(0.57, 0.6, 0.5)
            .InRoom(0.25);

    private static Mix Pinwheels()
    {
        var mix = new Mix(2.2);
        // The sines are worked out once for each burst, so pitch and gain move in 33 small steps,
        // which gives the flutter. The centre climbs from 1500 to 2400 near 0.92 s and comes back
        // to about 1570. The gain swells from 0 to 1 at 0.9 s and sinks again, so there is no hard
        // start or stop.
        for (var at = 0.0; at < 1.8; at += 0.055)
            mix.Add(
                Wave.Noise(0.05).BandPass(1500 + 900 * Math.Sin(at * 1.7), 3).Times(Curve.Hold(0.02, 0.05, 0.02)),
                at,
                Math.Sin(Math.PI * at / 1.8)
            );
        return mix.Sparkle(0.2, 1.6, 6, 0.05).InRoom(0.2);
    }

    private static Mix Balloons()
    {
        var mix = new Mix(2.6);
        for (var i = 0; i < 6; i++)
        {
            // Each bubble slides up from 0.7 of its note and arrives on it, so the six together
            // are heard as a rising tune.
            var hertz = Note.Hertz(new[] { "C5", "E5", "G5", "A5", "C6", "E6" }[i]);
            mix.Add(Buttons.Bubble(hertz * 0.7, hertz, 0.12), i * 0.18, 0.8);
        }
        return mix.Add(Air.Whoosh(2, 1500, 0.6), 0, 0.4).InRoom(0.4);
    }

    /// <summary>
    /// The bed is passed as a function of its length, so the mix decides how many seconds to ask
    /// for. The bubbles are spread from 0 to 5, the whole loop; a new loop length needs the same
    /// change there, or a part would stay bare. The two sines keep the centre of the band between
    /// 160 and 680.
    /// </summary>
    private static Mix Gurgle() =>
        new Mix(5, loops: true)
            .AddBed(
                seconds =>
                    Wave.Noise(seconds)
                        .BandPass(new Curve(t => 420 + 170 * Math.Sin(t * 5.1) + 90 * Math.Sin(t * 12.7)), 2.5),
                1
            )
            .Bubbles(0, 5, 60, 260, 0.5)
            .InRoom(0.5, 1.3);

    private static Mix Pond()
    {
        var mix = new Mix(7, loops: true).AddBed(seconds => Air.Wind(seconds, 1600), 0.12).Bubbles(0, 7, 12, 500, 0.25);
        // Each frog keeps its own pitch and croaks two or three times before another answers. The
        // last croak starts at 6.1, well inside the 7 s loop.
        foreach (
            var (at, hertz) in new[]
            {
                (0.4, 150.0),
                (0.75, 150),
                (1.9, 196),
                (2.2, 196),
                (2.5, 196),
                (4.1, 131),
                (4.6, 131),
                (5.8, 220),
                (6.1, 220),
            }
        )
            mix.Add(Creature.Frog(hertz, 0.24), at, 0.5);
        return mix.InRoom(0.3);
    }
}
