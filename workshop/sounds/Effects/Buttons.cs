/*
 * Builds short sounds for the interface from a few parts: Tap is the dry contact, Bubble the
 * pitched drop that follows it by milliseconds, and Slide a sweep of noise for panels. Toggles use
 * two marimba notes in place of the bubble. Cards and ChillyCastle call Bubble as well, so a
 * change to it is heard outside the interface too.
 */
using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>The sounds of buttons and panels.</summary>
public static class Buttons
{
    /// <summary>
    /// Opposite actions move in opposite directions, which tells them apart by ear: the bubble
    /// falls from 380 to 300 on press and rises from 460 to 920 on release, and the toggles swap G4
    /// and C5.
    /// </summary>
    public static IEnumerable<Effect> All =>
        [
            new(
                "ZVL2_UI_GenericButton",
                -23,
                () => new Mix(0.5).Add(Tap(1500)).Add(Bubble(420, 980, 0.09), 0.012).InRoom(0.2)
            ),
            new(
                "Button_Down",
                -25,
                () => new Mix(0.4).Add(Tap(1100)).Add(Bubble(380, 300, 0.05), 0.004, 0.7).InRoom(0.15)
            ),
            new(
                "Button_Up",
                -25,
                () => new Mix(0.4).Add(Tap(1900), 0, 0.5).Add(Bubble(460, 920, 0.07), 0.004).InRoom(0.15)
            ),
            new(
                "Toggle_On",
                -23,
                () => new Mix(0.7).Add(Tap(1500)).Run(Struck.Marimba, 0.01, 0.07, 0.8, "G4", "C5").InRoom(0.2)
            ),
            new(
                "Toggle_Off",
                -24,
                () => new Mix(0.7).Add(Tap(1200)).Run(Struck.Marimba, 0.01, 0.07, 0.8, "C5", "G4").InRoom(0.2)
            ),
            new("Panel_SlideIn", -27, () => Slide(300, 1500)),
            new("Panel_SlideOut", -28, () => Slide(1500, 320)),
        ];

    /// <summary>A drop of sound whose pitch leaps, in most cases up.</summary>
    public static Wave Bubble(double from, double to, double seconds) =>
        Wave.Tone(seconds * 2.5, Curve.Glide((0, from), (seconds, to)), 1, 0.12, 0.05)
            .Times(Curve.Pluck(0.006, seconds * 2.2));

    /// <summary>A fingertip on wood.</summary>
    public static Wave Tap(double hertz) =>
        Wave.Noise(0.05).BandPass(hertz, 1.6).Times(Curve.Pluck(0.001, 0.035) * 1.6);

    /// <summary>
    /// The sweep reaches its last pitch at 0.28 seconds, exactly when the tap marks that the panel
    /// has stopped; move both together.
    /// </summary>
    private static Mix Slide(double from, double to) =>
        new Mix(0.7)
            .Add(
                Wave.Noise(0.34).BandPass(Curve.Glide((0, from), (0.28, to)), 1.4).Times(Curve.Hold(0.12, 0.32, 0.16)),
                side: Curve.Line((0, -0.4), (0.3, 0.4))
            )
            .Add(Tap(700), 0.28, 0.5)
            .InRoom(0.2);
}
