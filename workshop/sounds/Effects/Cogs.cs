/*
 * Builds the recipes for the reward and upgrade sounds: each layers waves on a `Mix` at chosen
 * seconds and finishes with a room. `All` pairs every recipe with a name and a loudness,
 * `Effect.All` gathers them, and `Effect.Render` runs them one by one. Render first hands
 * `Wave.Restart` a seed worked out from the name, so renaming an effect changes its seed. Layers
 * are tied together by plain numbers, so moving one hit usually means moving the sounds that lead
 * up to it.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The pieces that are won, the wheel that they fill, and the train's upgrade by the finished cog.</summary>
public static class Cogs
{
    /// <summary>
    /// Reading this builds the list anew but makes no sound yet; the waves are made when
    /// `Effect.Render` calls `Make`. `InSpace` stays false here, so Render does not join the
    /// channels and the side values in the recipes count.
    /// </summary>
    public static IEnumerable<Effect> All =>
        [
            new("Payoff_Laser", -20, Beam),
            new(
                "ZVL2_CogGet_Update_Spin_in",
                -20,
                () => new Mix(1.4).Ratchet(0, 0.5, 10, 0.7).Add(Struck.Iron(500, 0.3), 0.5, 0.35).InRoom(0.3)
            ),
            new("ZVL2_CogGet_Update_Whosh", -20, PieceArrives),
            new("ZVL2_CogGet_Update_CogLockIn", -16, PieceLocks),
            new("ZVL2_CogGet_Update_Spin_Out", -19, WheelReturns),
            new("ZVL2_PO_CogShine", -18, Shine),
            new("Cog_Placed", -17, CogPlaced),
            new("ZVL2_PO_TSShake", -20, Shaking),
            new("ZVL2_PO_TSPeiceOff", -19, PartFliesOff),
            new(
                "ZVL2_PO_ButtonSparkles",
                -19,
                () => new Mix(2.6).Add(Buttons.Bubble(330, 990, 0.1)).Sparkle(0, 1.2, 20, 0.3).InRoom(0.4)
            ),
            new("ZVL2_PO_BoostStart", -18, NewZoneOpens),
            new("ZVL2_PO_BoostPiece", -18, BoostGrows),
            new("ZVL2_StartSpeed_Upgrade_Lightning_Update", -17, () => Lightning(1)),
            new("ZVL2_Accel_Upgrade_Lightning_Update", -17, () => Lightning(1.5)),
            new("ZVL2_Accel_Upgrade_Sparks_Update", -20, Sparks),
        ];

    /// <summary>A ratchet. Its ticks slow down if `slowing` is below 1, and speed up if it is above 1.</summary>
    private static Mix Ratchet(this Mix mix, double from, double to, int teeth, double slowing)
    {
        // No tick falls on `to` itself, as the last one has i = teeth - 1. Callers put their
        // closing hit there, like the thump at 0.5 in `WheelReturns`. With zero teeth the mix
        // comes back unchanged.
        for (var i = 0; i < teeth; i++)
        {
            // Ten teeth over 0.5 s with `slowing` 0.7 use the power 1.43 and tick at 0, 0.019 ...
            // 0.364, 0.430, so the gaps grow. With 1.6 they tick at 0, 0.119 ... 0.435, 0.468, so
            // the gaps shrink. The cast keeps i / teeth from rounding down to 0, and `slowing`
            // must be above zero because the power divides by it.
            var at = from + (to - from) * Math.Pow((double)i / teeth, 1 / slowing);
            mix.Add(Struck.Wood(1150 + 25 * i), at, 0.7, -0.5 + (double)i / teeth)
                .Add(Struck.Iron(2100, 0.04), at, 0.18);
        }
        return mix;
    }

    /// <summary>A pink beam slides across in half a second, then hums behind everything.</summary>
    private static Mix Beam()
    {
        var mix = new Mix(3.4).Add(Air.Whoosh(0.9, 2800, 0.55), 0, 0.8, Curve.Line((0, -0.9), (0.6, 0.4)));
        foreach (var (note, side) in new[] { ("A3", -0.4), ("E4", 0.4), ("A4", 0.0), ("C#5", 0.2) })
        {
            // Each note starts an octave low and arrives after 0.5 s, just when the loudness curve
            // below reaches 1.
            var pitch = Curve.Glide((0, Note.Hertz(note) / 2), (0.5, Note.Hertz(note))).Swinging(5, 0.004);
            // The curve is back at 0 after 3 s, the tone's own length, so the hum fades out
            // instead of being cut off.
            mix.Add(
                Wave.Tone(3, pitch, 1, 0.4, 0.25, 0.12).Times(Curve.Line((0, 0), (0.5, 1), (1.2, 0.6), (3, 0))),
                0,
                0.16,
                side
            );
        }
        return mix.InRoom(0.45);
    }

    private static Mix PieceArrives() =>
        new Mix(1.6)
            .Add(Air.Whoosh(0.75, 1900, 0.65), 0, 1, Curve.Line((0, -0.8), (0.7, 0.3)))
            .Add(Wave.Tone(0.7, Curve.Glide((0, 300), (0.55, 900)), 1, 0.1).Times(Curve.Hold(0.2, 0.7, 0.15)), 0, 0.12)
            .Sparkle(0.5, 1, 6, 0.2)
            .InRoom(0.3);

    /// <summary>Iron finds its place: a thump, a click, and two bells a fifth apart.</summary>
    private static Mix PieceLocks() =>
        new Mix(2)
            .Add(Struck.Thump(62, 0.4), 0, 1.7)
            .Add(Struck.Iron(290, 0.35), 0, 0.5)
            .Add(Struck.Wood(640), 0.05, 0.6)
            .Add(Struck.Bell(Note.Hertz("A5"), 1.1), 0.08, 0.4)
            .Add(Struck.Bell(Note.Hertz("E6"), 1.3), 0.17, 0.45)
            .InRoom(0.35);

    /// <summary>Half a second of ever quicker ticks; then the wheel hits the card.</summary>
    private static Mix WheelReturns() =>
        new Mix(1.8)
            .Ratchet(0, 0.5, 10, 1.6)
            .Add(Struck.Thump(66, 0.35), 0.5, 1.5)
            .Add(Struck.Iron(340, 0.35), 0.5, 0.45)
            .InRoom(0.3);

    /// <summary>
    /// The noise is brightest at 0.9 s, half way through its 1.8 s, so the shimmer goes on swelling
    /// after the quick run of bells has been struck.
    /// </summary>
    private static Mix Shine() =>
        new Mix(3)
            .Run(hertz => Struck.Bell(hertz, 1.3), 0, 0.06, 0.3, "A4", "C#5", "E5", "A5", "C#6", "E6", "A6")
            .Sparkle(0.3, 1.8, 20, 0.24, "A5")
            .Add(
                Wave.Noise(1.8)
                    .BandPass(Curve.Glide((0, 4000), (0.9, 8500), (1.8, 5000)), 3)
                    .Times(Curve.Hold(0.8, 1.8, 0.9)),
                0,
                0.3
            )
            .InRoom(0.5);

    /// <summary>
    /// Three even ticks fall at 0, 0.04 and 0.08; the cog then lands at 0.14, and the bells wait
    /// until 0.2 so that they don't cover the hit.
    /// </summary>
    private static Mix CogPlaced() =>
        new Mix(2.2)
            .Ratchet(0, 0.12, 3, 1)
            .Add(Struck.Thump(75, 0.3), 0.14, 1.3)
            .Add(Struck.Iron(420, 0.25), 0.14, 0.35)
            .Run(hertz => Struck.Bell(hertz, 1.2), 0.2, 0.08, 0.45, "D5", "A5", "D6")
            .Sparkle(0.3, 1.1, 10, 0.2, "D6")
            .InRoom(0.35);

    /// <summary>A dial that rattles for a second and a half.</summary>
    private static Mix Shaking()
    {
        var mix = new Mix(1.9);
        // This gives 33 rattles, the last at about 1.44 s, just before the 1.5 s tone underneath
        // ends.
        for (var at = 0.0; at < 1.46; at += 0.045)
        {
            // Grows from 0.5 to about 0.98 over the loop, so the rattle gets louder as the tone's
            // pitch climbs.
            var strength = 0.5 + at / 3;
            // The iron comes up to 0.012 s late, far less than the 0.045 s step, so it sounds
            // loose but cannot slip behind the next rattle. The wood below stays on the beat and
            // keeps the pulse.
            mix.Add(
                Struck.Iron(Wave.Chance(500, 900), 0.08),
                at + Wave.Chance(0, 0.012),
                0.25 * strength,
                Wave.Chance(-0.6, 0.6)
            );
            mix.Add(Struck.Wood(Wave.Chance(250, 420)), at, 0.45 * strength, Wave.Chance(-0.6, 0.6));
        }
        return mix.Add(
                Wave.Tone(1.5, Curve.Glide((0, 90), (1.5, 240)), 1, 0.5, 0.3).Times(Curve.Hold(0.3, 1.5, 0.05)),
                0,
                0.2
            )
            .InRoom(0.25);
    }

    private static Mix PartFliesOff() =>
        new Mix(1.4)
            .Add(Buttons.Bubble(300, 1100, 0.05), 0, 1.1)
            .Add(Struck.Iron(700, 0.25), 0, 0.3)
            .Add(Air.SlideWhistle(0.5, Curve.Glide((0, 700), (0.5, 1700))), 0.05, 0.3, Curve.Line((0, 0), (0.5, 0.8)))
            .InRoom(0.3);

    /// <summary>A shutter bounces open for 1.25 s, the needle climbs for another second, and all spins down.</summary>
    private static Mix NewZoneOpens()
    {
        // The spin starts at 1.25 and lasts 3.8 s, so it ends at 5.05, just inside the 5.2 s.
        var mix = new Mix(5.2);
        // The gaps widen (0.23, 0.35, 0.52) while the hits grow stronger, so the last bounce at
        // 1.22 leads straight into the spin at 1.25.
        foreach (var (at, strength) in new[] { (0.12, 0.4), (0.35, 0.6), (0.7, 0.8), (1.22, 1.2) })
            mix.Add(Struck.Wood(300), at, strength).Add(Struck.Iron(560, 0.2), at, 0.25 * strength);
        // `Spin` reaches its top speed one second in, at 2.25, which is why the sparkle begins at
        // 2.2.
        return mix.Add(Spin(3.8), 1.25, 0.9).Sparkle(2.2, 2.9, 10, 0.2).InRoom(0.3);
    }

    /// <summary>Cogs that race up within a second and take their time to stop.</summary>
    private static Wave Spin(double seconds)
    {
        // `seconds` must be more than 1.5, or the last point would come before the others.
        var speed = Curve.Glide((0, 60), (1, 330), (1.5, 330), (seconds, 45));
        var loud = Curve.Line((0, 0), (0.6, 0.8), (1.2, 1), (seconds, 0));
        // The noise is centred on six times the tone's pitch, 1980 Hz at the top speed of 330, and
        // shares its loudness curve, so both speed up and die down as one machine.
        return Wave.Tone(seconds, speed, 1, 0.7, 0.5, 0.35, 0.25, 0.15)
            .Times(loud * 0.3)
            .With(Wave.Noise(seconds).BandPass(speed * 6, 2).Times(loud * 0.7));
    }

    /// <summary>Click, clack, a new part, and the engine breathes in.</summary>
    private static Mix BoostGrows() =>
        new Mix(3)
            .Ratchet(0, 0.5, 6, 1)
            .Add(Struck.Thump(70, 0.4), 0.55, 1.4)
            .Add(Struck.Iron(380, 0.4), 0.55, 0.4)
            .Add(
                Wave.Noise(1.3)
                    .BandPass(Curve.Glide((0, 300), (0.9, 2600), (1.3, 900)), 1)
                    .Times(Curve.Hold(0.5, 1.3, 0.4)),
                0.6,
                0.9
            )
            .Run(hertz => Struck.Bell(hertz, 1.1), 1.3, 0.07, 0.4, "G5", "B5", "D6", "G6")
            .InRoom(0.35);

    /// <summary>A bolt at once, a wave that travels, and at the end a burst of light.</summary>
    private static Mix Lightning(double burst)
    {
        // `burst` is the second at which the light bursts, and the mix keeps 2 s after it for the
        // tail. It must be well above 0.2, because the curves below subtract that much from it.
        var mix = new Mix(burst + 2);
        // Four zaps start 0.05 s apart and last 0.1 s, so neighbours overlap. They begin lower
        // each time (2900, 2550, 2200, 1850 Hz), end at 480 and swap sides.
        for (var i = 0; i < 4; i++)
            mix.Add(
                Wave.Tone(0.1, Curve.Glide((0, 2900 - 350 * i), (0.09, 480)), 1, 0.7, 0.5, 0.4)
                    .Times(Curve.Pluck(0.002, 0.1)),
                i * 0.05,
                0.45,
                i % 2 == 0 ? -0.5 : 0.5
            );
        mix.Add(Struck.Thump(60, 0.5), 0.02, 1.2);
        // The noise begins at 0.2 and its sweep takes burst - 0.2, so it peaks exactly at `burst`:
        // for 1.5 that is 0.2 + 1.3. Changing the start means changing both curves too.
        mix.Add(
            Wave.Noise(burst)
                .BandPass(Curve.Glide((0, 500), (burst - 0.2, 3600)), 1.5)
                .Times(Curve.Hold(0.3, burst - 0.1, 0.1)),
            0.2,
            0.9,
            Curve.Line((0, -0.8), (burst - 0.2, 0.8))
        );
        return mix.Add(Struck.Thump(72, 0.4), burst, 1.4)
            .Add(Struck.Cymbal(1), burst, 0.35)
            .Sparkle(burst, burst + 0.9, 14, 0.28)
            .InRoom(0.4);
    }

    private static Mix Sparks()
    {
        var mix = new Mix(1.3);
        // Forty specks of 0.02 s are strewn over half a second, one per 0.0125 s on average, so
        // they run together into a crackle. The noise below fades out at 0.52, along with them.
        for (var i = 0; i < 40; i++)
            mix.Add(
                Wave.Noise(0.02).BandPass(Wave.Chance(3000, 8000), 2).Times(Curve.Pluck(0.0005, 0.018)),
                Wave.Chance(0, 0.5),
                Wave.Chance(0.4, 1.5),
                Wave.Chance(-0.8, 0.8)
            );
        return mix.Add(Wave.Noise(0.55).BandPass(5500, 0.8).Times(Curve.Hold(0.03, 0.52, 0.1)), 0, 0.3)
            .Sparkle(0, 0.5, 8, 0.15)
            .InRoom(0.3);
    }
}
