/*
 * Mixes three loops of twelve seconds, one method for each landscape. Each method lays continuous
 * beds of noise first, then places single sounds at uneven times over them, and applies InRoom
 * last, to the whole mix. Breeze is the shared bed of wind, while the owl and the jingling bells
 * come from extension methods in ChillyCastle.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The background sounds of the landscapes, heard on the flight before a race, and after a lost one.</summary>
public static class Ambiences
{
    public static IEnumerable<Effect> All =>
        [
            new("ZVL2_AMB_FTunnels", -29, Meadow) { Ends = new(1, 1.5) },
            new("ZVL2_AMB_RDocks", -28, Harbour) { Ends = new(1, 1.5) },
            new("ZVL2_AMB_Castle", -29, SnowyNight) { Ends = new(1, 1.5) },
        ];

    /// <summary>Larks, a bee, wind in the grass, and a stream, because the falls use this sound too.</summary>
    private static Mix Meadow()
    {
        var mix = new Mix(12, loops: true)
            .Breeze(900, 0.35)
            .AddBed(seconds => Wave.Noise(seconds).BandPass(2100, 1), 0.05, 0.5);
        mix.Bubbles(0, 12, 40, 600, 0.05, 0.5);
        // Each pair is the start and the side of one bird; the sides alternate so that neighbours
        // in time are apart in space.
        foreach (var (at, side) in new[] { (0.6, -0.6), (3.1, 0.7), (5.4, -0.2), (8.2, 0.4), (10.1, -0.8) })
        {
            var hertz = Wave.Chance(2300, 3300);
            var notes = (int)Wave.Chance(3, 8);
            for (var i = 0; i < notes; i++)
            {
                // Each note varies around the bird's own pitch. A pitch of 3000 chirps up to 3750
                // and back in 0.09 seconds, and the next note starts after 0.115, which leaves a
                // short gap.
                var pitch = hertz * Wave.Chance(0.85, 1.2);
                mix.Add(
                    Wave.Sine(0.09, Curve.Glide((0, pitch), (0.05, pitch * 1.25), (0.09, pitch)))
                        .Times(Curve.Hold(0.02, 0.09, 0.04)),
                    at + i * 0.115,
                    0.11,
                    side
                );
            }
        }
        // Two sines of unrelated pace keep the drone from sounding mechanical; the pitch stays
        // between 171 and 209 hertz.
        var bee = new Curve(t => 190 + 12 * Math.Sin(t * 3) + 7 * Math.Sin(t * 11));
        return mix.Add(
                Wave.Tone(3.4, bee, 1, 0.6, 0.5, 0.3).Times(Curve.Hold(1.2, 3.4, 1.2)),
                6.2,
                0.035,
                Curve.Line((0, -0.9), (3.4, 0.9))
            )
            .InRoom(0.3);
    }

    private static Mix Harbour()
    {
        var mix = new Mix(12, loops: true);
        mix.AddBed(seconds => Water.Surf(seconds, 6), 0.5, -0.4)
            .AddBed(seconds => Water.Surf(seconds, 4), 0.4, 0.4)
            .Breeze(600, 0.15);
        mix.Gulls(1.4, 2, 2, 0.13).Gulls(7.6, 2, 1.6, 0.1);
        // Ropes tap against masts.
        foreach (var at in new[] { 0.5, 0.9, 3.7, 4.2, 4.5, 7.1, 10.2, 10.6 })
            mix.Add(Struck.Glass(Wave.Chance(1500, 1900), 0.3), at, 0.05, Wave.Chance(-0.8, 0.8));
        return mix.InRoom(0.3);
    }

    private static Mix SnowyNight()
    {
        var mix = new Mix(12, loops: true).Breeze(420, 0.6).AddBed(seconds => Air.Wind(seconds, 1250, 6), 0.12);
        // One jingle a second, from 0.2 to 11.2, with steps 0, 4 and 8 twice as loud, so the
        // accents stay four seconds apart across the loop's seam.
        for (var step = 0; step < 12; step++)
            mix.Jingle(step + 0.2, step % 4 == 0 ? 0.1 : 0.05);
        return mix.Owl(4.6, 0.12).Add(Struck.BigBell(330, 3), 9, 0.06, -0.5).InRoom(0.5, 1.3);
    }

    /// <summary>Wind that is not the same in both ears.</summary>
    private static Mix Breeze(this Mix mix, double hertz, double gain) =>
        mix.AddBed(seconds => Air.Wind(seconds, hertz), gain, -0.8)
            .AddBed(seconds => Air.Wind(seconds, hertz * 1.1), gain, 0.8);
}
