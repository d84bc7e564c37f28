/*
 * Builds the sounds of a race, from two trains meeting on the versus screen to the finish and the
 * winner's exit, along with a level crossing. The list ties each name to a recipe; Lamp, Flip and
 * Arm take arguments, and Lamp and Flip each serve several names. A recipe fills a Mix of fixed
 * length, mostly in loops that work out time, gain and side from a counter, and applies InRoom
 * last. Cheer is the exception: it adds voices to a mix that FinishLine or Celebration is still
 * filling, and leaves InRoom to them.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>From the versus screen through countdown, laps and tricks to the finish.</summary>
public static class Race
{
    /// <summary>
    /// Lamp is run for each of the seven notes. The three flips differ in the number of turns,
    /// which matches the number in the name, and in the curve of the whistle.
    /// </summary>
    public static IEnumerable<Effect> All =>
        [
            new("Versus_Trains", -17, Versus),
            new("Countdown", -18, Countdown),
            .. Effect.Each("ZVL2_IG_StartBoostLight", -19, Note.Row("C5 D5 E5 G5 A5 C6 E6"), Lamp),
            new("ZVL2_IG_BoostReady", -18, BoostReady),
            new(
                "ZVL2_IG_Lap",
                -18,
                () => new Mix(2).Add(Struck.Bell(784, 1.4)).Add(Struck.Bell(1047, 1.5), 0.16).InRoom(0.35)
            ),
            new("ZVL2_IG_LastLap", -17, LastLap),
            new("ZVL2_IG_FlipWhoosh_1", -17, () => Flip(Curve.Glide((0, 440), (0.45, 1320)), 1), InSpace: true),
            new(
                "ZVL2_IG_FlipWhoosh_2",
                -17,
                () => Flip(Curve.Glide((0, 1400), (0.3, 700), (0.6, 1560)), 2),
                InSpace: true
            ),
            new(
                "ZVL2_IG_FlipWhoosh_3",
                -17,
                () => Flip(Curve.Glide((0, 520), (0.6, 1660)).Swinging(5, 0.16), 3),
                InSpace: true
            ),
            new("ZVL2_IG_EndOfRaceWin", -15, FinishLine),
            new("ZVL2_IG_EndOfRaceCelebration", -20, Celebration),
            new("ZVL2_IG_CharWins", -18, NameAppears),
            new("ZVL2_TrainLeave_RaceEnd", -18, TrainLeaves),
            new("Crossing_Bell", -21, CrossingBell, InSpace: true),
            new("Crossing_Arm", -21, () => Arm(400, 620), InSpace: true),
        ];

    /// <summary>Both trains roll in for 0.7 s, meet, throw their signs up, and the letters shake.</summary>
    private static Mix Versus()
    {
        // The moment the trains meet. Puffs and whooshes run up to it, and thump, cymbal and stars
        // start from it, but the signs and the shaking letters further down have times of their
        // own and do not move along.
        const double meet = 0.7;
        var mix = new Mix(3);
        for (var beat = 0; beat < 6; beat++)
        {
            // Brings the puffs closer together as the trains near: about 0, 0.16, 0.30, 0.43, 0.55
            // and 0.64. The 6.0 matters, because beat / 6 would be a whole-number division that
            // gives 0 for each beat and puts all six puffs at the start.
            var at = meet * (1 - Math.Pow(1 - beat / 6.0, 1.4));
            // The medium train moves in from -0.9 to -0.3 and the small one from 0.9 to 0.3, 0.04
            // s behind, so their puffs do not merge. The remainder keeps the puff's number between
            // 0 and 3.
            mix.Add(Chuffs.Puff(Chuffs.Size.Medium, beat % 4), at, 0.5, -0.9 + 0.12 * beat);
            mix.Add(Chuffs.Puff(Chuffs.Size.Small, beat % 4), at + 0.04, 0.5, 0.9 - 0.12 * beat);
        }
        mix.Add(Air.Whoosh(1, 1800, 0.7), 0, 0.7, Curve.Line((0, -1), (meet, 0)))
            .Add(Air.Whoosh(1, 2200, 0.7), 0, 0.7, Curve.Line((0, 1), (meet, 0)));
        mix.Add(Struck.Thump(70, 0.5), meet, 1.6)
            .Add(Struck.Cymbal(1.2), meet, 0.35)
            .Sparkle(meet, meet + 0.8, 10, 0.22);
        // Each sign is a bubble that flies up and a knock 0.1 s later on the same side, first one
        // side, then the other, then the middle.
        foreach (var (at, side) in new[] { (1.1, -0.6), (1.2, 0.6), (1.32, 0.0) })
            mix.Add(Buttons.Bubble(330, 880, 0.08), at, 0.7, side).Add(Struck.Wood(700), at + 0.1, 0.4, side);
        mix.Add(
            Wave.Tone(0.7, new Curve(t => 190 + 60 * Math.Sin(2 * Math.PI * 11 * t)), 1, 0.5, 0.2)
                .Times(Curve.Pluck(0.01, 0.65)),
            1.06,
            0.35
        );
        return mix.InRoom(0.35);
    }

    /// <summary>Three knocks on a bell, a second apart, and the horn that lets everybody go.</summary>
    private static Mix Countdown()
    {
        var mix = new Mix(4.6);
        // The counter doubles as the time in seconds, so the knocks fall at 0, 1 and 2. The horn's
        // 3 below is written out and has to follow if a knock is added.
        for (var i = 0; i < 3; i++)
            mix.Add(Struck.Marimba(392), i, 1).Add(Struck.Bell(784, 0.8), i, 0.35).Add(Struck.Thump(90, 0.2), i, 0.7);
        foreach (var note in new[] { "G4", "C5", "E5", "G5" })
        {
            // Each horn note starts 7 percent flat and reaches its pitch in 0.05 s, like a horn
            // that has to find its breath. The four notes sound together, hence the modest gain
            // for each.
            var pitch = Curve.Glide((0, Note.Hertz(note) * 0.93), (0.05, Note.Hertz(note)));
            mix.Add(Wave.Tone(0.9, pitch, 1, 0.5, 0.35, 0.2, 0.1).Times(Curve.Hold(0.03, 0.85, 0.3)), 3, 0.32);
        }
        return mix.Add(Struck.Cymbal(1.1), 3, 0.3).Add(Struck.Thump(70, 0.4), 3, 1.3).InRoom(0.35);
    }

    /// <summary>A lamp on the rev meter lights up; together they are a scale, and the last one glitters.</summary>
    private static Mix Lamp(double hertz)
    {
        var mix = new Mix(1.4)
            .Add(Buttons.Tap(2000), 0, 0.7)
            .Add(Struck.Bell(hertz, 0.9), 0.005, 0.7)
            .Add(Struck.Marimba(hertz / 2), 0, 0.6);
        // Of the seven notes in the list only E6 lies above C6, so only the last lamp glitters. C6
        // itself fails the strict comparison, and any higher note added to the row would glitter
        // too.
        if (hertz > Note.Hertz("C6"))
            mix.Sparkle(0.05, 0.6, 8, 0.25);
        return mix.InRoom(0.3);
    }

    /// <summary>The boost button's gates slide apart in a quarter of a second. Behind them, an engine purrs.</summary>
    private static Mix BoostReady() =>
        new Mix(1.8)
            .Add(
                Wave.Noise(0.24).BandPass(Curve.Glide((0, 600), (0.24, 2400)), 2).Times(Curve.Hold(0.1, 0.24, 0.05)),
                0,
                0.8
            )
            .Add(Struck.Iron(520, 0.2), 0.22, 0.3, -0.6)
            .Add(Struck.Iron(560, 0.2), 0.23, 0.3, 0.6)
            .Add(Struck.Bell(Note.Hertz("G5"), 1), 0.24, 0.6)
            .Add(Struck.Bell(Note.Hertz("D6"), 1.2), 0.36, 0.7)
            .Add(
                Wave.Tone(1, Curve.Glide((0, 90), (0.5, 150)), 1, 0.6, 0.4).Times(Curve.Hold(0.2, 0.95, 0.6)),
                0.2,
                0.3
            )
            .InRoom(0.3);

    private static Mix LastLap()
    {
        var mix = new Mix(2.6);
        // Two bells of nearly the same pitch take turns on either side, 0.11 s apart, so it rings
        // like an alarm. Each rings far longer than the step and blends with the next. The first
        // stroke is louder, to catch the ear.
        for (var i = 0; i < 8; i++)
            mix.Add(Struck.Bell(i % 2 == 0 ? 988 : 1010, 1.1), i * 0.11, i == 0 ? 0.8 : 0.55, i % 2 == 0 ? -0.2 : 0.2)
                .Add(Struck.Iron(3100, 0.05), i * 0.11, 0.12);
        return mix.InRoom(0.35);
    }

    /// <summary>One swish for each turn of the train, and a slide whistle.</summary>
    private static Mix Flip(Curve whistle, int turns)
    {
        var mix = new Mix(1.5);
        // Splits about the same stretch of time among the turns. One turn gives a whoosh of 0.95
        // s; two give 0.55 s each, at 0 and 0.375; three give about 0.42 s each, at 0, 0.25 and
        // 0.5. All end between 0.91 and 0.95 s, and each swish is 300 higher than the last.
        for (var turn = 0; turn < turns; turn++)
            mix.Add(Air.Whoosh(0.8 / turns + 0.15, 1700 + 300 * turn, 0.5), turn * 0.75 / turns, 1.1);
        return mix.Add(Air.SlideWhistle(0.65, whistle), 0.05, 0.4).InRoom(0.3);
    }

    /// <summary>The train breaks the ribbon: a rush of air and a thump, then long bells and cheers.</summary>
    private static Mix FinishLine()
    {
        var mix = new Mix(3.6)
            .Add(Air.Whoosh(1.8, 2600, 0.12, 0.8), 0, 1.2)
            .Add(Struck.Thump(52, 0.9), 0.02, 1.8)
            .Add(Struck.Cymbal(2.6), 0.02, 0.5);
        // The four bells strike together as one wide chord, just after the thump, and ring on
        // beneath the cheers.
        foreach (var (note, side) in new[] { ("C4", -0.5), ("G4", 0.5), ("E5", -0.2), ("C6", 0.2) })
            mix.Add(Struck.BigBell(Note.Hertz(note), 2.8), 0.03, 0.35, side);
        return mix.Cheer(0.3, 2.2, 9, 0.3).InRoom(0.6, 1.3);
    }

    /// <summary>Three poppers, then the whole valley cheers and claps, while balloons rise for six seconds.</summary>
    private static Mix Celebration()
    {
        var mix = new Mix(7);
        foreach (var (at, side) in new[] { (0.0, -0.7), (0.35, 0.7), (0.8, 0.0) })
        {
            mix.Add(Struck.Thump(160, 0.12), at, 1.3, side);
            mix.Add(Wave.Noise(0.5).HighPass(1800).Times(Curve.Pluck(0.001, 0.45)), at, 0.6, side)
                .Sparkle(at + 0.05, at + 1, 6, 0.14);
        }
        // The second, thinner crowd begins at 2.2, before the first has ended at 2.4, so the
        // cheering fades without a hole.
        mix.Cheer(0.15, 2.4, 16, 0.34).Cheer(2.2, 4, 9, 0.2);
        for (var i = 0; i < 150; i++)
        {
            var at = Wave.Chance(0.4, 5.8);
            // Claps keep full strength until 3.4 s and then weaken evenly: at 4.9 the factor is
            // 0.5, and at 5.8, the latest place drawn, it is 0.2. It therefore stays above 0.
            var tired = Math.Min(1, (6.4 - at) / 3);
            mix.Add(
                Wave.Noise(0.03).BandPass(Wave.Chance(900, 2200), 1.5).Times(Curve.Pluck(0.001, 0.03)),
                at,
                0.8 * tired,
                Wave.Chance(-0.9, 0.9)
            );
        }
        foreach (var (at, side) in new[] { (1.0, 0.5), (2.1, -0.5) })
        {
            var toot = Curve.Glide((0, 380), (0.08, 520), (0.5, 500));
            mix.Add(Wave.Tone(0.5, toot, 1, 0.8, 0.7, 0.6, 0.4, 0.3).Times(Curve.Hold(0.03, 0.5, 0.08)), at, 0.1, side);
        }
        return mix.InRoom(0.5, 1.2);
    }

    /// <summary>Many small throats shout "yay", none at the same time.</summary>
    private static Mix Cheer(this Mix mix, double from, double to, int count, double gain)
    {
        // Pitch, length, place, strength and side are drawn anew for each voice, which makes a
        // crowd out of one call. The inner points of the curves are fractions of the length, so
        // short and long shouts keep the same shape.
        for (var i = 0; i < count; i++)
        {
            var hertz = Wave.Chance(300, 560);
            var length = Wave.Chance(0.6, 1.1);
            // The start is drawn so that the voice ends by the given end: from 0.15 to 2.4, a
            // voice of 1.1 s starts between 0.15 and 1.3. If the voice is longer than the span,
            // Math.Max makes it start at the beginning and run over the end.
            mix.Add(
                Creature.Call(
                    length,
                    Curve.Glide((0, hertz * 0.85), (length * 0.3, hertz * 1.15), (length, hertz * 0.85)),
                    Curve.Line((0, 380), (length * 0.3, 780), (length, 560)),
                    Curve.Line((0, 2300), (length * 0.4, 1750), (length, 2100)),
                    0.25
                ),
                Wave.Chance(from, Math.Max(from, to - length)),
                gain * Wave.Chance(0.5, 1),
                Wave.Chance(-0.9, 0.9)
            );
        }
        return mix;
    }

    /// <summary>
    /// The four notes climb in steps of 0.07 s, and the bell at 0.3 tops them with the next C, at
    /// the moment the stars begin.
    /// </summary>
    private static Mix NameAppears() =>
        new Mix(2.4)
            .Run(Struck.Xylophone, 0, 0.07, 0.6, "G4", "C5", "E5", "G5")
            .Add(Struck.Bell(Note.Hertz("C6"), 1.5), 0.3, 0.6)
            .Sparkle(0.3, 1.1, 8, 0.2)
            .InRoom(0.35);

    /// <summary>The winner rolls towards the picture's edge and turns into stars.</summary>
    private static Mix TrainLeaves()
    {
        var mix = new Mix(2.8);
        // The squared term shortens the gaps from 0.164 s to 0.08 s, so the train gathers speed,
        // while the gain sinks from 0.8 to 0.24 and the side moves from -0.5 to 0.46. The formulas
        // fit these nine beats: from beat 12 on the gain would be negative, and after beat 14 the
        // times would run backwards.
        for (var beat = 0; beat < 9; beat++)
            mix.Add(
                Chuffs.Puff(Chuffs.Size.Medium, beat % 4),
                0.17 * beat - 0.006 * beat * beat,
                0.8 - 0.07 * beat,
                -0.5 + 0.12 * beat
            );
        return mix.Add(Air.Whoosh(1.6, 1900, 0.6), 0, 0.7, Curve.Line((0, -0.6), (1.4, 0.8)))
            .Sparkle(0.7, 2, 16, 0.25)
            .InRoom(0.4);
    }

    private static Mix CrossingBell()
    {
        var mix = new Mix(3.4);
        // Nine strokes, an odd number, so the bell begins and ends on the higher pitch. The last
        // falls at 2.56 and has room to ring out in the 3.4 s.
        for (var i = 0; i < 9; i++)
            mix.Add(Struck.Bell(i % 2 == 0 ? 880 : 740, 0.5), i * 0.32, 0.6)
                .Add(Struck.Iron(2300, 0.05), i * 0.32, 0.15);
        return mix.InRoom(0.25);
    }

    /// <summary>An arm comes down on its hinge, squeaks, and bounces once.</summary>
    private static Mix Arm(double from, double to) =>
        new Mix(1.6)
            .Add(
                Wave.Tone(0.5, Curve.Glide((0, from), (0.25, to), (0.5, from)).Swinging(17, 0.05), 1, 0.6, 0.5, 0.3)
                    .Times(Curve.Hold(0.1, 0.5, 0.1)),
                0,
                0.16
            )
            .Add(Struck.Wood(210), 0.55, 1.2)
            .Add(Struck.Iron(480, 0.3), 0.55, 0.3)
            .Add(Struck.Wood(230), 0.75, 0.5)
            .InRoom(0.3);
}
