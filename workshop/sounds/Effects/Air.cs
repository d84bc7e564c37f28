using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>Wind, steam and things that fly past.</summary>
public static class Air
{
    /// <summary>Something flies past: its pitch rises until it is nearest, and falls again.</summary>
    public static Wave Whoosh(double seconds, double hertz, double near = 0.5, double sharpness = 1.6)
    {
        var passing = seconds * near;
        var pitch = Curve.Glide((0, hertz * 0.4), (passing, hertz), (seconds, hertz * 0.35));
        var loud = new Curve(t =>
        {
            var share = t < passing ? t / passing : (seconds - t) / (seconds - passing);
            return share * share * (3 - 2 * share);
        });
        return Wave.Noise(seconds).BandPass(pitch, sharpness).Times(loud * 2);
    }

    public static Wave Steam(double seconds, double hertz = 4500) =>
        Wave.Noise(seconds)
            .HighPass(hertz * 0.6)
            .LowPass(Curve.Glide((0, hertz * 2.4), (seconds, hertz)))
            .Times(Curve.Pluck(0.02, seconds));

    /// <summary>Wind that wanders: two bands of noise, each with its own slow gusts.</summary>
    public static Wave Wind(double seconds, double hertz, double sharpness = 1.2)
    {
        Wave Band(double middle, double pace) =>
            Wave.Noise(seconds)
                .BandPass(
                    new Curve(t => middle * Math.Pow(2, 0.35 * Math.Sin(t * pace) + 0.2 * Math.Sin(t * pace * 2.3))),
                    sharpness
                )
                .Times(new Curve(t => 1 + 0.3 * Math.Sin(t * pace * 1.7)));
        return Band(hertz, 1.3).With(Band(hertz * 2.3, 1.9).Times(0.5));
    }

    /// <summary>The toy that everybody can play: a whistle with a slide.</summary>
    public static Wave SlideWhistle(double seconds, Curve hertz) =>
        Wave.Tone(seconds, hertz.Swinging(6, 0.01, seconds), 1, 0.08, 0.12, 0.02)
            .With(Wave.Noise(seconds).BandPass(hertz, 10).Times(0.35))
            .Times(Curve.Hold(0.03, seconds, 0.06));
}
