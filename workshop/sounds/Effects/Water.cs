/*
 * Makes water from short rising tones and filtered noise. Splash joins a thump, a burst of spray
 * and a cloud from Bubbles, which scatters many a Drop at random; both add to the given mix and
 * return it. Surf instead returns one long Wave, shaped by Swell.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>Drops, splashes and streams: all water is bubbles and spray.</summary>
public static class Water
{
    /// <summary>A short tone that rises, like that of a bubble as it closes.</summary>
    public static Wave Drop(double hertz, double seconds = 0.09) =>
        Wave.Sine(seconds * 1.5, Curve.Glide((0, hertz), (seconds, hertz * 1.9)))
            .Times(Curve.Pluck(0.003, seconds * 1.3));

    /// <summary>
    /// A larger size sounds lower and longer: 2.2 gives a thump at about 68 and 30 bubbles. Size
    /// must be above zero because pitches divide by it, and below 0.25 the thump's decay would fall
    /// before the 0.05 point of its glide.
    /// </summary>
    public static Mix Splash(this Mix mix, double at, double size, double gain = 1, double side = 0)
    {
        mix.Add(Struck.Thump(150 / size, 0.2 * size), at, gain * 0.7, side);
        mix.Add(
            Wave.Noise(0.9 * size)
                .BandPass(Curve.Glide((0, 2400), (0.5 * size, 900)), 0.7)
                .Times(Curve.Pluck(0.012, 0.7 * size)),
            at,
            gain,
            side
        );
        return mix.Bubbles(at + 0.08 * size, at + 0.9 * size, (int)(14 * size), 500 / size, gain * 0.35, side);
    }

    public static Mix Bubbles(
        this Mix mix,
        double from,
        double to,
        int count,
        double hertz,
        double gain = 0.3,
        double side = 0
    )
    {
        for (var i = 0; i < count; i++)
        {
            // The random exponent spreads pitches evenly by octave, from hertz up to four times
            // that.
            mix.Add(
                Drop(hertz * Math.Pow(2, Wave.Chance(0, 2)), Wave.Chance(0.03, 0.1)),
                Wave.Chance(from, to),
                gain * Wave.Chance(0.3, 1),
                Math.Clamp(side + Wave.Chance(-0.5, 0.5), -1, 1)
            );
        }
        return mix;
    }

    /// <summary>Waves that come and draw back over pebbles.</summary>
    public static Wave Surf(double seconds, double every) =>
        Wave.Noise(seconds)
            .BandPass(new Curve(t => 500 + 900 * Swell(t / every)), 0.5)
            .Times(new Curve(t => 0.15 + Swell(t / every)));

    // Quick to rise, slow to fall.
    private static double Swell(double waves)
    {
        var share = waves - Math.Floor(waves);
        // Both branches give 1 at 0.3, and the wave starts and ends at 0, so nothing jumps.
        return share < 0.3
            ? Math.Pow(Math.Sin(Math.PI / 2 * share / 0.3), 2)
            : Math.Pow(Math.Cos(Math.PI / 2 * (share - 0.3) / 0.7), 2);
    }
}
