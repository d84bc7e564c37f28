/*
 * Builds the sounds heard beside the harbour track, both single events and loops. The internal
 * methods add a sound to any mix from a given second and gain, so that recipes can place and reuse
 * them; the private ones are finished recipes that make their own mix and room. `Effect.All`
 * passes the list through `Beside`, which puts the track's name in front and marks each effect as
 * positional. `Effect.Render` therefore joins the channels of these mixes.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The harbour and its helpful giants.</summary>
public static class DaringDocks
{
    /// <summary>
    /// Names are bare here because `Effect.Beside` adds the prefix: the eight pitches of the buoy
    /// end up as `DaringDocks_Buoy_1` to `DaringDocks_Buoy_8`.
    /// </summary>
    public static IEnumerable<Effect> All =>
        [
            new("Seals", -18, () => new Mix(2.6).Seals(0).InRoom(0.3)),
            new("GullsTakeOff", -19, GullsTakeOff),
            new("CraneSwings", -20, CraneSwings),
            new("RubberDuck", -18, RubberDuck),
            new("Splash", -17, () => new Mix(2).Splash(0, 1.2).InRoom(0.3)),
            new("WhaleTail", -18, WhaleTail),
            new("ConfettiCannon", -16, ConfettiCannon),
            new("Pancake", -18, Pancake),
            new("Lighthouse", -22, Lighthouse),
            new("Foghorn", -18, () => new Mix(3.6).Foghorn(0).InRoom(0.6, 1.3)),
            new("Tugboat", -18, () => new Mix(3).Tugboat(0).InRoom(0.3)),
            .. Effect.Each(
                "Buoy",
                -19,
                Note.Row("G4 A4 B4 C5 D5 E5 F#5 G5"),
                hertz => new Mix(2.4).Add(Struck.BigBell(hertz, 2)).Splash(0, 0.4, 0.15).InRoom(0.25)
            ),
            new("Octopus", -20, Octopus),
            new("Crabs", -18, Crabs),
            new("GullsAndWaves", -23, GullsAndWaves) { Ends = new(1, 1.2) },
            new("Waves", -23, () => new Mix(9, loops: true).AddBed(seconds => Water.Surf(seconds, 4.5)))
            {
                // With `Ends` set, `Effect.Render` also makes a start and an end and gives them
                // the gain found for the loop. Without it, a loop would come out as a single
                // sound.
                Ends = new(1, 1.2),
            },
            new("ShipEngine", -23, ShipEngine) { Ends = new(0.6, 0.8) },
        ];

    internal static Mix Seals(this Mix mix, double at, double gain = 1)
    {
        // A bark lasts 0.28 s and the closest two start 0.32 s apart, so the barks never overlap.
        foreach (var (later, hertz) in new[] { (0.0, 250.0), (0.34, 250), (0.72, 200), (1.08, 300), (1.4, 300) })
            mix.Add(Creature.Seal(hertz), at + later, gain * 0.8);
        // Ten claps, 0.18 s apart, run from 0.1 to 1.72. They keep their own beat against the
        // uneven barks and finish along with them.
        for (var clap = 0; clap < 10; clap++)
            mix.Add(
                Wave.Noise(0.06).BandPass(700, 1).Times(Curve.Pluck(0.002, 0.055)),
                at + 0.1 + clap * 0.18,
                gain * 1.4
            );
        return mix;
    }

    internal static Mix Foghorn(this Mix mix, double at, double gain = 1)
    {
        // Both notes sound together, a fourth apart, so each gets a gain of only 0.35.
        foreach (var (note, length) in new[] { ("A2", 2.2), ("E2", 2.2) })
        {
            // The horn slides up to its note, holds it and sags at the end. These times are
            // written for a length of 2.2, so a new length in the table needs new times here.
            var pitch = Curve.Glide(
                (0, Note.Hertz(note) * 0.92),
                (0.2, Note.Hertz(note)),
                (2, Note.Hertz(note)),
                (2.2, Note.Hertz(note) * 0.9)
            );
            mix.Add(
                Wave.Tone(length, pitch, 1, 0.9, 0.8, 0.6, 0.45, 0.3, 0.2).Times(Curve.Hold(0.2, length, 0.3)),
                at,
                gain * 0.35
            );
        }
        return mix;
    }

    /// <summary>A cheerful toot, and two arches of water to fly through.</summary>
    internal static Mix Tugboat(this Mix mix, double at, double gain = 1)
    {
        // A short toot, 0.1 s of silence, then a long one that ends at 0.76.
        foreach (var (later, length) in new[] { (0.0, 0.16), (0.26, 0.5) })
        {
            foreach (var note in new[] { "D4", "A4" })
                mix.Add(
                    Wave.Tone(length, Note.Hertz(note), 1, 0.7, 0.5, 0.35, 0.2).Times(Curve.Hold(0.03, length, 0.05)),
                    at + later,
                    gain * 0.3
                );
        }
        // The water sets in at 0.6, under the end of the long toot, and runs until 2.5 s after
        // `at`. The caller's mix needs room for that.
        return mix.Add(
                Wave.Noise(1.9)
                    .BandPass(Curve.Glide((0, 900), (0.5, 2600), (1.9, 1200)), 0.8)
                    .Times(Curve.Hold(0.3, 1.9, 0.8)),
                at + 0.6,
                gain * 0.8
            )
            .Bubbles(at + 1, at + 2.3, 14, 600, gain * 0.25);
    }

    /// <summary>
    /// Spreads `count` birds evenly over `spread` seconds, each up to 0.1 s late. A count of zero
    /// adds nothing.
    /// </summary>
    internal static Mix Gulls(this Mix mix, double at, int count, double spread, double gain = 1)
    {
        for (var i = 0; i < count; i++)
        {
            // `spread` is a double, so the division keeps its fraction: three birds over 1.2 s
            // start at 0, 0.4 and 0.8, plus the delay.
            var start = at + spread * i / count + Wave.Chance(0, 0.1);
            // Pitch and side are drawn once per bird, so its three cries, each lower and softer
            // than the one before, belong to one voice in one place.
            var hertz = Wave.Chance(900, 1250);
            var side = Wave.Chance(-0.8, 0.8);
            mix.Add(Creature.Gull(0.42, hertz), start, gain * 0.6, side)
                .Add(Creature.Gull(0.2, hertz * 0.95), start + 0.46, gain * 0.45, side)
                .Add(Creature.Gull(0.18, hertz * 0.92), start + 0.68, gain * 0.35, side);
        }
        return mix;
    }

    private static Mix GullsTakeOff()
    {
        var mix = new Mix(2.8).Gulls(0.1, 3, 1.2);
        // Thirty wing beats fade from a gain of 0.9 to about 0.16. The 2.2 must stay above the
        // loop's end of 1.8, or the gain would drop below zero.
        for (var at = 0.0; at < 1.8; at += 0.062)
            mix.Add(Wave.Noise(0.06).BandPass(800, 1).Times(Curve.Hold(0.02, 0.06, 0.03)), at, 0.9 * (1 - at / 2.2));
        return mix.InRoom(0.25);
    }

    /// <summary>A motor hums, a hinge complains, a bathtub goes by.</summary>
    private static Mix CraneSwings() =>
        new Mix(3.2)
            .Add(
                Wave.Tone(2.6, Curve.Glide((0, 70), (0.5, 118), (2.1, 118), (2.6, 60)), 1, 0.7, 0.6, 0.4, 0.3)
                    .Times(Curve.Hold(0.3, 2.6, 0.4)),
                0,
                0.3
            )
            .Add(
                Wave.Tone(0.7, Curve.Glide((0, 480), (0.4, 720), (0.7, 560)).Swinging(19, 0.06), 1, 0.7, 0.5)
                    .Times(Curve.Hold(0.2, 0.7, 0.2)),
                0.5,
                0.12
            )
            .Add(Air.Whoosh(1.4, 700, 0.6), 1, 0.9)
            .Add(Struck.Iron(240, 0.8), 2.55, 0.5)
            .InRoom(0.3);

    private static Mix RubberDuck()
    {
        var mix = new Mix(1.4);
        foreach (var (at, hertz) in new[] { (0.0, 900.0), (0.32, 1000) })
        {
            // The squeak jumps up and sinks back: 630, 1215 and 720 Hz for the first, a little
            // higher for the second.
            var pitch = Curve.Glide((0, hertz * 0.7), (0.06, hertz * 1.35), (0.22, hertz * 0.8));
            mix.Add(Creature.Call(0.23, pitch, 1300, 2600, 0.08), at, 1);
        }
        return mix.InRoom(0.2);
    }

    private static Mix WhaleTail()
    {
        // The song ends at 1.8 on its highest note, and the tail strikes the water at 1.9.
        var song = Curve.Glide((0, 170), (0.7, 330), (1.2, 230), (1.8, 420)).Swinging(4, 0.01);
        return new Mix(4)
            .Add(Wave.Tone(1.8, song, 1, 0.25, 0.12).Times(Curve.Hold(0.4, 1.8, 0.5)), 0, 0.7)
            .Splash(1.9, 1.8, 0.9)
            .InRoom(0.6, 1.3);
    }

    /// <summary>
    /// The hiss lasts exactly 0.35 s, and thump and blast both start there. Move all three
    /// together.
    /// </summary>
    private static Mix ConfettiCannon() =>
        new Mix(3)
            .Add(Wave.Noise(0.35).HighPass(3500).Times(Curve.Hold(0.05, 0.35, 0.05)), 0, 0.25)
            .Add(Struck.Thump(58, 0.6), 0.35, 1.8)
            .Add(
                Wave.Noise(0.6).BandPass(Curve.Glide((0, 1800), (0.5, 500)), 0.7).Times(Curve.Pluck(0.003, 0.5)),
                0.35,
                1.1
            )
            .Sparkle(0.5, 2, 18, 0.25)
            .InRoom(0.4);

    /// <summary>Up with a slide whistle, a turn, and down on somebody's head.</summary>
    private static Mix Pancake() =>
        new Mix(2)
            .Add(Struck.Iron(430, 0.3), 0, 0.5)
            .Add(Air.SlideWhistle(0.8, Curve.Glide((0, 600), (0.4, 1300), (0.8, 560))), 0.08, 0.5)
            .Add(Wave.Noise(0.14).BandPass(520, 0.9).Times(Curve.Pluck(0.004, 0.13)), 0.95, 2.4)
            .Add(Creature.Seal(150), 1.2, 0.6)
            .InRoom(0.35);

    /// <summary>
    /// The notes are a fifth apart (330 and 495 Hz) and take 1.1 s each to swell and to fade, like
    /// a beam that passes. The sparkle sits around the loudest moment at 1.2 s.
    /// </summary>
    private static Mix Lighthouse() =>
        new Mix(3)
            .Add(Wave.Tone(2.4, 330, 1, 0.2, 0.1).Times(Curve.Hold(1.1, 2.4, 1.1)), 0, 0.4)
            .Add(Wave.Tone(2.4, 495, 1, 0.2, 0.1).Times(Curve.Hold(1.1, 2.4, 1.1)), 0, 0.3)
            .Sparkle(0.8, 1.7, 6, 0.12)
            .InRoom(0.5);

    /// <summary>Eight arms, eight flags.</summary>
    private static Mix Octopus()
    {
        var mix = new Mix(2.6).Bubbles(0, 1.8, 12, 350, 0.35);
        for (var flag = 0; flag < 8; flag++)
        {
            // The snap of each flag is 90 Hz higher than the last, from 900 to 1530.
            mix.Add(Wave.Noise(0.12).BandPass(900 + 90 * flag, 1.4).Times(Curve.Pluck(0.01, 0.11)), 0.2 * flag, 1.2);
            // Dividing by 8.0 keeps the fraction; with a whole 8, all the notes would be 262 Hz.
            // The octave is cut into eight equal steps, so the last flag reaches about 480 Hz and
            // not the octave itself.
            mix.Add(Struck.Marimba(262 * Math.Pow(2, flag / 8.0)), 0.2 * flag, 0.35);
        }
        return mix.InRoom(0.25);
    }

    private static Mix Crabs()
    {
        // The rhythm counts in beats, and the loop below makes each 0.21 s long: beat 3.5 falls at
        // 0.735 s and the last at 1.47.
        var mix = new Mix(2.8);
        (double Beat, double Hertz)[] rhythm =
        [
            (0, 95),
            (1, 140),
            (1.5, 140),
            (2, 95),
            (3, 140),
            (3.5, 170),
            (4, 95),
            (5, 140),
            (5.5, 140),
            (6, 170),
            (6.5, 170),
            (7, 95),
        ];
        // The wood knocks two octaves above the drum, so it follows the tune: 95 Hz gives 380.
        foreach (var (beat, hertz) in rhythm)
            mix.Add(Struck.Thump(hertz, 0.22), beat * 0.21, 1).Add(Struck.Wood(hertz * 4), beat * 0.21, 0.4);
        return mix.InRoom(0.3);
    }

    private static Mix GullsAndWaves()
    {
        // `AddBed` is given a function of the length and not a finished wave, so the mix decides
        // how many seconds of surf to ask for.
        var mix = new Mix(10, loops: true).AddBed(seconds => Water.Surf(seconds, 5), 0.9);
        // The two bells are 4.5 s apart, and 5.5 s across the seam, so the loop does not ring like
        // a clock.
        return mix.Gulls(1, 2, 1.6, 0.35)
            .Gulls(6.2, 1, 1, 0.25)
            .Add(Struck.Bell(1250, 0.6), 4.4, 0.05)
            .Add(Struck.Bell(1180, 0.6), 8.9, 0.04)
            .InRoom(0.25);
    }

    /// <summary>
    /// Eight beats of 0.3 s fill the 2.4 s exactly, and an even number keeps high and low thumps
    /// alternating across the seam. A new tempo needs a new length.
    /// </summary>
    private static Mix ShipEngine()
    {
        var mix = new Mix(2.4, loops: true);
        for (var beat = 0; beat < 8; beat++)
            mix.Add(Struck.Thump(beat % 2 == 0 ? 62 : 74, 0.25), beat * 0.3, 1)
                .Add(Struck.Iron(210, 0.2), beat * 0.3 + 0.15, 0.15);
        return mix.AddBed(seconds => Wave.Noise(seconds).BandPass(170, 1), 0.6).InRoom(0.5, 1.2);
    }
}
