using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>Single strokes of an engine, played in time with its wheels. The first of four is the strongest.</summary>
public static class Chuffs
{
    public static IEnumerable<Effect> All =>
        from size in new[] { Size.Small, Size.Medium, Size.Large }
        from beat in Enumerable.Range(0, 4)
        select new Effect($"Chuff_{size}_{beat + 1}", beat == 0 ? -23 : -26, () => Stroke(size, beat), InSpace: true);

    public enum Size
    {
        Small,
        Medium,
        Large,
    }

    private static Mix Stroke(Size size, int beat) =>
        new Mix(0.6).Add(Puff(size, beat)).Add(Thump(size, beat), 0, beat == 0 ? 0.9 : 0.6).InRoom(0.25, 0.7);

    /// <summary>Steam pushed up the chimney: it starts bright and closes like a mouth saying "chuff".</summary>
    public static Wave Puff(Size size, int beat)
    {
        var chimney = size switch
        {
            Size.Small => 1500,
            Size.Medium => 1000,
            _ => 640,
        };
        // No two strokes of an engine are alike: each of the four has its own vowel.
        var vowel =
            chimney
            * (
                beat switch
                {
                    0 => 1.12,
                    1 => 0.94,
                    2 => 1.04,
                    _ => 0.88,
                }
            );
        var length = size switch
        {
            Size.Small => 0.17,
            Size.Medium => 0.22,
            _ => 0.3,
        };
        var noise = Wave.Noise(length * 1.6);
        var body = noise.BandPass(Curve.Glide((0, vowel * 1.7), (length * 0.5, vowel), (length, vowel * 0.55)), 2.2);
        var steam = noise.HighPass(3500).LowPass(Curve.Glide((0, 11000), (length, 4500)));
        return body.Times(Curve.Pluck(0.012, length) * 2.2).With(steam.Times(Curve.Pluck(0.006, length * 0.8) * 0.22));
    }

    private static Wave Thump(Size size, int beat)
    {
        var pitch = size switch
        {
            Size.Small => 120,
            Size.Medium => 92,
            _ => 70,
        };
        return Wave.Sine(0.2, Curve.Glide((0, pitch * 1.8), (0.05, pitch)))
            .Times(Curve.Pluck(0.004, beat == 0 ? 0.16 : 0.1));
    }
}
