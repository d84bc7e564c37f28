/*
 * Builds the sounds of one scene as a list of effects, each pairing a name and a number with a
 * function that makes its Mix. Such a function opens a Mix of a fixed number of seconds, lays
 * waves into it by start time and gain, and in most cases closes with InRoom. Loops here drop what
 * Add returns, so they rely on Add changing the mix itself. Otters and Snore extend a mix the
 * caller owns and take a start time, which lets one mix hold several of them.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The river, the sleeping giant, and the animals that live on him.</summary>
public static class RoaringFalls
{
    /// <summary>
    /// Each read builds a new list, and the entries carry functions rather than finished mixes. The
    /// four entries that set Ends are exactly those whose mix is made with loops: true, so change
    /// the two together.
    /// </summary>
    public static IEnumerable<Effect> All =>
        [
            new("Otters", -19, () => new Mix(2.2).Otters(0).InRoom(0.25)),
            new("FrogSong", -18, FrogSong),
            new("GiantHum", -18, GiantHum),
            new("Woodpecker", -19, Woodpecker),
            new("OwlFamily", -19, OwlFamily),
            .. Effect.Each("CloudSheep", -20, [330, 280, 400], CloudSheep),
            new("Splash", -15, () => new Mix(3.4).Splash(0, 2.2, 1.2).InRoom(0.4, 1.2)),
            .. Effect.Each("Lily", -19, Note.Row("C3 D3 E3 F3 G3 A3 B3 C4"), LilyPad),
            new("BeaverTail", -18, BeaverTail),
            new("Seesaw", -18, Seesaw),
            new("Herons", -20, Herons),
            new("Geyser", -16, Geyser),
            new("GiantSneeze", -15, () => new Mix(5).Sneeze(0, 105, 1.6).InRoom(0.7, 1.4)),
            new("Reeds", -25, Reeds) { Ends = new(0.8, 1) },
            new("Snoring", -21, () => new Mix(6.4, loops: true).Snore(0).Snore(3.2).InRoom(0.8, 1.4))
            {
                Ends = new(0.8, 1),
            },
            new("Waterfall", -22, Waterfall) { Ends = new(0.8, 1) },
            new("Crickets", -27, Crickets) { Ends = new(0.8, 1) },
        ];

    /// <summary>
    /// Nine knocks 0.17 seconds apart, in threes: beats 0, 3 and 6 are low and loud, the rest
    /// higher and at 0.7. The last starts at 1.36, which leaves the closing call at 1.5 to itself.
    /// </summary>
    internal static Mix Otters(this Mix mix, double at, double gain = 1)
    {
        for (var beat = 0; beat < 9; beat++)
            mix.Add(Struck.Wood(beat % 3 == 0 ? 900 : 1250), at + beat * 0.17, gain * (beat % 3 == 0 ? 1 : 0.7));
        return mix.Add(Creature.Call(0.22, Curve.Glide((0, 900), (0.22, 1400)), 600, 2500, 0.1), at + 1.5, gain * 0.5);
    }

    /// <summary>In with a rattle, out with a whistle: 3.2 seconds of deep sleep.</summary>
    internal static Mix Snore(this Mix mix, double at, double gain = 1)
    {
        // Swings between 0 and 1, 26 times a second. The square narrows each peak and widens the
        // quiet between, so the breath breaks into separate flaps instead of trembling softly.
        var rattle = new Curve(t => Math.Pow(0.5 + 0.5 * Math.Sin(2 * Math.PI * 26 * t), 2));
        var nose = Wave.Noise(1.3)
            .BandPass(Curve.Line((0, 260), (1.3, 420)), 2.5)
            .With(Wave.Noise(1.3).BandPass(1100, 3).Times(0.4));
        mix.Add(nose.Times(rattle * Curve.Hold(0.4, 1.3, 0.1)), at, gain * 2.4);
        // The breath in ends at 1.3, so this breath out waits until 1.5 and lasts to 2.8. The
        // whistle lies inside it, from 1.6 to 2.6, and the rest up to 3.2 is the pause before the
        // next snore.
        mix.Add(
            Wave.Noise(1.3).BandPass(Curve.Glide((0, 900), (1.3, 500)), 1.2).Times(Curve.Hold(0.2, 1.3, 0.8)),
            at + 1.5,
            gain * 0.8
        );
        return mix.Add(
            Wave.Tone(1, Curve.Glide((0, 1150), (1, 780)).Swinging(6, 0.01), 1, 0.05).Times(Curve.Hold(0.2, 1, 0.5)),
            at + 1.6,
            gain * 0.14
        );
    }

    /// <summary>A choir of frogs, somewhere between the reeds.</summary>
    private static Mix FrogSong()
    {
        // Each note is sung twice: at its pitch, and 0.02 seconds later an octave lower and
        // softer. The last croak ends at about 2.27, which leaves the room some time to fade
        // within the 3 seconds.
        var mix = new Mix(3);
        foreach (
            var (at, note, length) in new[]
            {
                (0.0, "G3", 0.2),
                (0.25, "G3", 0.2),
                (0.5, "C4", 0.45),
                (1.05, "B3", 0.2),
                (1.3, "C4", 0.2),
                (1.55, "E4", 0.7),
            }
        )
            mix.Add(Creature.Frog(Note.Hertz(note), length), at, 0.9)
                .Add(Creature.Frog(Note.Hertz(note) / 2, length), at + 0.02, 0.6);
        return mix.InRoom(0.35);
    }

    private static Mix GiantHum()
    {
        var mix = new Mix(3.6);
        // Each length reaches exactly to the next start (0.7, then 1.4), so the hum has no gaps;
        // change both together. Every note slides up from 5% below its pitch in the first 0.12
        // seconds.
        foreach (var (at, note, length) in new[] { (0.0, "C3", 0.7), (0.7, "E3", 0.7), (1.4, "G3", 1.5) })
            mix.Add(
                Creature.Call(
                    length,
                    Curve.Glide((0, Note.Hertz(note) * 0.95), (0.12, Note.Hertz(note))).Swinging(4.5, 0.01, 0.5),
                    300,
                    800,
                    0.05
                ),
                at,
                1
            );
        return mix.InRoom(0.9, 1.4);
    }

    private static Mix Woodpecker()
    {
        var mix = new Mix(2.2);
        foreach (var burst in new[] { 0.0, 0.75 })
        {
            // Within a burst the pitch climbs from 980 to 1120 while the gain falls from 1 to
            // 0.44. The second burst has its last knock at about 1.11, well before the two single
            // knocks that answer.
            for (var knock = 0; knock < 8; knock++)
                mix.Add(Struck.Wood(980 + 20 * knock), burst + knock * 0.052, 1 - 0.08 * knock);
        }
        return mix.Add(Struck.Wood(760), 1.4, 1).Add(Struck.Wood(1100), 1.55, 0.9).InRoom(0.45, 1.2);
    }

    private static Mix OwlFamily() =>
        new Mix(3)
            .Add(Creature.Owl(0.5, 262))
            .Add(Creature.Owl(0.4, 330), 0.6, 0.9)
            .Add(Creature.Owl(0.3, 523), 1.1, 0.8)
            .Add(Creature.Owl(0.22, 659), 1.5, 0.8)
            .InRoom(0.5, 1.2);

    /// <summary>
    /// The puff of noise starts first and the sheep follows 0.1 seconds later. Sparkle starts its
    /// bells before 0.9 and gives them a decay of 0.7, so they fit into the 1.8 seconds.
    /// </summary>
    private static Mix CloudSheep(double hertz) =>
        new Mix(1.8)
            .Add(
                Wave.Noise(0.7).BandPass(Curve.Glide((0, 1300), (0.6, 500)), 0.7).Times(Curve.Pluck(0.02, 0.6)),
                0,
                1.4
            )
            .Add(Creature.Sheep(hertz, 0.55), 0.1, 0.6)
            .Sparkle(0.1, 0.9, 6, 0.1, "C5")
            .InRoom(0.5);

    /// <summary>A lily pad that sinks under the wheel, and croaks a note.</summary>
    private static Mix LilyPad(double hertz) =>
        new Mix(1.4)
            .Add(Creature.Frog(hertz, 0.32))
            .Add(Struck.Marimba(hertz * 2), 0, 0.35)
            .Bubbles(0.15, 0.6, 5, 400, 0.3)
            .InRoom(0.25);

    private static Mix BeaverTail()
    {
        var mix = new Mix(2);
        // One gain drives both the dry slap and its splash, so a softer stroke keeps the same
        // balance between them. At size 0.4 each splash brings (int)5.6 = 5 bubbles.
        foreach (var (at, gain) in new[] { (0.0, 1.0), (0.3, 0.7), (0.45, 0.7), (0.75, 1) })
            mix.Add(Wave.Noise(0.1).BandPass(600, 0.9).Times(Curve.Pluck(0.002, 0.09)), at, 2.2 * gain)
                .Splash(at, 0.4, 0.5 * gain);
        return mix.InRoom(0.3);
    }

    /// <summary>Creak, and two beavers wave from above.</summary>
    private static Mix Seesaw() =>
        new Mix(3)
            .Add(
                Wave.Tone(0.5, Curve.Glide((0, 260), (0.5, 420)).Swinging(21, 0.07), 1, 0.7, 0.5, 0.3)
                    .Times(Curve.Hold(0.1, 0.5, 0.1)),
                0,
                0.2
            )
            .Add(Struck.Thump(85, 0.25), 0.5, 1.3)
            .Add(Struck.Wood(240), 0.5, 1)
            .Add(Air.SlideWhistle(0.7, Curve.Glide((0, 520), (0.7, 1500))), 0.52, 0.4)
            .Add(Creature.Call(0.5, Curve.Glide((0, 500), (0.2, 760), (0.5, 560)), 700, 1900, 0.15), 1.3, 0.5)
            .Add(Creature.Call(0.5, Curve.Glide((0, 600), (0.2, 900), (0.5, 680)), 700, 2000, 0.15), 1.38, 0.45)
            .InRoom(0.35);

    private static Mix Herons()
    {
        var mix = new Mix(2);
        // Each cry drops by a fifth of its pitch while it lasts, the first from 210 to 168.
        foreach (var (at, hertz) in new[] { (0.0, 210.0), (0.35, 230), (0.8, 190) })
            mix.Add(
                Creature.Call(0.26, Curve.Glide((0, hertz), (0.26, hertz * 0.8)), 900, 1700, 0.6).Driven(1.5),
                at,
                0.7
            );
        return mix.InRoom(0.3);
    }

    /// <summary>
    /// The bubbles run until 0.8 and the jet starts at 0.6, so the two overlap and no hole opens
    /// between them. The jet is loudest 0.35 seconds after its start but brightest only at 0.6, and
    /// it is silent again at 3.4.
    /// </summary>
    private static Mix Geyser() =>
        new Mix(4)
            .Bubbles(0, 0.8, 16, 200, 0.6)
            .Add(
                Wave.Noise(2.8)
                    .BandPass(Curve.Glide((0, 350), (0.6, 1900), (2.8, 800)), 0.6)
                    .Times(Curve.Line((0, 0), (0.35, 1), (1.6, 0.8), (2.8, 0))),
                0.6,
                1.6
            )
            .Add(Air.SlideWhistle(1.4, Curve.Glide((0, 300), (1.4, 1200))), 0.7, 0.3)
            .InRoom(0.4, 1.2);

    private static Mix Reeds()
    {
        // The filter wanders between 1700 and 3500 and the gain between 0.2 and 1. Their swings
        // take about 5.7 and 3.7 seconds, so brightness and loudness drift against each other like
        // uneven gusts.
        var mix = new Mix(8, loops: true).AddBed(
            seconds =>
                Wave.Noise(seconds)
                    .BandPass(new Curve(t => 2600 + 900 * Math.Sin(t * 1.1)), 0.8)
                    .Times(new Curve(t => 0.6 + 0.4 * Math.Sin(t * 1.7))),
            0.3
        );
        foreach (var (at, hertz) in new[] { (0.8, 175.0), (1.1, 175), (3.9, 147), (6.0, 196), (6.3, 196) })
            mix.Add(Creature.Frog(hertz, 0.2), at, 0.3);
        return mix.Bubbles(0, 8, 18, 450, 0.2).InRoom(0.25);
    }

    /// <summary>
    /// Three beds share out the spectrum: a rumble around 330, a middle that sways between 1250 and
    /// 1750, and a faint hiss above 4200.
    /// </summary>
    private static Mix Waterfall() =>
        new Mix(6, loops: true)
            .AddBed(seconds => Wave.Noise(seconds).BandPass(330, 0.5), 1)
            .AddBed(seconds => Wave.Noise(seconds).BandPass(new Curve(t => 1500 + 250 * Math.Sin(t * 3.1)), 0.5), 0.6)
            .AddBed(seconds => Wave.Noise(seconds).HighPass(4200), 0.12)
            .Bubbles(0, 6, 50, 350, 0.15);

    private static Mix Crickets()
    {
        var mix = new Mix(6, loops: true);
        // Each period divides the 6 seconds of the loop evenly, giving 8, 6 and 4 chirps, so the
        // rhythm carries on across the seam. A new period must do so too.
        foreach (var (hertz, every, late) in new[] { (4300.0, 0.75, 0.0), (4900, 1.0, 0.3), (3900, 1.5, 0.5) })
        {
            // Rounding before the cast keeps a quotient that lands just under a whole number from
            // losing a chirp.
            for (var chirp = 0; chirp < (int)Math.Round(6 / every); chirp++)
            {
                // A stroke lasts 0.03 seconds and the next starts after 0.042, so 0.012 seconds of
                // silence separate the four.
                for (var stroke = 0; stroke < 4; stroke++)
                    mix.Add(
                        Wave.Sine(0.03, hertz).Times(Curve.Hold(0.01, 0.03, 0.012)),
                        late + chirp * every + stroke * 0.042,
                        0.4
                    );
            }
        }
        return mix.InRoom(0.3);
    }
}
