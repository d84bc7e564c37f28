/*
 * Builds the sounds of the train itself: loops for standing, revving, running, boosting, wind and
 * tunnel, and a single landing. The strokes come from `Chuffs.Puff`, in different sizes and at
 * different tempos, with thumps and iron on top and a bed of noise or tone beneath. A loop made of
 * strokes has to last a whole number of them, or the rhythm stumbles at the seam. Where `Ends` is
 * set, `Effect.Render` also makes a start and an end at the loop's own gain.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>A train that stands, revs, runs and rushes. The faster it is, the faster the loops are played.</summary>
public static class Engines
{
    /// <summary>
    /// `ZVL2_IG_TrainRev` is the one entry that is not `InSpace`, so the sides in `Revving`
    /// survive; the others are joined by Render.
    /// </summary>
    public static IEnumerable<Effect> All =>
        [
            new("ZVL2_IG_TrainNormalSpeed", -25, Running, InSpace: true),
            new(
                "ZVL2_IG_NormalWind",
                -29,
                () => new Mix(5, loops: true).AddBed(seconds => Air.Wind(seconds, 480)),
                InSpace: true
            )
            {
                // `LoopEnds` takes either two numbers, as here, or two recipes of its own, as for
                // the boost below.
                Ends = new(0.7, 0.9),
            },
            new("ZVL2_IG_SpeedBoost", -21, Rushing, InSpace: true)
            {
                Ends = new(
                    () =>
                        new Mix(0.8).Add(Air.Whoosh(0.8, 2600, 0.6, 0.9), 0, 0.8).Add(Struck.Thump(75, 0.4), 0.02, 0.8),
                    () => new Mix(1).Add(Air.Whoosh(1, 2000, 0.1, 0.9), 0, 0.5).Add(Air.Steam(0.8), 0.1, 0.2)
                ),
            },
            new("ZVL2_IG_IddleTrain", -26, Standing, InSpace: true)
            {
                Ends = new(() => new Mix(0.6), () => new Mix(0.9).Add(Air.Steam(0.8, 3600), 0, 0.3)),
            },
            new("Tunnel", -25, BetweenWalls, InSpace: true) { Ends = new(0.4, 0.7) },
            new("Landing", -17, Landing, InSpace: true),
            new("ZVL2_IG_TrainRev", -21, Revving)
            {
                Ends = new(
                    () =>
                        new Mix(0.5).Add(
                            Wave.Sine(0.5, Curve.Glide((0, 55), (0.5, 140))).Times(Curve.Hold(0.1, 0.5, 0.1)),
                            0,
                            0.25
                        ),
                    () => new Mix(0.9).Add(Air.Steam(0.85, 4200), 0, 0.8).Add(Struck.Thump(70, 0.3), 0, 0.5)
                ),
            },
        ];

    /// <summary>Four turns of the wheels: sixteen strokes, over the rumble and the click of the rail joints.</summary>
    private static Mix Running()
    {
        // The length is worked out from this, so the tempo can change without breaking the seam,
        // but the rail joints below are fixed seconds and have to follow by hand.
        const double stroke = 0.15;
        var mix = new Mix(stroke * 16, loops: true);
        for (var beat = 0; beat < 16; beat++)
        {
            // Gives 1, 0.72, 0.62, 0.72 for the four strokes of a turn, so the first one leads.
            var strength = beat % 4 == 0 ? 1 : 0.62 + 0.1 * (beat % 2);
            // The remainder matters: `Puff` treats any beat from 3 up as the fourth stroke, so
            // plain `beat` would give the rest of the loop a single vowel.
            mix.Add(Chuffs.Puff(Chuffs.Size.Medium, beat % 4), beat * stroke, strength);
            mix.Add(Struck.Thump(85, 0.12), beat * stroke, strength * 0.45);
        }
        // The pairs are 1.2 s apart, half the loop, so the clicks stay even across the seam.
        foreach (var joint in new[] { 0.3, 0.42, 1.5, 1.62 })
            mix.Add(Struck.Iron(430, 0.08), joint, 0.12).Add(Struck.Wood(240), joint, 0.25);
        return mix.AddBed(seconds => Wave.Noise(seconds).BandPass(130, 0.8), 0.5).InRoom(0.2, 0.7);
    }

    /// <summary>Breathing quietly: in, out, and now and then a tick of warm iron.</summary>
    private static Mix Standing()
    {
        // Four breaths of 0.8 s fill the loop, one for each vowel of `Puff`.
        var mix = new Mix(3.2, loops: true);
        for (var breath = 0; breath < 4; breath++)
        {
            mix.Add(Chuffs.Puff(Chuffs.Size.Large, breath), breath * 0.8, 0.6);
            // The breath in starts 0.34 s after the puff and has faded by 0.79, just before the
            // next puff at 0.8.
            mix.Add(Wave.Noise(0.5).BandPass(2600, 0.8).Times(Curve.Hold(0.2, 0.45, 0.2)), breath * 0.8 + 0.34, 0.22);
        }
        // The gaps between the ticks are 1.67 s and, across the seam, 1.53 s, so they don't fall
        // into the beat of the breaths.
        mix.Add(Struck.Iron(1300, 0.15), 1.1, 0.1).Add(Struck.Iron(1700, 0.12), 2.77, 0.07);
        return mix.AddBed(seconds => Wave.Noise(seconds).BandPass(3800, 0.6), 0.05).InRoom(0.2, 0.7);
    }

    /// <summary>Wheels that spin on the spot.</summary>
    private static Mix Revving()
    {
        // Almost twice as quick as the strokes in `Running`, and the loop lasts 1.28 s.
        const double stroke = 0.08;
        var mix = new Mix(stroke * 16, loops: true);
        for (var beat = 0; beat < 16; beat++)
        {
            mix.Add(
                Chuffs.Puff(Chuffs.Size.Small, beat % 4),
                beat * stroke,
                beat % 4 == 0 ? 1 : 0.6,
                beat % 2 == 0 ? -0.3 : 0.3
            );
            mix.Add(Struck.Thump(110, 0.08), beat * stroke, 0.5);
        }
        // 137.5 Hz fits exactly 176 periods into 1.28 s, and the start recipe in `All` glides up
        // to 140 Hz to meet it. Look at both when the stroke changes.
        return mix.AddBed(seconds => Wave.Tone(seconds, 137.5, 1, 0.6, 0.4, 0.25, 0.15), 0.12)
            .AddBed(seconds => Wave.Noise(seconds).BandPass(1900, 1), 0.25)
            .InRoom(0.2, 0.7);
    }

    /// <summary>
    /// Nothing here has a beat: the noise bands drift slowly, between 850 and 1350 Hz and between
    /// 2900 and 4300 Hz. 331 Hz is just off a pure fifth above 220, so their overtones at 660 and
    /// 662 Hz beat twice a second and keep the hum alive.
    /// </summary>
    private static Mix Rushing() =>
        new Mix(3, loops: true)
            .AddBed(seconds => Wave.Noise(seconds).BandPass(new Curve(t => 1100 + 250 * Math.Sin(t * 4.1)), 0.8), 1)
            .AddBed(seconds => Wave.Noise(seconds).BandPass(new Curve(t => 3600 + 700 * Math.Sin(t * 2.7)), 2), 0.5)
            .AddBed(
                seconds => Wave.Tone(seconds, 220, 1, 0.5, 0.2).Times(new Curve(t => 1 + 0.3 * Math.Sin(t * 40))),
                0.1
            )
            .AddBed(seconds => Wave.Tone(seconds, 331, 1, 0.5, 0.2), 0.07);

    /// <summary>Back on the rails: springs, sparks, and a squeak of relief.</summary>
    private static Mix Landing() =>
        new Mix(1.6)
            .Add(Struck.Thump(64, 0.4), 0, 1.7)
            .Add(Struck.Iron(260, 0.5), 0, 0.5)
            .Add(Struck.Thump(90, 0.2), 0.2, 0.7)
            .Add(Struck.Iron(310, 0.3), 0.2, 0.25)
            .Add(
                Wave.Tone(0.5, new Curve(t => 240 + 70 * Math.Sin(2 * Math.PI * 10 * t)), 1, 0.5, 0.3)
                    .Times(Curve.Pluck(0.01, 0.45)),
                0.05,
                0.25
            )
            .InRoom(0.25);

    /// <summary>A train's own echo in a tunnel.</summary>
    private static Mix BetweenWalls()
    {
        // Uses the same 16 strokes of 0.15 s as `Running`, so that it can pass for its echo. The
        // tempo is written out again here, so change both together.
        var mix = new Mix(2.4, loops: true);
        // Each stroke comes 0.05 s late and dulled, as if thrown back by a wall. The last falls at
        // 2.3, still inside the loop.
        for (var beat = 0; beat < 16; beat++)
            mix.Add(
                Chuffs.Puff(Chuffs.Size.Large, beat % 4).LowPass(1600),
                beat * 0.15 + 0.05,
                beat % 4 == 0 ? 0.9 : 0.5
            );
        return mix.AddBed(seconds => Wave.Noise(seconds).BandPass(210, 1.5), 0.25).InRoom(0.9, 1.5);
    }
}
