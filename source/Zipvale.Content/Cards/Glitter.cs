/*
 * Builds particle emitters for flat screens through `Sparks.Add`, whose callback sets up each
 * emitter. Twinkles and sprays emit steadily at a given rate, while bursts and flashes have a rate
 * of zero and emit one batch per play. The methods keep no reference to what they add, so the
 * caller positions, combines or plays the returned emitter. `StatPanel`, for example, hangs a
 * flash under a burst.
 */
using System.Numerics;
using Zipvale.Content.Trains;
using Zipvale.Engine;

namespace Zipvale.Content.Cards;

/// <summary>Particles for flat screens, which wait until they are played.</summary>
internal static class Glitter
{
    /// <summary>
    /// A size curve from nothing to full size at a quarter of the life and back to nothing, so
    /// particles neither pop up nor vanish abruptly. One that lives 0.8 s is largest after 0.2 s.
    /// </summary>
    private static readonly Curve s_flare = new((0, 0), (0.25f, 1), (1, 0));

    /// <summary>Sparkles that flare up all over a rectangle.</summary>
    public static ParticleEmitter AddTwinkles(
        Transform parent,
        Vector2 area,
        float rate,
        float z = 0,
        string picture = "SparkleGold"
    ) =>
        Sparks.Add(
            parent,
            "Twinkles",
            new Vector3(0, 0, z),
            twinkles =>
            {
                // The limit follows from the rate: no sparkle lives longer than 1 s, so about
                // `rate` of them exist at once, and four are spare. A rate of 9 gives 13. Speed 0
                // leaves each sparkle where it appeared.
                twinkles.ShowEffect(picture, light: 0.3f);
                (twinkles.Shape, twinkles.BoxSize, twinkles.Speed) = (EmitterShape.Box, new Vector3(area, 0), 0);
                (twinkles.Rate, twinkles.Lifetime, twinkles.MaxParticles) = (rate, (0.5f, 1), (int)rate + 4);
                (twinkles.MinSize, twinkles.MaxSize) = (new Vector3(26), new Vector3(70));
                (twinkles.SizeOverLife, twinkles.Spin) = (s_flare, (-60, 60));
            }
        );

    /// <summary>Pictures of the effects' atlas that burst out towards the viewer, about as far as `reach`.</summary>
    public static ParticleEmitter AddBurst(Transform parent, string picture, int count, float reach, float size)
    {
        var burst = Sparks.Add(
            parent,
            picture + "Burst",
            Vector3.Zero,
            bits =>
            {
                // The limit of twice the count leaves room for a second play while bits of the
                // first, which live up to 1.2 s, are still flying. A reach of 150 gives starting
                // speeds from 330 to 600, which the drag then slows.
                bits.ShowEffect(picture);
                (bits.Rate, bits.Bursts, bits.Duration, bits.IsLooping) = (0, [(0, count)], 0.05f, false);
                (bits.Shape, bits.Angle, bits.MaxParticles) = (EmitterShape.Cone, 90, count * 2);
                (bits.Speed, bits.Drag, bits.Lifetime) = ((reach * 2.2f, reach * 4), 3.5f, (0.6f, 1.2f));
                (bits.MinSize, bits.MaxSize) = (new Vector3(size * 0.5f), new Vector3(size));
                (bits.Rotation, bits.Spin) = ((0, 360), (-220, 220));
                bits.SizeOverLife = new Curve((0, 0.4f), (0.12f, 1), (0.6f, 0.85f), (1, 0));
            }
        );
        // Half a turn about y points the emitter at the viewer, who is on the side of negative z.
        // Children turn too: a child at local z 5 ends up 5 nearer to the viewer.
        burst.Transform.Rotation = Rotations.FromEuler(0, 180, 0);
        return burst;
    }

    /// <summary>A fountain of small pictures from the effects' atlas.</summary>
    public static ParticleEmitter AddSpray(Transform parent, string picture, float rate)
    {
        var spray = Sparks.Add(
            parent,
            picture + "Spray",
            Vector3.Zero,
            bits =>
            {
                bits.ShowEffect(picture);
                (bits.Rate, bits.Lifetime, bits.Angle, bits.Speed) = (rate, (0.5f, 0.9f), 75, (200, 520));
                (bits.MinSize, bits.MaxSize, bits.Spin) = (new Vector3(24), new Vector3(52), (-220, 220));
                (bits.Gravity, bits.SizeOverLife) = (new Vector3(0, -900, 0), s_flare);
            }
        );
        // A turn of -90 would point the fountain straight up; the other 20 degrees lean it towards
        // the viewer.
        spray.Transform.Rotation = Rotations.FromEuler(-110, 0, 0);
        return spray;
    }

    /// <summary>One picture of the effects' atlas that swells to a size and fades.</summary>
    public static ParticleEmitter AddFlash(Transform parent, string picture, float size, float seconds) =>
        Sparks.Add(
            parent,
            picture,
            Vector3.Zero,
            flash =>
            {
                // A flash is a single particle that stands still. The limit of 2 lets a new one
                // start before the last has faded.
                flash.ShowEffect(picture, light: 0.3f);
                (flash.Rate, flash.Bursts, flash.Duration, flash.IsLooping) = (0, [(0, 1)], 0.05f, false);
                (flash.Speed, flash.Lifetime, flash.MaxParticles) = (0, seconds, 2);
                flash.MinSize = flash.MaxSize = new Vector3(size);
                // With size 300, the picture starts at 60, reaches 240 after 30% of its life and
                // 300 at its end.
                flash.SizeOverLife = new Curve((0, 0.2f), (0.3f, 0.8f), (1, 1));
                // The repeated white delays the fade, so the picture is still opaque while it does
                // most of its growing.
                flash.ColorOverLife = new Gradient(Color.White, Color.White, Color.White.WithAlpha(0));
            }
        );
}
