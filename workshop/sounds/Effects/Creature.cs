/*
 * Makes animal voices out of a rich tone and some noise, shaped by moving resonances. Most animals
 * are a set of curves handed to `Call`, which does the shaping; some then pulse or roughen the
 * result. `Owl` goes its own way with an almost pure tone. They return a bare `Wave` for a recipe
 * to place, while `Sneeze` adds several sounds to a mix itself.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>Animal voices: a buzzing throat behind a mouth that opens and closes.</summary>
public static class Creature
{
    /// <summary>
    /// The strength of each partial: 1, 0.54 ... down to 0.05 for the 28th. The calls share this
    /// one array, so nothing may write to it.
    /// </summary>
    private static readonly double[] Throat = [.. Enumerable.Range(1, 28).Select(n => 1 / Math.Pow(n, 0.9))];

    /// <param name="mouth">The resonance that opens the mouth: 300 Hz is shut, 900 Hz wide open.</param>
    /// <param name="tongue">The resonance that tells "oh" (900 Hz) from "ee" (2300 Hz).</param>
    public static Wave Call(double seconds, Curve pitch, Curve mouth, Curve tongue, double breath = 0.1)
    {
        // Strays at most 1.4% from the pitch. The two swings meet again only after 2π seconds, so
        // a held note does not seem to repeat itself.
        var wobble = new Curve(t => 1 + 0.008 * Math.Sin(t * 71) + 0.006 * Math.Sin(t * 113));
        // The breath joins before the filters, so the mouth colours it like the voice.
        var voice = Wave.Tone(seconds, pitch * wobble, Throat).With(Wave.Noise(seconds).Times(breath * 3));
        // The three resonances each filter the whole `voice` side by side. In a chain, each would
        // remove what the next one needs.
        return voice
            .BandPass(mouth, 5)
            .With(voice.BandPass(tongue, 8).Times(0.7))
            .With(voice.BandPass(tongue * 1.55, 9).Times(0.35))
            .Times(Curve.Hold(0.03, seconds, 0.08));
    }

    /// <summary>
    /// The loudness trembles 7.5 times a second between 0.55 and 1.45, at the same rate as the
    /// pitch, which makes the bleat.
    /// </summary>
    public static Wave Sheep(double hertz = 290, double seconds = 0.9) =>
        Call(
                seconds,
                Curve.Glide((0, hertz * 0.9), (0.12, hertz * 1.1), (seconds, hertz * 0.85)).Swinging(7.5, 0.05),
                Curve.Line((0, 280), (0.1, 760), (seconds, 640)),
                Curve.Line((0, 1200), (0.12, 1850), (seconds, 1700)),
                0.16
            )
            .Times(new Curve(t => 1 + 0.45 * Math.Sin(2 * Math.PI * 7.5 * t)));

    public static Wave Cow() =>
        Call(
            1.5,
            Curve.Glide((0, 105), (0.4, 150), (1.0, 146), (1.5, 95)),
            Curve.Line((0, 240), (0.35, 480), (1.1, 460), (1.5, 260)),
            Curve.Line((0, 650), (0.4, 980), (1.1, 900), (1.5, 650)),
            0.06
        );

    /// <summary>Croaks on a note: the throat opens thirty times a second, and the sac rings in between.</summary>
    public static Wave Frog(double hertz, double seconds = 0.3) =>
        Call(
                seconds,
                hertz,
                Curve.Line((0, 420), (seconds * 0.6, 760), (seconds, 600)),
                Curve.Line((0, 1100), (seconds, 1600)),
                0.08
            )
            .Times(new Curve(t => Math.Pow(0.5 + 0.5 * Math.Cos(2 * Math.PI * 31 * t), 2) * 1.8));

    /// <summary>
    /// The times are shares of `seconds`, so a longer cluck keeps its shape.
    /// </summary>
    public static Wave Hen(double hertz, double seconds = 0.11) =>
        Call(
            seconds,
            Curve.Glide((0, hertz * 0.8), (seconds * 0.4, hertz * 1.15), (seconds, hertz * 0.8)),
            850,
            1900,
            0.12
        );

    /// <summary>
    /// A breath of 0.5 becomes a noise gain of 1.5 in `Call`, which makes the bark hoarse.
    /// </summary>
    public static Wave Seal(double hertz = 240) =>
        Call(
                0.28,
                Curve.Glide((0, hertz * 1.3), (0.08, hertz), (0.28, hertz * 0.75)),
                Curve.Line((0, 380), (0.08, 720), (0.28, 420)),
                1150,
                0.5
            )
            .Driven(2);

    /// <summary>
    /// The mouth lies far above the usual 300 to 900 Hz because the pitch itself climbs to 1365 Hz,
    /// and a tone has nothing below its pitch for a low resonance to pass.
    /// </summary>
    public static Wave Gull(double seconds, double hertz = 1050) =>
        Call(
            seconds,
            Curve.Glide((0, hertz * 0.85), (seconds * 0.3, hertz * 1.3), (seconds, hertz * 0.8)),
            Curve.Glide((0, 1200), (seconds * 0.3, 1900), (seconds, 1300)),
            3000,
            0.08
        );

    public static Wave Owl(double seconds, double hertz = 330) =>
        Wave.Tone(
                seconds,
                Curve.Glide((0, hertz * 0.92), (seconds * 0.3, hertz), (seconds, hertz * 0.94)),
                1,
                0.12,
                0.04
            )
            .With(Wave.Noise(seconds).BandPass(hertz * 1.5, 3).Times(0.12))
            .Times(Curve.Hold(0.06, seconds, 0.1));

    /// <summary>
    /// Pulses 24 times a second between 0.2 and 1, about eight times in the default length.
    /// </summary>
    public static Wave Penguin(double hertz, double seconds = 0.35) =>
        Call(seconds, Curve.Glide((0, hertz * 0.8), (seconds * 0.5, hertz * 1.2), (seconds, hertz)), 620, 1350, 0.14)
            .Times(new Curve(t => 0.6 + 0.4 * Math.Cos(2 * Math.PI * 24 * t)));

    /// <summary>"Ah, ah", ever higher, and then everything at once.</summary>
    public static Mix Sneeze(this Mix mix, double at, double hertz, double size, double gain = 1)
    {
        // `size` must be above zero. Size 4 halves the resonances to 380 Hz and makes the breaths
        // and the burst four times as long; the pitch is left to `hertz`.
        var mouth = 760 / Math.Sqrt(size);
        mix.Add(
            Call(0.4 * size, Curve.Glide((0, hertz), (0.4 * size, hertz * 1.25)), mouth, mouth * 1.8, 0.3),
            at,
            gain * 0.5
        );
        // Picks up at 1.25 times the pitch, where the first "ah" stopped.
        mix.Add(
            Call(0.5 * size, Curve.Glide((0, hertz * 1.25), (0.5 * size, hertz * 1.7)), mouth, mouth * 1.8, 0.3),
            at + 0.55 * size,
            gain * 0.6
        );
        // For size 1 the breaths start at 0 and 0.55, and the burst comes at 1.25, after a pause
        // of 0.2 s.
        var burst = at + 1.25 * size;
        mix.Add(
            Wave.Noise(0.8 * size)
                .BandPass(Curve.Glide((0, 3600), (0.7 * size, 700)), 0.8)
                .Times(Curve.Pluck(0.01, 0.7 * size)),
            burst,
            gain * 1.5
        );
        mix.Add(
            Call(0.45 * size, Curve.Glide((0, hertz * 1.8), (0.4 * size, hertz * 0.8)), 340, 900, 0.3),
            burst + 0.05,
            gain * 0.8
        );
        return mix.Add(Struck.Thump(70 / Math.Sqrt(size), 0.3), burst, gain);
    }
}
