namespace Zipvale.Workshop.Sounds.Synthesis;

/// <summary>A value that changes over the seconds of a sound: a pitch, a filter's cut-off, a gain.</summary>
public sealed class Curve(Func<double, double> at)
{
    public double this[double seconds] => at(seconds);

    public static implicit operator Curve(double value) => new(_ => value);

    /// <summary>Straight lines from point to point, and constant before the first and after the last.</summary>
    public static Curve Line(params (double Seconds, double Value)[] points) =>
        new(t => Between(points, t, (a, b, share) => a + (b - a) * share));

    /// <summary>For pitches: eases from point to point on a logarithmic scale. All values must be above 0.</summary>
    public static Curve Glide(params (double Seconds, double Value)[] points) =>
        new(t => Between(points, t, (a, b, share) => a * Math.Pow(b / a, Ease(share))));

    /// <summary>Rises within the attack and falls to a thousandth within the decay, like most struck sounds.</summary>
    public static Curve Pluck(double attack, double decay) =>
        new(t => t < attack ? t / attack : Math.Exp(-6.9 * (t - attack) / decay));

    /// <summary>Eases in, holds, and eases out to end at the length.</summary>
    public static Curve Hold(double attack, double length, double release) =>
        new(t => Ease(t / attack) * Ease((length - t) / release));

    public static Curve operator *(Curve a, Curve b) => new(t => a[t] * b[t]);

    public static Curve operator +(Curve a, Curve b) => new(t => a[t] + b[t]);

    /// <summary>Adds vibrato to a pitch or tremolo to a gain. The value swings by the share `depth`.</summary>
    public Curve Swinging(double timesASecond, double depth, double from = 0) =>
        new(t =>
            at(t) * (1 + depth * Math.Min(1, t / Math.Max(from, 1e-9)) * Math.Sin(2 * Math.PI * timesASecond * t))
        );

    private static double Ease(double share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }

    private static double Between(
        (double Seconds, double Value)[] points,
        double t,
        Func<double, double, double, double> blend
    )
    {
        if (t <= points[0].Seconds)
            return points[0].Value;
        for (var i = 1; i < points.Length; i++)
        {
            var (from, to) = (points[i - 1], points[i]);
            if (t < to.Seconds)
                return blend(from.Value, to.Value, (t - from.Seconds) / (to.Seconds - from.Seconds));
        }
        return points[^1].Value;
    }
}
