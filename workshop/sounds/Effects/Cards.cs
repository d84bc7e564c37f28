/*
 * Mixes the sounds of cards, from a single flight to the long upgrade. The longer ones are
 * timelines in seconds: noise and sparkles grow towards one moment, where the hit, the bells or
 * the pop are placed. These moments are written into several calls, so a shift of one layer must
 * be made in the others too.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>Cards that fly, land and turn into better ones.</summary>
public static class Cards
{
    public static IEnumerable<Effect> All =>
        [
            new(
                "Card_Moves",
                -21,
                () =>
                    new Mix(1.5)
                        .Add(Air.Whoosh(0.9, 1500, 0.45), 0, 1, Curve.Line((0, -0.6), (0.8, 0.2)))
                        .Add(Struck.Wood(420), 0.85, 0.5)
                        .InRoom(0.3)
            ),
            new("Words_Appear", -19, WordsAppear),
            new("ZVL2_CardUpgrade_Update_Card_Drop", -19, CardDrops),
            new("ZVL2_CardUpgrade_Update_Twinkle_Pop", -20, StarsGather),
            new("ZVL2_CardUpgrade_Update_Evolve", -16, Evolves),
        ];

    /// <summary>A harp, as the words are uncovered from left to right in a second.</summary>
    private static Mix WordsAppear()
    {
        var mix = new Mix(3);
        string[] notes = ["C4", "E4", "G4", "A4", "C5", "E5", "G5", "A5", "C6", "E6", "G6", "A6"];
        for (var i = 0; i < notes.Length; i++)
        {
            var string_ = Wave.Struck(
                1.4,
                Note.Hertz(notes[i]),
                (1, 1, 1.3),
                (2, 0.5, 0.8),
                (3, 0.3, 0.5),
                (4, 0.15, 0.3),
                (5, 0.08, 0.2)
            );
            // Twelve notes start 0.08 seconds apart, the last at 0.88, just before the bell at 1.
            // Since 1.6 * i is computed first, the division is not one of integers; the side runs
            // from -0.8 to about 0.67.
            mix.Add(string_, i * 0.08, 0.45, -0.8 + 1.6 * i / notes.Length);
        }
        return mix.Add(Struck.Bell(Note.Hertz("C7"), 1.4), 1, 0.4, 0.5).Sparkle(0.9, 1.7, 8, 0.16).InRoom(0.45);
    }

    /// <summary>
    /// The whoosh is loudest at about 0.25 seconds and the card lands at 0.33; the soft knock at
    /// 0.46 is its bounce.
    /// </summary>
    private static Mix CardDrops() =>
        new Mix(1.4)
            .Add(Air.Whoosh(0.36, 1500, 0.7), 0, 0.9)
            .Add(Struck.Thump(72, 0.35), 0.33, 1.5)
            .Add(Struck.Wood(330), 0.33, 0.7)
            .Add(Struck.Wood(360), 0.46, 0.25)
            .InRoom(0.35);

    /// <summary>The old card crumbles into stars for four and a half seconds, quicker and quicker, and pops.</summary>
    private static Mix StarsGather()
    {
        var mix = new Mix(6);
        // Five stretches of 0.9 seconds fill the time up to the pop at 4.5. The number passed for
        // each goes 4, 8, 12, 16, 20, and the gain grows from 0.14 to 0.26.
        for (var part = 0; part < 5; part++)
            mix.Sparkle(part * 0.9, (part + 1) * 0.9, 4 + part * 4, 0.14 + part * 0.03, part < 2 ? "G5" : "C6");
        // The noise swells until 4.4 and is cut within a tenth of a second, so that the pop stands
        // out.
        mix.Add(
            Wave.Noise(4.5)
                .BandPass(Curve.Glide((0, 900), (4.5, 5200)), 2)
                .Times(Curve.Line((0, 0), (4.4, 0.6), (4.5, 0))),
            0,
            0.5
        );
        return mix.Add(Buttons.Bubble(320, 1300, 0.07), 4.5, 2.2)
            .Add(Struck.Thump(120, 0.2), 4.5, 1.4)
            .Sparkle(4.5, 5.2, 14, 0.28)
            .InRoom(0.4);
    }

    /// <summary>Light grows for three seconds, pauses for one, and reveals the new card.</summary>
    private static Mix Evolves()
    {
        // Every layer is timed from these two, so the pause can be changed here, as long as the
        // mix of 7.5 seconds still holds the bells after the reveal.
        const double white = 3,
            reveal = 4;
        var mix = new Mix(7.5);
        foreach (
            var (note, side) in new[] { ("C3", 0.0), ("G3", -0.5), ("C4", 0.5), ("E4", -0.3), ("G4", 0.3), ("C5", 0.0) }
        )
        {
            var hertz = Note.Hertz(note);
            // Each voice starts a fourth too low, at three quarters of its pitch, and is in tune
            // only at white: C4 climbs from about 196 to 262 hertz.
            var pitch = Curve.Glide((0, hertz * 0.75), (white, hertz)).Swinging(5, 0.005);
            mix.Add(
                Wave.Tone(reveal + 0.1, pitch, 1, 0.4, 0.25, 0.15)
                    .Times(Curve.Line((0, 0), (white, 0.9), (reveal, 0.35), (reveal + 0.1, 0))),
                0,
                0.16,
                side
            );
            // The bell rings an octave above its voice and on the same side, and takes over while
            // the voice fades in its last tenth of a second.
            mix.Add(Struck.BigBell(hertz * 2, 3), reveal, 0.3, side);
        }
        mix.Add(
            Wave.Noise(white + 0.2)
                .BandPass(Curve.Glide((0, 400), (white, 6500)), 1)
                .Times(Curve.Line((0, 0), (white, 0.9), (white + 0.2, 0))),
            0,
            0.5
        );
        // Quiet sparkles keep the pause from falling silent while the chord sinks.
        mix.Sparkle(white, reveal, 12, 0.12, "G6");
        mix.Add(Struck.Thump(55, 0.8), reveal, 1.8).Add(Struck.Cymbal(2.4), reveal, 0.4);
        return mix.Sparkle(reveal, reveal + 2, 30, 0.25).InRoom(0.6, 1.3);
    }
}
