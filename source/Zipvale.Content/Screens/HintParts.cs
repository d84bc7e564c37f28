using System.Numerics;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens;

/// <summary>Tap hints and the white overlay, for any screen. Their owners call <c>Init</c>.</summary>
internal static class HintParts
{
    private const float RingDiameter = 300;
    private const int Rings = 3;

    /// <summary>
    /// Adds three rings that grow to a diameter. They begin to fade when they reach half of it, so only rings in front
    /// of their button are clearly visible.
    /// </summary>
    public static TapPulseHint AddTapHint(
        Transform parent,
        float diameter,
        float x = 0,
        float y = 0,
        float z = 0,
        bool hasStars = false
    )
    {
        var group = AddGroup(parent, "TapHint", x, y, z);
        return group.AddComponent<TapPulseHint>(hint =>
        {
            for (var i = 0; i < Rings; i++)
            {
                hint._pulseHintCircles.Add(AddPulseRing(group, diameter));
            }

            hint._starParticles = hasStars ? AddStarBurst(group, diameter) : null;
        });
    }

    public static PulseHintCircle AddPulseRing(Transform parent, float diameter)
    {
        var group = AddGroup(parent, "Pulse");
        var anchor = AddGroup(group, "Anchor");
        var ring = AddSprite(anchor, "Effects", "HintRing", scale: diameter / RingDiameter);
        anchor.SceneObject.SetActive(false);
        return group.AddComponent<PulseHintCircle>(circle =>
            (circle._pulseSprite, circle._pulseAnimationAnchor) = (ring, anchor)
        );
    }

    /// <summary>Adds golden stars that fly out to about a diameter each time the emitter is played.</summary>
    public static ParticleEmitter AddStarBurst(Transform parent, float diameter, int count = 6) =>
        Sparks.Add(
            parent,
            "Stars",
            Vector3.Zero,
            stars =>
            {
                stars.ShowEffect("StarBit");
                (stars.Rate, stars.Bursts, stars.Duration, stars.IsLooping) = (0, [(0, count)], 0.1f, false);
                // A cone this wide is flat, so the stars stay in the plane of the screen.
                (stars.Shape, stars.Angle, stars.IsInWorld) = (EmitterShape.Cone, 90, false);
                (stars.Speed, stars.Drag, stars.Lifetime) = ((diameter * 1.4f, diameter * 2), 3, (0.5f, 0.8f));
                (stars.MinSize, stars.MaxSize) = (new Vector3(diameter * 0.1f), new Vector3(diameter * 0.18f));
                (stars.Rotation, stars.Spin, stars.MaxParticles) = ((0, 360), (-200, 200), count * 4);
                stars.ColorOverLife = new Gradient(Color.White, Color.White, Color.White.WithAlpha(0));
            }
        );

    /// <summary>Adds a white overlay, hidden at first, which does not block touches.</summary>
    public static WhiteScreenController AddWhiteScreen(Transform parent, float z)
    {
        var group = AddGroup(parent, "WhiteScreen", z: z);
        var white = AddCover(group, "White", Color.White, 0);
        white.SceneObject.SetActive(false);
        return group.AddComponent<WhiteScreenController>(screen => screen._renderer = white);
    }
}
