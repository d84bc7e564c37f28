/*
 * Builds the sounds of the title, the selection screens, the map and the card collection, most of
 * them timed to a movement on the screen. The list names each sound and points to the recipe for
 * it, either a method below or a short lambda. A recipe makes a Mix of fixed length, adds parts at
 * given seconds, often with a side that a curve moves over time, and ends with InRoom. Recipes
 * share no state, so one can be changed alone, but times within a recipe depend on each other: a
 * knock or pop is usually placed where a sweep ends.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>Title, selection screens, map and collection.</summary>
public static class Menus
{
    /// <summary>
    /// Both tray sounds come from one recipe with the sweep turned round: upwards for IN, downwards
    /// for OUT.
    /// </summary>
    public static IEnumerable<Effect> All =>
        [
            new("Title_PreClash", -19, BeforeTheClash),
            new("Title_Clash", -16, Clash),
            new(
                "Scroll_Snap",
                -25,
                () => new Mix(0.4).Add(Struck.Wood(820)).Add(Buttons.Tap(2600), 0, 0.5).InRoom(0.2)
            ),
            new("ZVL2_CS_NextTrain", -20, NextTrain),
            new("ZVL2_UI_LocationSelect", -18, Chosen),
            new("ZVL2_Purchase_CardWhoosh", -23, CardPasses),
            new("ZVL2_CC_CardFlip", -19, CardTurns),
            new("ZVL2_Map_NewRival", -20, RivalAppears),
            new("ZVL2_Map_RivalLeaves", -21, RivalLeaves),
            new("ZVL2_Map_CheckMark", -19, CheckMark),
            new(
                "Gate_Fail",
                -21,
                () => new Mix(1.2).Add(Struck.Marimba(330)).Add(Struck.Marimba(262), 0.16).InRoom(0.3)
            ),
            new("QVR_CP_TrayIN", -25, () => Tray(360, 1300)),
            new("QVR_CP_TrayOUT", -26, () => Tray(1300, 380)),
        ];

    /// <summary>Two buttons rush at each other for 0.8 s, after a quarter of a second's run-up.</summary>
    private static Mix BeforeTheClash()
    {
        var mix = new Mix(1.3);
        // The same two layers are made once for -1 and once for 1, so the sides mirror each other
        // and differ only in the pitch of the tone.
        foreach (var side in new[] { -1, 1 })
        {
            // Stays at its own side for the 0.25 s run-up, then moves to the middle in 0.8 s and
            // arrives at 1.05. The sweeps below end at that same moment, and the volumes peak just
            // before it, at 1.04; shift one and the rush no longer peaks where the two meet.
            var near = Curve.Line((0, side), (0.25, side), (1.05, 0));
            mix.Add(
                Wave.Noise(1.1)
                    .BandPass(Curve.Glide((0, 300), (0.25, 400), (1.05, 2300)), 1.3)
                    .Times(Curve.Line((0, 0), (0.3, 0.15), (1.04, 1.6), (1.1, 0))),
                0,
                1,
                near
            );
            // The side also bends the pitch: -1 glides from 152 to 500 and 1 from 168 to 540. The
            // two tones therefore stay distinct even when both reach the middle.
            mix.Add(
                Wave.Tone(1.08, Curve.Glide((0, 160 + 8 * side), (1.05, 520 + 20 * side)), 1, 0.5, 0.3)
                    .Times(Curve.Line((0, 0), (0.3, 0.2), (1.04, 1), (1.08, 0))),
                0,
                0.2,
                near
            );
        }
        return mix.InRoom(0.2);
    }

    /// <summary>Buffer on buffer: a clank, a spring, and stars before the eyes.</summary>
    private static Mix Clash() =>
        new Mix(2.6)
            .Add(Struck.Thump(78, 0.4), 0, 1.8)
            .Add(Struck.Iron(310, 0.7), 0, 0.5, -0.4)
            .Add(Struck.Iron(345, 0.7), 0.004, 0.5, 0.4)
            .Add(
                Wave.Tone(
                        0.9,
                        new Curve(t => 170 + 130 * Math.Exp(-3 * t) * Math.Sin(2 * Math.PI * 12 * t) + 60 * t),
                        1,
                        0.5,
                        0.3
                    )
                    .Times(Curve.Pluck(0.005, 0.8)),
                0.03,
                0.45
            )
            .Sparkle(0.02, 0.9, 14, 0.3)
            .InRoom(0.4);

    private static Mix NextTrain()
    {
        var mix = new Mix(1.6)
            .Add(Air.Whoosh(0.5, 1300, 0.4), 0, 0.6, Curve.Line((0, 0.7), (0.5, -0.5)))
            .Add(Buttons.Bubble(260, 700, 0.12), 0.18, 0.9);
        // Three puffs at 0.42, 0.56 and 0.7 with gains of 0.5, 0.4 and 0.3, so the train seems to
        // move off. A sixth puff would have a gain of 0.
        for (var beat = 0; beat < 3; beat++)
            mix.Add(Chuffs.Puff(Chuffs.Size.Small, beat), 0.42 + beat * 0.14, 0.5 - 0.1 * beat);
        return mix.InRoom(0.25);
    }

    /// <summary>A station's gong, which announces a journey.</summary>
    private static Mix Chosen() =>
        new Mix(2.2)
            .Run(Struck.Marimba, 0, 0.1, 0.8, "C5", "E5", "G5")
            .Run(hertz => Struck.Bell(hertz, 1.4), 0, 0.1, 0.35, "C6", "E6", "G6")
            .InRoom(0.35);

    /// <summary>
    /// The side curve spans exactly the 0.36 s of the whoosh, so the card crosses over completely.
    /// The knock at 0.26 lands before the air has died away.
    /// </summary>
    private static Mix CardPasses() =>
        new Mix(0.7)
            .Add(Air.Whoosh(0.36, 2100, 0.45), 0, 1, Curve.Line((0, 0.6), (0.36, -0.6)))
            .Add(Struck.Wood(560), 0.26, 0.35)
            .InRoom(0.2);

    /// <summary>The card comes forward, turns, and shows its train.</summary>
    private static Mix CardTurns() =>
        new Mix(2.2)
            .Add(Air.Whoosh(0.45, 1200, 0.6), 0, 0.8)
            .Add(Air.Whoosh(0.5, 2400, 0.5), 0.33, 0.9, Curve.Line((0, -0.7), (0.5, 0.7)))
            .Add(Buttons.Tap(1200), 0.72, 1)
            .Run(hertz => Struck.Bell(hertz, 1), 0.74, 0.05, 0.4, "E5", "A5", "C#6", "E6")
            .Sparkle(0.8, 1.5, 8, 0.18, "A5")
            .InRoom(0.35);

    /// <summary>The rival pops up within half a second, and bounces three times, each time less.</summary>
    private static Mix RivalAppears()
    {
        var mix = new Mix(1.2).Add(Buttons.Bubble(240, 760, 0.1), 0, 1);
        // The bounces come closer as they weaken: 0.18 s lies between the first two and 0.09 s
        // between the last two. Pitch follows the time, which gives 384, 438 and 465, and the one
        // strength scales marimba and thump alike.
        foreach (var (at, strength) in new[] { (0.18, 1.0), (0.36, 0.55), (0.45, 0.3) })
            mix.Add(Struck.Marimba(330 + 300 * at), at, 0.6 * strength)
                .Add(Struck.Thump(140, 0.08), at, 0.6 * strength);
        return mix.InRoom(0.25);
    }

    /// <summary>
    /// The tone hops up to 640 in 0.12 s and then drops to 170 at 0.48, where the bubble pops. The
    /// pop hides the end of the tone, so the two times belong together.
    /// </summary>
    private static Mix RivalLeaves() =>
        new Mix(1)
            .Add(
                Wave.Tone(0.5, Curve.Glide((0, 520), (0.12, 640), (0.48, 170)), 1, 0.15, 0.05)
                    .Times(Curve.Hold(0.05, 0.5, 0.12)),
                0,
                0.8
            )
            .Add(Buttons.Bubble(500, 1200, 0.04), 0.48, 0.7)
            .InRoom(0.25);

    /// <summary>Two strokes of a crayon, and a bell says "right".</summary>
    private static Mix CheckMark() =>
        new Mix(1.8)
            .Add(
                Wave.Noise(0.07).BandPass(Curve.Glide((0, 1800), (0.07, 1200)), 2).Times(Curve.Hold(0.02, 0.07, 0.02)),
                0,
                1
            )
            .Add(
                Wave.Noise(0.15).BandPass(Curve.Glide((0, 1300), (0.15, 3000)), 2).Times(Curve.Hold(0.03, 0.15, 0.04)),
                0.08,
                1.1
            )
            .Add(Struck.Bell(Note.Hertz("E6"), 1), 0.2, 0.6)
            .Add(Struck.Bell(Note.Hertz("B6"), 1.1), 0.28, 0.5)
            .InRoom(0.35);

    /// <summary>
    /// Works in both directions, since the glide only needs its two end pitches. The sweep arrives
    /// at 0.28 s, and the wooden knock falls at that moment as the tray's stop.
    /// </summary>
    private static Mix Tray(double from, double to) =>
        new Mix(0.8)
            .Add(
                Wave.Noise(0.3).BandPass(Curve.Glide((0, from), (0.28, to)), 1.2).Times(Curve.Hold(0.1, 0.3, 0.1)),
                0,
                0.9
            )
            .Add(Struck.Wood(380), 0.28, 0.6)
            .InRoom(0.2);
}
