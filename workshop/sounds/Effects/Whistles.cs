using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The whistles of the trains: each has its own chord, rhythm and temper, and something to smile at.</summary>
public static class Whistles
{
    private const double Short = 0.16;
    private const double Gap = 0.08;
    private const double Long = 0.85;

    public static IEnumerable<Effect> All =>
        [
            Whistle("Voren", Voren),
            Whistle("Peldor", Peldor),
            Whistle("Dumlo", Dumlo),
            Whistle("Roska", Roska),
            Whistle("Tulka", Tulka),
            Whistle("Brannok", Brannok),
            Whistle("Quillo", Quillo),
            Whistle("Winsa", Winsa),
            Whistle("Treva", Treva),
            Whistle("Domarino", Domarino),
            Whistle("Renzu", Renzu),
            Whistle("Plox", Plox),
            Whistle("Soraku", Soraku),
            Whistle("Zibb", Zibb),
            Whistle("Kroven", Kroven),
            Whistle("Orlette", Orlette),
            Whistle("Olka", Olka),
            Whistle("Haldo", Haldo),
        ];

    /// <summary>Two hops and a leap.</summary>
    private static Mix Voren() =>
        new Mix(2.4)
            .Blow(0, Short, Pipe.Steam, "C5", "E5", "G5")
            .Blow(Short + Gap, Short, Pipe.Steam, "C5", "E5", "G5")
            .Blow(2 * (Short + Gap), Long, Pipe.Steam, "C5", "E5", "G5")
            .InRoom(0.35);

    /// <summary>Warm as an oven; at the end a cloud of flour.</summary>
    private static Mix Peldor() =>
        new Mix(2.4)
            .Blow(0, Long, Pipe.Warm, "F4", "A4", "C5")
            .Blow(Long + 0.14, Short, Pipe.Warm, "F4", "A4", "C5")
            .Add(Struck.Thump(120, 0.15), 1.3, 0.9)
            .Add(
                Wave.Noise(0.4).BandPass(Curve.Glide((0, 1500), (0.3, 500)), 0.9).Times(Curve.Pluck(0.02, 0.35)),
                1.3,
                0.9
            )
            .InRoom(0.35);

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
            mix.Add(Struck.Iron(1900, 0.07), at, Wave.Chance(0.08, 0.2));
        return mix.Add(Buttons.Bubble(700, 1500, 0.06), 1.56, 0.5).InRoom(0.35);
    }

    /// <summary>Shivers with joy, and leaves frost in the air.</summary>
    private static Mix Roska()
    {
        var flutter = Pipe.Steam with { Tremble = 13 };
        return new Mix(3)
            .Blow(0, 0.6, flutter, "G4", "B4", "D5")
            .Blow(0.78, Long, flutter, "G4", "B4", "D5")
            .Sparkle(0.7, 2, 9, 0.22, "D6")
            .InRoom(0.4);
    }

    /// <summary>Two notes, a third on top of them, and a giggle, because electricity tickles.</summary>
    private static Mix Tulka()
    {
        var mix = new Mix(2.6)
            .Blow(0, Short, Pipe.Electric, "A4", "C#5")
            .Blow(Short + Gap, 0.7, Pipe.Electric, "A4", "C#5", "E5");
        for (var i = 0; i < 4; i++)
        {
            var pitch = 560 * Math.Pow(1.09, i);
            mix.Add(
                Creature.Call(0.075, Curve.Glide((0, pitch), (0.075, pitch * 1.25)), 520, 2300, 0.15),
                1.12 + i * 0.115,
                0.85
            );
        }
        return mix.InRoom(0.3);
    }

    /// <summary>As deep as the forest, and gentle.</summary>
    private static Mix Brannok() => new Mix(3).Blow(0, 1.35, Pipe.Horn, "A2", "E3", "A3", "C#4").InRoom(0.45, 1.3);

    /// <summary>Three breaths on pan pipes.</summary>
    private static Mix Quillo() =>
        new Mix(2)
            .Blow(0, Short, Pipe.Reed, "D5")
            .Blow(0.26, Short, Pipe.Reed, "A5")
            .Blow(0.52, 0.3, Pipe.Reed, "D5", "A5")
            .InRoom(0.45);

    /// <summary>A breath of fresh air, and the soap bubble it blew.</summary>
    private static Mix Winsa() =>
        new Mix(2.4)
            .Blow(0, Long, Pipe.Steam with { Breath = 1.4 }, "B4", "F#5")
            .Blow(Long + 0.14, Short, Pipe.Steam with { Breath = 1.4 }, "B4", "F#5")
            .Add(Buttons.Bubble(500, 1500, 0.05), 1.42, 1.3)
            .Add(Buttons.Tap(2400), 1.47, 1.4)
            .InRoom(0.35);

    /// <summary>Yodels, and the cowbell answers.</summary>
    private static Mix Treva()
    {
        var mix = new Mix(2.6);
        var yodel = Curve.Glide(
            (0, Note.Hertz("G4")),
            (0.24, Note.Hertz("G4")),
            (0.27, Note.Hertz("E5")),
            (0.95, Note.Hertz("E5")),
            (0.98, Note.Hertz("G4")),
            (1.3, Note.Hertz("G4"))
        );
        mix.Add(Creature.Call(1.3, yodel.Swinging(5.5, 0.012, 0.6), 560, 1500, 0.06), 0, 0.9);
        mix.Add(Wave.Tone(1.3, yodel, 1, 0.3, 0.12).Times(Curve.Hold(0.05, 1.3, 0.1)), 0, 0.5);
        return mix.Add(Struck.Iron(620, 0.35), 1.42, 0.5).Add(Struck.Iron(620, 0.35), 1.62, 0.35).InRoom(0.5, 1.2);
    }

    /// <summary>Sings for the whole harbour: it swells, it trembles, it bows.</summary>
    private static Mix Domarino()
    {
        var mix = new Mix(3.2);
        foreach (var (note, at) in new[] { ("D4", 0.0), ("F#4", 0.08), ("A4", 0.16), ("D5", 0.24) })
        {
            var pitch = Curve.Glide((0, Note.Hertz(note) * 0.94), (0.15, Note.Hertz(note)));
            mix.Add(
                Creature
                    .Call(
                        1.9 - at,
                        pitch.Swinging(5.4, 0.022, 0.9),
                        Curve.Line((0, 380), (1.2, 620)),
                        Curve.Line((0, 850), (1.2, 1050)),
                        0.04
                    )
                    .Times(Curve.Line((0, 0.25), (1.3, 1), (1.9, 0.8))),
                at,
                0.6
            );
        }
        return mix.InRoom(0.6, 1.3);
    }

    /// <summary>A very soft chord with a few sparkles, like starlight.</summary>
    private static Mix Renzu() =>
        new Mix(2.8)
            .Blow(0, Short, Pipe.Soft, "E5", "G#5", "B5", "D#6")
            .Blow(Short + Gap, 1, Pipe.Soft, "E5", "G#5", "B5", "D#6")
            .Sparkle(0.3, 1.6, 6, 0.12, "E6")
            .InRoom(0.6, 1.3);

    /// <summary>A puppy that saw you come home.</summary>
    private static Mix Plox()
    {
        var mix = new Mix(1.6);
        for (var i = 0; i < 4; i++)
        {
            var hertz = Note.Hertz(i % 2 == 0 ? "C6" : "G5");
            var pitch = Curve.Glide((0, hertz * 0.8), (0.04, hertz), (0.12, hertz * 1.03));
            mix.Add(
                Wave.Tone(0.13, pitch, 1, 0.05, 0.35, 0.02, 0.18).Times(Curve.Hold(0.012, 0.13, 0.04)),
                i * 0.17,
                0.8
            );
        }
        // The spring on the roof wobbles on.
        mix.Add(
            Wave.Tone(0.5, new Curve(t => 300 + 120 * Math.Sin(2 * Math.PI * 13 * t)), 1, 0.3)
                .Times(Curve.Pluck(0.01, 0.45)),
            0.7,
            0.25
        );
        return mix.InRoom(0.25);
    }

    /// <summary>Rolls in like a wave, in no hurry.</summary>
    private static Mix Soraku()
    {
        var mix = new Mix(3.2);
        string[] notes = ["Bb4", "D5", "F5", "A5"];
        for (var i = 0; i < notes.Length; i++)
            mix.Blow(0.1 + i * 0.13, 1.35 - i * 0.13, Pipe.Warm, notes[i]);
        return mix.Add(Air.Whoosh(2.2, 1400, 0.35, 0.6), 0, 0.35).Bubbles(0.9, 2, 8, 700, 0.12).InRoom(0.45);
    }

    /// <summary>Three quick notes, and the train is off before anybody said go.</summary>
    private static Mix Zibb()
    {
        var mix = new Mix(1.6);
        string[] notes = ["G5", "B5", "E6"];
        for (var i = 0; i < notes.Length; i++)
            mix.Blow(i * 0.13, 0.07, Pipe.Steam with { Attack = 0.015, Scoop = 0.75 }, notes[i]);
        return mix.Add(Air.Whoosh(0.6, 3800, 0.4, 1), 0.34, 0.5).Sparkle(0.45, 0.9, 6, 0.16, "E6").InRoom(0.3);
    }

    /// <summary>The monster roars, and gets the hiccups.</summary>
    private static Mix Kroven()
    {
        var mix = new Mix(2.6);
        foreach (var note in new[] { "D4", "F4", "Ab4" })
        {
            var pitch = Curve.Glide((0, Note.Hertz(note) * 0.9), (0.1, Note.Hertz(note)), (1, Note.Hertz(note) * 0.97));
            mix.Add(
                Creature
                    .Call(1, pitch, Curve.Line((0, 350), (0.3, 720), (1, 450)), 1150, 0.25)
                    .Times(new Curve(t => 1 + 0.35 * Math.Sin(150 * t))),
                0,
                0.6
            );
        }
        mix.Add(Creature.Call(0.12, Curve.Glide((0, 420), (0.12, 980)), 480, 1900, 0.1), 1.28, 1.4);
        return mix.Add(Buttons.Bubble(600, 1300, 0.05), 1.4, 0.6).InRoom(0.35);
    }

    /// <summary>A music box on a merry-go-round.</summary>
    private static Mix Orlette() =>
        new Mix(3)
            .Run(hertz => Struck.Bell(hertz, 1.2), 0, 0.17, 0.7, "F5", "A5", "C6")
            .Add(Struck.Bell(Note.Hertz("F6"), 1.8), 0.51, 0.8)
            .Add(Struck.Bell(Note.Hertz("F5"), 1.8), 0.51, 0.4)
            .Add(Struck.Bell(Note.Hertz("A5"), 1.8), 0.53, 0.3)
            .InRoom(0.45);

    /// <summary>Ding ding: the bell that warns every bird on the rails.</summary>
    private static Mix Olka()
    {
        var mix = new Mix(2.4);
        for (var i = 0; i < 2; i++)
        {
            mix.Add(Struck.Bell(Note.Hertz("E5"), 1.5), i * 0.28, 0.8);
            mix.Add(Struck.Bell(Note.Hertz("B5"), 1.2), i * 0.28 + 0.004, 0.6);
            mix.Add(Struck.Iron(2600, 0.1), i * 0.28, 0.25);
        }
        return mix.InRoom(0.35);
    }

    /// <summary>A deep horn that sounds twice, so that nobody misses it.</summary>
    private static Mix Haldo() =>
        new Mix(3.6)
            .Blow(0, 0.75, Pipe.Horn, "G3", "D4", "G4", "B4")
            .Blow(1.05, 1, Pipe.Horn, "G3", "D4", "G4", "B4")
            .InRoom(0.5, 1.3);

    private static Effect Whistle(string train, Func<Mix> make) => new($"Whistle_{train}", -18, make, InSpace: true);

    /// <summary>Adds a chord. Its pressure rises and falls, so each pipe starts and ends below its note.</summary>
    private static Mix Blow(this Mix mix, double at, double length, Pipe pipe, params string[] notes)
    {
        var end = length + 0.14;
        var swell = Curve.Hold(pipe.Attack, end, 0.14);
        if (pipe.Tremble > 0)
            swell = swell.Swinging(pipe.Tremble, 0.55);
        foreach (var note in notes)
        {
            // Detuned a little, because no two pipes are alike.
            var hertz = Note.Hertz(note) * Wave.Chance(0.998, 1.002);
            var pitch = Curve
                .Glide((0, hertz * pipe.Scoop), (pipe.Attack * 1.5, hertz), (length, hertz), (end, hertz * 0.93))
                .Swinging(5.5, 0.004, 0.3);
            mix.Add(Wave.Tone(end, pitch, pipe.Harmonics).Times(swell), at, 0.5);
            mix.Add(Wave.Noise(end).BandPass(pitch, 14).Times(swell), at, pipe.Breath * 2);
        }
        var hiss = Curve.Pluck(0.01, 0.12) * 0.5 + Curve.Hold(0.03, end, 0.12) * 0.16;
        return mix.Add(Wave.Noise(end).HighPass(3800).LowPass(8000).Times(hiss), at, pipe.Breath * 0.8);
    }

    private sealed record Pipe(double Attack, double Scoop, double Breath, params double[] Harmonics)
    {
        public static readonly Pipe Steam = new(0.045, 0.9, 0.8, 1, 0.34, 0.22, 0.1, 0.05);
        public static readonly Pipe Warm = new(0.07, 0.92, 0.7, 1, 0.2, 0.06, 0.02);
        public static readonly Pipe Soft = new(0.09, 0.97, 0.5, 1, 0.08);
        public static readonly Pipe Reed = new(0.02, 0.96, 1.6, 1, 0.05, 0.2);
        public static readonly Pipe Horn = new(0.1, 0.9, 0.35, 1, 0.75, 0.6, 0.42, 0.3, 0.2, 0.12, 0.07);
        public static readonly Pipe Electric = new(0.02, 0.97, 0.15, 1, 0.5, 0.62, 0.25, 0.34, 0.12, 0.18);

        /// <summary>How often in a second the breath flutters.</summary>
        public double Tremble { get; init; }
    }
}
