/*
 * Makes struck sounds from a few decaying partials or from shaped noise, and places series of them
 * in a mix. In the partials given to Wave.Struck, the first number is a multiple of the base
 * pitch, the second a strength and the third a decay. The instruments return a single Wave for the
 * caller to place, while Sparkle and Run add to the mix they are given and return it for chaining.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>Things that ring or knock when they are hit.</summary>
public static class Struck
{
    /// <summary>
    /// Higher partials are weaker and die sooner, so the strike is bright and the tail nearly pure:
    /// at the default decay the top one gets only 0.28 seconds.
    /// </summary>
    public static Wave Bell(double hertz, double decay = 1.4) =>
        Wave.Struck(
            decay,
            hertz,
            (1, 1, decay),
            (2.003, 0.55, decay * 0.7),
            (3.01, 0.3, decay * 0.45),
            (4.17, 0.2, decay * 0.3),
            (5.43, 0.12, decay * 0.2)
        );

    /// <summary>A church or ship's bell, with the minor third that makes it sound old.</summary>
    public static Wave BigBell(double hertz, double decay = 3) =>
        Wave.Struck(
            decay,
            hertz,
            (0.5, 0.5, decay),
            (1, 1, decay * 0.8),
            (1.19, 0.5, decay * 0.6),
            (1.5, 0.35, decay * 0.5),
            (2, 0.5, decay * 0.45),
            (2.66, 0.25, decay * 0.25),
            (4.1, 0.15, decay * 0.15)
        );

    /// <summary>
    /// The knock of the mallet follows the note at 2.5 times its pitch; in Marimba it stays at 900
    /// for every note.
    /// </summary>
    public static Wave Xylophone(double hertz) =>
        Wave.Struck(0.8, hertz, (1, 1, 0.7), (3.93, 0.35, 0.2), (9.2, 0.15, 0.08)).With(Wood(hertz * 2.5, 0.3));

    public static Wave Marimba(double hertz) =>
        Wave.Struck(0.9, hertz, (1, 1, 0.8), (3.9, 0.18, 0.15), (10, 0.05, 0.04)).With(Wood(900, 0.12));

    public static Wave Glass(double hertz, double decay = 0.7) =>
        Wave.Struck(
            decay,
            hertz,
            (1, 1, decay),
            (2.32, 0.6, decay * 0.6),
            (4.25, 0.4, decay * 0.35),
            (6.6, 0.2, decay * 0.2)
        );

    public static Wave Wood(double hertz, double strength = 1) =>
        Wave.Struck(0.14, hertz, (1, strength, 0.09), (1.61, strength * 0.5, 0.05), (2.7, strength * 0.3, 0.03));

    /// <summary>Iron on iron: many inharmonic partials.</summary>
    public static Wave Iron(double hertz, double decay = 0.5) =>
        Wave.Struck(
            decay,
            hertz,
            (1, 0.8, decay),
            (1.47, 0.7, decay * 0.8),
            (2.09, 0.6, decay * 0.7),
            (2.83, 0.5, decay * 0.5),
            (3.91, 0.4, decay * 0.35),
            (5.17, 0.3, decay * 0.25)
        );

    /// <summary>A soft drum or a landing: low, round, gone at once.</summary>
    public static Wave Thump(double hertz, double decay = 0.25) =>
        Wave.Sine(decay * 1.2, Curve.Glide((0, hertz * 2.2), (0.05, hertz), (decay, hertz * 0.8)))
            .Times(Curve.Pluck(0.003, decay));

    /// <summary>
    /// A wide hiss gives the crash, and a second, narrow band around 6200 gives it a pitch-like
    /// ring that fades in 70% of the time.
    /// </summary>
    public static Wave Cymbal(double decay) =>
        Wave.Noise(decay)
            .HighPass(3800)
            .Times(Curve.Pluck(0.002, decay))
            .With(Wave.Noise(decay).BandPass(6200, 6).Times(Curve.Pluck(0.004, decay * 0.7)));

    /// <summary>Little bells at random moments, from a scale on which nothing sounds wrong.</summary>
    public static Mix Sparkle(this Mix mix, double from, double to, int count, double gain = 0.25, string lowest = "C6")
    {
        int[] steps = [0, 2, 4, 7, 9, 12, 14, 16, 19];
        for (var i = 0; i < count; i++)
        {
            // The cast drops the fraction, so a draw of 8.7 picks the last index, 8. This needs
            // Chance to stay below its upper bound.
            var step = steps[(int)Wave.Chance(0, steps.Length)];
            // Steps are semitones, and 12.0 keeps the division fractional: step 7 above C6 gives a
            // factor of about 1.498, which is G6.
            var hertz = Note.Hertz(lowest) * Math.Pow(2, step / 12.0);
            // Spread evenly with some freedom: pure chance leaves holes.
            var at = from + (to - from) * (i + Wave.Chance(0, 1)) / count;
            mix.Add(Bell(hertz, 0.7), at, gain * Wave.Chance(0.4, 1), Wave.Chance(-0.8, 0.8));
        }
        return mix;
    }

    /// <summary>Notes one after the other.</summary>
    public static Mix Run(
        this Mix mix,
        Func<double, Wave> instrument,
        double at,
        double apart,
        double gain,
        params string[] notes
    )
    {
        for (var i = 0; i < notes.Length; i++)
        {
            // Spreads the notes from -0.4 to 0.4, so three land at -0.4, 0 and 0.4. A single note
            // goes to the middle, as the formula would divide zero by zero.
            var side = notes.Length == 1 ? 0 : -0.4 + 0.8 * i / (notes.Length - 1);
            mix.Add(instrument(Note.Hertz(notes[i])), at + i * apart, gain, side);
        }
        return mix;
    }
}
