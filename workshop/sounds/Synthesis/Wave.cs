namespace Zipvale.Workshop.Sounds.Synthesis;

/// <summary>One layer of a sound in one channel: a source, then filters and envelopes one after the other.</summary>
public sealed class Wave
{
    public const int Rate = 44100;

    // Seeded for each effect, so that its bytes are always the same. One per thread: effects are made in parallel.
    [ThreadStatic]
    private static Random? _chance;

    private Wave(double[] samples) => Samples = samples;

    public double[] Samples { get; }

    public double Seconds => (double)Samples.Length / Rate;

    public static void Restart(int seed) => _chance = new Random(seed);

    public static double Chance(double from, double to) => from + (to - from) * _chance!.NextDouble();

    public static Wave Noise(double seconds) => Make(seconds, _ => _chance!.NextDouble() * 2 - 1);

    /// <summary>A tone whose harmonics have the given strengths, the first one being the pitch itself.</summary>
    public static Wave Tone(double seconds, Curve hertz, params double[] harmonics)
    {
        var phase = Chance(0, 1);
        return Make(
            seconds,
            t =>
            {
                var pitch = hertz[t];
                phase += pitch / Rate;
                phase -= Math.Floor(phase);
                var sum = 0.0;
                for (var i = 0; i < harmonics.Length && pitch * (i + 1) < 0.45 * Rate; i++)
                    sum += harmonics[i] * Math.Sin(2 * Math.PI * phase * (i + 1));
                return sum;
            }
        );
    }

    /// <summary>A plain tone that starts at zero, for thumps and bubbles.</summary>
    public static Wave Sine(double seconds, Curve hertz)
    {
        var phase = 0.0;
        return Make(seconds, t => Math.Sin(2 * Math.PI * (phase += hertz[t] / Rate)));
    }

    /// <summary>Something struck: each partial has its own multiple of the pitch, strength and decay.</summary>
    public static Wave Struck(
        double seconds,
        double hertz,
        params (double Multiple, double Strength, double Decay)[] partials
    ) =>
        Make(
            seconds,
            t =>
            {
                var sum = 0.0;
                foreach (var (multiple, strength, decay) in partials)
                {
                    if (hertz * multiple < 0.45 * Rate)
                        sum += strength * Math.Exp(-6.9 * t / decay) * Math.Sin(2 * Math.PI * hertz * multiple * t);
                }
                return sum * Math.Min(1, t / 0.001);
            }
        );

    public Wave LowPass(Curve hertz, double resonance = 0.7) => Filter(hertz, resonance, (low, _, _) => low);

    public Wave BandPass(Curve hertz, double resonance = 0.7) => Filter(hertz, resonance, (_, band, _) => band);

    public Wave HighPass(Curve hertz, double resonance = 0.7) => Filter(hertz, resonance, (_, _, high) => high);

    public Wave Times(Curve gain) => Each((sample, t) => sample * gain[t]);

    /// <summary>Soft clipping: rounds the peaks and adds warmth.</summary>
    public Wave Driven(double amount) => Each((sample, _) => Math.Tanh(sample * amount) / Math.Tanh(amount));

    public Wave With(Wave other) => Make(Math.Max(Seconds, other.Seconds), t => At(t) + other.At(t));

    private double At(double t)
    {
        var i = (int)Math.Round(t * Rate);
        return i < Samples.Length ? Samples[i] : 0;
    }

    private static Wave Make(double seconds, Func<double, double> source)
    {
        var samples = new double[(int)Math.Round(seconds * Rate)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = source((double)i / Rate);
        return new Wave(samples);
    }

    private Wave Each(Func<double, double, double> change)
    {
        var samples = new double[Samples.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = change(Samples[i], (double)i / Rate);
        return new Wave(samples);
    }

    // A state-variable filter: its cut-off may move with every sample without a click.
    private Wave Filter(Curve hertz, double resonance, Func<double, double, double, double> output)
    {
        double first = 0,
            second = 0;
        var damping = 1 / resonance;
        return Each(
            (sample, t) =>
            {
                var g = Math.Tan(Math.PI * Math.Clamp(hertz[t], 10, 0.45 * Rate) / Rate);
                var high = (sample - (damping + g) * first - second) / (1 + g * (damping + g));
                var band = g * high + first;
                var low = g * band + second;
                first = g * high + band;
                second = g * band + low;
                return output(low, band * damping, high);
            }
        );
    }
}
