using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The whistles of the trains: each has its own chord, rhythm and temper.</summary>
public static class Whistles
{
    private const double Short = 0.16;
    private const double Long = 0.85;

    public static IEnumerable<Effect> All => [Whistle("Voren", Voren), Whistle("Dumlo", Dumlo)];

    /// <summary>Bright and eager: two hops and a leap.</summary>
    private static Mix Voren()
    {
        var mix = new Mix(2.4);
        Blow(mix, 0, Short, Pipe.Steam, "C5", "E5", "G5");
        Blow(mix, 0.24, Short, Pipe.Steam, "C5", "E5", "G5");
        Blow(mix, 0.48, Long, Pipe.Steam, "C5", "E5", "G5");
        return mix.InRoom(0.35);
    }

    /// <summary>A kettle that comes to the boil, and is surprised by it.</summary>
    private static Mix Dumlo()
    {
        var mix = new Mix(2.6);
        var rise = Curve.Glide((0, Note.Hertz("A5") * 0.94), (0.25, Note.Hertz("A5")), (1.0, Note.Hertz("E6")));
        mix.Add(
            Wave.Tone(1.5, rise.Swinging(7, 0.012, 0.8), 1, 0.16, 0.1, 0.03)
                .Times(Curve.Line((0, 0), (0.3, 0.35), (1, 1), (1.3, 0.9), (1.5, 0)))
        );
        mix.Add(Wave.Noise(1.5).BandPass(rise, 9).Times(Curve.Line((0, 0), (0.1, 1.6), (1, 0.8), (1.5, 0))));
        // The lid rattles before the steam finds the spout.
        for (var at = 0.05; at < 0.75; at += Wave.Chance(0.06, 0.1))
            mix.Add(
                Wave.Struck(0.1, 1900, (1, 0.4, 0.06), (1.58, 0.3, 0.04), (2.3, 0.2, 0.03)),
                at,
                Wave.Chance(0.15, 0.35)
            );
        mix.Add(Buttons.Bubble(700, 1500, 0.06), 1.56, 0.5);
        return mix.InRoom(0.35);
    }

    private static Effect Whistle(string train, Func<Mix> make) => new($"Whistle_{train}", -19, make, InSpace: true);

    /// <summary>Sounds one chord. The pressure builds, so each pipe scoops up to its note, and sags at the end.</summary>
    private static void Blow(Mix mix, double at, double length, Pipe pipe, params string[] notes)
    {
        foreach (var note in notes)
        {
            var hertz = Note.Hertz(note) * Wave.Chance(0.998, 1.002);
            var pitch = Curve
                .Glide(
                    (0, hertz * pipe.Scoop),
                    (pipe.Attack * 1.5, hertz),
                    (length, hertz),
                    (length + 0.14, hertz * 0.93)
                )
                .Swinging(pipe.Flutter, pipe.Depth, 0.3);
            var swell = Curve.Hold(pipe.Attack, length + 0.14, 0.14);
            mix.Add(Wave.Tone(length + 0.14, pitch, pipe.Harmonics).Times(swell), at, 0.5);
            mix.Add(Wave.Noise(length + 0.14).BandPass(pitch, 14).Times(swell), at, pipe.Breath);
        }
        mix.Add(
            Wave.Noise(length + 0.2)
                .HighPass(4200)
                .Times(Curve.Pluck(0.01, 0.12) * 0.5 + Curve.Hold(0.03, length + 0.15, 0.12) * 0.16),
            at,
            pipe.Breath
        );
    }

    private sealed record Pipe(
        double Attack,
        double Scoop,
        double Breath,
        double Flutter,
        double Depth,
        params double[] Harmonics
    )
    {
        public static readonly Pipe Steam = new(0.045, 0.9, 0.8, 5.5, 0.004, 1, 0.34, 0.22, 0.1, 0.05);
    }
}
