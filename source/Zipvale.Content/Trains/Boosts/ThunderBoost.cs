/*
 * Builds the thunder boost as six emitters, all children of the root, and hands each to its field
 * of ThunderDriveVFX. The cloud and the bolt share the point s_sky; the crackle and the charge
 * share s_middle; the sparks and the trail start just above the root. The three lightning emitters
 * begin with Crackle, which sets their common look, and then override what differs. Those
 * overrides must therefore come after the call.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains.Boosts;

/// <summary>A little storm cloud above the train strikes it, and the charge crackles out at sides and rails.</summary>
[Resource("Prefabs/Trains/Boosts/ThunderDriveVFX")]
internal sealed class ThunderBoost : Template
{
    /// <summary>The distance from the top of the train to the cloud.</summary>
    private const float BoltLength = 15;

    /// <summary>
    /// The top of the train is taken as 25, so the cloud hangs at 25 + 15 = 40. A longer bolt
    /// raises the cloud with it.
    /// </summary>
    private static readonly Vector3 s_sky = new(0, 25 + BoltLength, 0);
    private static readonly Vector3 s_middle = new(0, 12, 0);

    public override void Build(SceneObject root) =>
        root.AddComponent<ThunderDriveVFX>(thunder =>
        {
            thunder._thunderStormCloudParticleSystem = Sparks.Add(
                root.Transform,
                "Cloud",
                s_sky,
                static cloud =>
                {
                    // The burst of 8 fills the cloud at once, and a duration of 60 keeps it from
                    // repeating soon. By 0.7, when the first puffs can die, 8 + 22 × 0.7 = 23.4
                    // have appeared, just within the limit of 24.
                    cloud.ShowPuff();
                    (cloud.Rate, cloud.Bursts, cloud.Duration) = (22, [(0, 8)], 60);
                    (cloud.MaxParticles, cloud.Lifetime, cloud.IsInWorld) = (24, (0.7f, 0.9f), false);
                    (cloud.Shape, cloud.BoxSize, cloud.Speed) = (EmitterShape.Box, new Vector3(24, 4, 16), (-6, 0));
                    (cloud.MinSize, cloud.MaxSize, cloud.Rotation) = (new Vector3(8), new Vector3(12), (0, 360));
                    cloud.Colors = new Gradient(Color.FromHex("7C6FD0"), Color.FromHex("B0A3EE"));
                    cloud.SizeOverLife = new Curve((0, 0.3f), (0.2f, 1), (0.75f, 1), (1, 0));
                }
            );
            thunder._boltParticleSystem = Sparks.Add(
                root.Transform,
                "Bolt",
                s_sky,
                static bolt =>
                {
                    // Crackle has to run first: the next line copies the MaxSize it sets, so that
                    // every bolt is 15, and the vertices below need the mesh to be there. A corner
                    // at y 0.5 moves to 0 and one at -0.5 to -1.4. A full-size bolt thus hangs 15
                    // × 1.4 = 21 down from the cloud, from 40 to 19, and ends inside the train
                    // rather than above it.
                    Crackle(bolt, 9, BoltLength, (0.16f, 0.24f));
                    (bolt.MinSize, bolt.Rotation) = (bolt.MaxSize, (-22, 22));
                    (bolt.Shape, bolt.BoxSize, bolt.Speed) = (EmitterShape.Box, new Vector3(20, 0, 2), 0);

                    // The bolt hangs from the cloud by its upper end.
                    bolt.Mesh!.Vertices = bolt
                        .Mesh.Vertices.ToArray()
                        .Select(static corner => (corner - Vector3.UnitY * 0.5f) * 1.4f)
                        .ToArray();
                }
            );
            thunder._loopingParticleSystem = Sparks.Add(
                root.Transform,
                "Crackle",
                s_middle,
                static crackle =>
                {
                    // Sizes run from 17 × 0.65 = 11 to 17. The half turn about the vertical axis,
                    // given as angles below, points the emitter backwards.
                    Crackle(crackle, 30, 17, (0.2f, 0.3f));

                    // A flat ring: the sparks shoot out all round the body, but not in front of the face.
                    (crackle.Radius, crackle.Angle, crackle.Speed, crackle.Stretch) = (10, 110, (60, 90), 0.01f);
                },
                angles: new Vector3(0, 180, 0)
            );
            thunder._lingeringParticleSystemVertical = Sparks.Add(
                root.Transform,
                "Charge",
                s_middle,
                static charge =>
                {
                    // Rings travel 50 × 0.45 = 22.5 in their life while they widen from 56 × 0.4 =
                    // 22 to 56. About 5 × 0.45 = 2.25 show at once, and each must fade out because
                    // it is widest when it dies.
                    charge.ShowEffect("Ring", light: 0.4f);
                    (charge.Rate, charge.MaxParticles, charge.Lifetime) = (5, 4, 0.45f);
                    (charge.Speed, charge.Angle, charge.IsInWorld) = (-50, 0, false);
                    charge.MinSize = charge.MaxSize = new Vector3(56);
                    charge.Colors = new Gradient(Color.FromHex("B98BFF"));
                    charge.SizeOverLife = new Curve((0, 0.4f), (1, 1));
                    charge.ColorOverLife = new Gradient(Color.White, Color.White, Color.White.WithAlpha(0));
                }
            );
            thunder._lingeringParticleSystemHorizontal = Sparks.Add(
                root.Transform,
                "Sparks",
                Vector3.UnitY,
                static sparks =>
                {
                    // The limit of 40 is the rate times the longest life, 50 × 0.8, so these three
                    // values should change together.
                    sparks.ShowEffect("Sparkle", light: 0.4f);
                    (sparks.Rate, sparks.MaxParticles, sparks.Lifetime) = (50, 40, (0.4f, 0.8f));
                    (sparks.Shape, sparks.Radius, sparks.Speed) = (EmitterShape.Sphere, 9, (20, 50));
                    (sparks.MinSize, sparks.MaxSize, sparks.Inheritance) = (new Vector3(4), new Vector3(8), 0.7f);
                    sparks.Colors = new Gradient(Color.FromHex("FFF08A"), Color.FromHex("9FE8FF"));
                    sparks.SizeOverLife = new Curve((0, 1), (1, 0));
                }
            );
            thunder._lightningTrailParticleSystem = Sparks.Add(
                root.Transform,
                "Trail",
                Vector3.UnitY,
                static trail =>
                {
                    // Crackle binds its lightning to the train, so the next line has to put this
                    // one back in the world. With half the train's speed it then drops behind, and
                    // gravity lifts it.
                    Crackle(trail, 30, 15, (0.3f, 0.5f));
                    (trail.IsInWorld, trail.Inheritance, trail.Gravity) = (true, 0.5f, new Vector3(0, 60, 0));
                    (trail.Shape, trail.BoxSize, trail.Speed) = (EmitterShape.Box, new Vector3(20, 2, 2), 0);
                    trail.Rotation = (-50, 50);
                }
            );

            // Brighter than white, or it would look muddy in the shade.
            thunder._blinkColor = new Color(1.5f, 1.35f, 0.5f, 0.25f);
            thunder._overrideSpeedLinesGradient = true;
            thunder._boostSpeedLinesGradient = Streaks.Fading("FFF27A", "9B6BFF");
        });

    /// <summary>
    /// Sets the look that the bolt, the crackle and the trail share; size is the largest size, and
    /// the smallest is 0.65 of it. The limit is fixed at 16, so the rate times the longest lifetime
    /// should stay below that. The trail comes closest with 30 × 0.5 = 15.
    /// </summary>
    private static void Crackle(ParticleEmitter bolts, float rate, float size, Between lifetime)
    {
        bolts.ShowParticle("Lightning");
        (bolts.Rate, bolts.MaxParticles, bolts.Lifetime, bolts.IsInWorld) = (rate, 16, lifetime, false);
        (bolts.MinSize, bolts.MaxSize) = (new Vector3(size * 0.65f), new Vector3(size));
        // Lightning appears at 0.7 of its size and goes at 0.4, so it snaps on and off instead of
        // growing from nothing.
        bolts.SizeOverLife = new Curve((0, 0.7f), (0.2f, 1), (0.8f, 1), (1, 0.4f));
    }
}
