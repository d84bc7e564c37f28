/*
 * Makes one-shot particle emitters for the scenery. Pieces and Pictures both go through Throw,
 * which sets the common defaults, then lets the caller's callback change them, and aims the cone
 * upwards. Splash starts from Pieces and recolours the result. From and After return the emitter
 * they change, so callers chain them to move, aim and delay a burst.
 */
using System.Numerics;
using Zipvale.Content.Trains;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks;

/// <summary>Scenery particles that are thrown up once and fall back. Sizes and speeds are in track units.</summary>
internal static class Bursts
{
    /// <summary>
    /// Pairs of life share and size factor. A particle that lives 2 seconds grows from 0.6 to full
    /// size in 0.2 seconds, keeps it until 1.5 seconds and then shrinks to nothing, so that it does
    /// not pop out of sight.
    /// </summary>
    private static readonly Curve s_shrinking = new((0, 0.6f), (0.1f, 1), (0.75f, 1), (1, 0));

    /// <summary>Small copies of a model that tumble.</summary>
    public static ParticleEmitter Pieces(Transform parent, string model, int count, float size, float speed = 90) =>
        Throw(
            parent,
            model,
            count,
            size,
            speed,
            pieces =>
            {
                (pieces.Mesh, pieces.SharedMaterial) = (Resources.Load<Mesh>("Models/Scenery/" + model), Material.Lit);
                (pieces.Rotation, pieces.Spin) = ((1, 360), (-400, 400));
            }
        );

    /// <summary>Round drops of water.</summary>
    public static ParticleEmitter Splash(Transform parent, int count = 50, float size = 6, float speed = 80)
    {
        // With the default speed of 80, drops leave at 40 to 80 units a second. Colours, angle and
        // lifetime are replaced afterwards, which narrows the cone from 55 to 32.
        var drops = Pieces(parent, "Snowball", count, size, speed);
        drops.Colors = new Gradient(Color.White, Color.White, Color.FromHex("9FE8FF"));
        (drops.Angle, drops.Lifetime) = (32, (0.9f, 1.4f));
        return drops;
    }

    /// <summary>Flat pictures from the particles' atlas, such as "Star", in random colours of a gradient.</summary>
    public static ParticleEmitter Pictures(
        Transform parent,
        string picture,
        int count,
        float size,
        float speed,
        Gradient colors
    ) =>
        Throw(
            parent,
            picture,
            count,
            size,
            speed,
            pictures =>
            {
                // Runs inside Throw after its defaults, so the weaker gravity of -30 replaces -90
                // and pictures float down more slowly than pieces.
                pictures.ShowParticle(picture);
                (pictures.Colors, pictures.Rotation, pictures.Spin) = (colors, (0, 360), (-200, 200));
                (pictures.Gravity, pictures.Drag) = (new Vector3(0, -30, 0), 1.2f);
            }
        );

    /// <summary>Sets the origin of the particles and the direction of their cone, relative to their parent.</summary>
    public static ParticleEmitter From(this ParticleEmitter emitter, Vector3 position, Vector3 direction)
    {
        (emitter.Transform.LocalPosition, emitter.Transform.LocalRotation) = (position, Rotations.Look(direction));
        // Replaces the origin and upward direction that Throw has set.
        return emitter;
    }

    /// <summary>Delays the burst.</summary>
    public static ParticleEmitter After(this ParticleEmitter emitter, float seconds)
    {
        (emitter.Bursts, emitter.Duration) = ([(seconds, emitter.MaxParticles)], seconds + 0.1f);
        // Bursts gets a new list with one entry, so a later call replaces the earlier delay.
        // After(1.1f) leaves one burst at 1.1 seconds and a duration of 1.2, just long enough to
        // contain it.
        return emitter;
    }

    /// <summary>
    /// The rate is 0 and looping is off, so particles come only from the burst. Sizes and speeds
    /// range from half the given value to the full one.
    /// </summary>
    private static ParticleEmitter Throw(
        Transform parent,
        string name,
        int count,
        float size,
        float speed,
        Action<ParticleEmitter> author
    ) =>
        Sparks
            .Add(
                parent,
                name,
                default,
                emitter =>
                {
                    (emitter.Rate, emitter.IsLooping, emitter.MaxParticles, emitter.CastsShadow) = (
                        0,
                        false,
                        count,
                        false
                    );
                    (emitter.MinSize, emitter.MaxSize) = (new Vector3(size / 2), new Vector3(size));
                    (emitter.Speed, emitter.Lifetime, emitter.Angle) = ((speed / 2, speed), (1.2f, 2), 55);
                    (emitter.Gravity, emitter.SizeOverLife) = (new Vector3(0, -90, 0), s_shrinking);
                    // After reads MaxParticles, so the count must be set before this call. The
                    // callback comes last and can override the defaults.
                    author(emitter.After(0));
                }
            )
            .From(default, Vector3.UnitY);
}
