/*
 * Mixes one sound of a little over three seconds for each kind of boost. The methods share a plan:
 * something starts within the first tenth of a second, a longer body of noise or tone fades to
 * zero before the mix ends, and InRoom comes last so that it covers all the layers. FlashFire,
 * ThunderDrive and ShootingStar also call Rise, so a change there alters three effects.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The five kinds of boost. Each is audible at once after the tap, and lasts as long as a boost.</summary>
public static class Boosts
{
    /// <summary>
    /// The methods themselves are passed, not their results, so Effect decides when a sound is
    /// mixed.
    /// </summary>
    public static IEnumerable<Effect> All =>
        [
            new("ZVL2_IG_FlashFire", -15, FlashFire),
            new("ZVL2_IG_ThunderDrive", -15, ThunderDrive),
            new("ZVL2_IG_WheelieSurf", -15, WheelieSurf),
            new("ZVL2_IG_WhirlyWind", -15, WhirlyWind),
            new("ZVL2_IG_ShootingStar", -15, ShootingStar),
        ];

    /// <summary>Fwoomp, a roar, and a campfire's crackle.</summary>
    private static Mix FlashFire()
    {
        var mix = new Mix(3.2)
            .Add(Struck.Thump(65, 0.5), 0, 1.6)
            .Add(
                Wave.Noise(0.7)
                    .BandPass(Curve.Glide((0, 250), (0.25, 1500), (0.7, 600)), 0.8)
                    .Times(Curve.Pluck(0.05, 0.7)),
                0,
                2
            );
        foreach (var side in new[] { -0.7, 0.7 })
        {
            // The middle of the band wanders between 270 and 770 hertz. Adding side to the phase
            // keeps the left and the right roar out of step, so they do not merge into one.
            var roar = new Curve(t => 520 + 160 * Math.Sin(t * 13 + side) + 90 * Math.Sin(t * 31 + side));
            mix.Add(
                Wave.Noise(2.8).BandPass(roar, 0.7).Times(Curve.Line((0, 0), (0.2, 1), (1.8, 0.7), (2.8, 0))),
                0.05,
                1.1,
                side
            );
        }
        // The crackles are scattered over the roar; the latest starts at about 2.6 seconds, well
        // before the mix ends at 3.2.
        for (var i = 0; i < 34; i++)
            mix.Add(
                Wave.Noise(0.02).HighPass(2200).Times(Curve.Pluck(0.0005, 0.015)),
                Wave.Chance(0.2, 2.6),
                Wave.Chance(0.3, 1),
                Wave.Chance(-0.9, 0.9)
            );
        return mix.Rise(220, 440, 0.1).InRoom(0.3);
    }

    /// <summary>A friendly flash: it zips, rolls away, and hums in the wires.</summary>
    private static Mix ThunderDrive()
    {
        var mix = new Mix(3.2).Add(Struck.Thump(55, 0.7), 0.05, 1.5);
        for (var i = 0; i < 5; i++)
        {
            // The first zip starts at 3200 hertz and the fifth at 2000, and all drop to 500. They
            // last 0.1 seconds but start 0.06 apart, so each overlaps the next on the other side.
            var zip = Curve.Glide((0, 3200 - 300 * i), (0.09, 500));
            mix.Add(
                Wave.Tone(0.1, zip, 1, 0.7, 0.5, 0.4, 0.3).Times(Curve.Pluck(0.002, 0.1)),
                i * 0.06,
                0.5,
                i % 2 == 0 ? -0.7 : 0.7
            );
        }
        // The sign of the sine makes a square flutter of about 14 beats a second, which fades as
        // the hum goes on: the factor jumps between 1.5 and 0.5 at first, but only between 1.07
        // and 0.93 after two seconds.
        var hum = new Curve(t => 1 + 0.5 * Math.Sign(Math.Sin(t * 90)) * Math.Exp(-t));
        mix.Add(
            Wave.Tone(2.6, 110, 1, 0.8, 0.7, 0.5, 0.5, 0.35, 0.3, 0.2)
                .Times(hum * Curve.Line((0, 0), (0.1, 1), (1.6, 0.6), (2.6, 0))),
            0.1,
            0.22,
            -0.4
        );
        // This second wire hums on the other side, just above a pure fifth over 110 hertz, which
        // would be 165. Both share the curve hum, so they flutter together.
        mix.Add(
            Wave.Tone(2.6, 165.6, 1, 0.8, 0.7, 0.5, 0.5, 0.35)
                .Times(hum * Curve.Line((0, 0), (0.1, 1), (1.6, 0.6), (2.6, 0))),
            0.1,
            0.18,
            0.4
        );
        for (var i = 0; i < 14; i++)
            mix.Add(
                Wave.Noise(0.03).BandPass(Wave.Chance(2500, 6000), 2).Times(Curve.Pluck(0.001, 0.025)),
                Wave.Chance(0.2, 2.2),
                Wave.Chance(0.5, 1.6),
                Wave.Chance(-0.9, 0.9)
            );
        mix.Add(Wave.Noise(2.4).LowPass(Curve.Glide((0, 400), (2.4, 90))).Times(Curve.Pluck(0.1, 2.2)), 0.15, 1.6);
        return mix.Rise(330, 660, 0.08).InRoom(0.35);
    }

    /// <summary>A wave that lifts the train, with spray on both sides.</summary>
    private static Mix WheelieSurf()
    {
        var mix = new Mix(3.2).Splash(0, 1.3, 1.2);
        foreach (var side in new[] { -0.8, 0.8 })
        {
            // The two waves start on opposite sides, cross in the middle at 0.7 seconds, have
            // changed places at 1.4, and return by 2.9.
            mix.Add(
                Wave.Noise(2.9)
                    .BandPass(Curve.Glide((0, 500), (0.6, 2100), (1.4, 1200), (2.9, 700)), 0.6)
                    .Times(Curve.Line((0, 0), (0.5, 1), (1.6, 0.8), (2.9, 0))),
                0,
                0.9,
                Curve.Line((0, side), (1.4, -side), (2.9, side))
            );
        }
        return mix.Bubbles(0.3, 2.5, 30, 480, 0.3)
            .Run(Struck.Marimba, 0.1, 0.075, 0.5, "D4", "F#4", "A4", "B4", "D5", "F#5", "A5")
            .InRoom(0.35);
    }

    /// <summary>Wind that circles the train, faster and faster, with a flute in the middle.</summary>
    private static Mix WhirlyWind()
    {
        var mix = new Mix(3.2);
        // The angle of the wind in radians. Its square term makes the speed grow: 1.4 turns a
        // second at the start, and 1.4 + 1.8 t later, which is 5 at two seconds.
        var turns = new Curve(t => 2 * Math.PI * (1.4 * t + 0.9 * t * t));
        for (var arm = 0; arm < 2; arm++)
        {
            // Half a turn keeps the second arm opposite the first.
            var ahead = arm * Math.PI;
            // Pitch follows the sine and side the cosine of one angle, so the wind crosses the
            // middle once at its highest and once at its lowest pitch, which makes a circle and
            // not a mere swing. After two seconds the band moves between about 1130 and 2260
            // hertz.
            mix.Add(
                Wave.Noise(2.9)
                    .BandPass(new Curve(t => (600 + 500 * t) * Math.Pow(2, 0.5 * Math.Sin(turns[t] + ahead))), 2.2)
                    .Times(Curve.Line((0, 0), (0.25, 1), (1.9, 1), (2.9, 0))),
                0,
                1.5,
                new Curve(t => 0.9 * Math.Cos(turns[t] + ahead))
            );
        }
        var flute = Curve.Glide((0, 392), (1.8, 1175), (2.8, 1568)).Swinging(7, 0.02);
        return mix.Add(
                Wave.Tone(2.6, flute, 1, 0.12, 0.05).Times(Curve.Line((0, 0), (0.3, 1), (1.8, 0.7), (2.6, 0))),
                0.05,
                0.22
            )
            .InRoom(0.4);
    }

    /// <summary>A streak across the sky, with the bells it leaves behind.</summary>
    private static Mix ShootingStar() =>
        new Mix(3.4)
            .Add(Air.Whoosh(1.4, 5200, 0.25, 1.1), 0, 1, Curve.Line((0, -0.9), (1.2, 0.9)))
            .Add(Struck.Thump(80, 0.35), 0, 1)
            .Run(hertz => Struck.Bell(hertz, 1.1), 0, 0.045, 0.4, "C5", "E5", "G5", "B5", "C6", "E6", "G6", "B6", "C7")
            .Sparkle(0.5, 2.6, 20, 0.22)
            .Rise(262, 523, 0.1)
            .InRoom(0.45);

    /// <summary>Two detuned tones that rise, which sounds like acceleration.</summary>
    private static Mix Rise(this Mix mix, double from, double to, double gain)
    {
        // The factors lie 0.6 percent below and above the pitch. For 220 hertz that gives 218.68
        // and 221.32, close enough to beat against each other and not to be heard as two notes.
        foreach (var (detuned, side) in new[] { (0.994, -0.6), (1.006, 0.6) })
        {
            // The pitch arrives after 1.1 seconds, while the tone goes on until 1.6.
            var pitch = Curve.Glide((0, from * detuned), (1.1, to * detuned));
            mix.Add(
                Wave.Tone(1.6, pitch, 1, 0.5, 0.33, 0.25, 0.2)
                    .Times(Curve.Line((0, 0), (0.15, 1), (0.9, 0.8), (1.6, 0))),
                0,
                gain,
                side
            );
        }
        return mix;
    }
}
