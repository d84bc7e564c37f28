/*
 * Registers an effect for each of five boost kinds under the path that TrainVFXController's table
 * gives for it. Register calls Add once per kind, and Add wraps that kind's emitter builder in a
 * Recipe, whose Build attaches the boost component and fills its _particleSystems array. The
 * builders (Stars, Flames, Lightning, Water and Wind) and the shared Halo create their emitters
 * under the root of the template being built. What Resources.Register receives is a factory that
 * calls Make, not a finished object.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains;

/// <summary>What the five kinds of boost look like. Each begins with a glow round the train, so that nobody misses it.</summary>
internal sealed class BoostEffects : AssetGroup
{
    /// <summary>
    /// The halo and the lightning centre on this point, 13 above the root. Halo subtracts from z to
    /// get behind it: the rays sit at (0, 13, -6) and the glow at (0, 13, -4), so the glow is
    /// nearer to the train.
    /// </summary>
    private static readonly Vector3 s_middle = new(0, 13, 0);

    /// <summary>
    /// The type argument, the kind and the builder of a row belong together: the type decides which
    /// component is attached, the kind which path it is found under. The hex string tints only the
    /// halo, since the builders choose their own colours.
    /// </summary>
    public override void Register()
    {
        Add<ShootingStarVFX>(GameEnums.eBoostTypes.SHOOTING_STAR, "FFE36B", Stars);
        Add<FireBoostVFX>(GameEnums.eBoostTypes.FLASH_FIRE, "FF9A3D", Flames);
        Add<ThunderDriveVFX>(GameEnums.eBoostTypes.THUNDER_DRIVE, "B98BFF", Lightning);
        Add<WaterBoostVFX>(GameEnums.eBoostTypes.WHEELIE_SURF, "7FE3FF", Water);
        Add<WhirlyWindVFX>(GameEnums.eBoostTypes.WHIRLY_WIND, "E8F6FF", Wind);
    }

    /// <param name="streams">What streams from the boost's places on the train, one each, and then what goes round it.</param>
    private static void Add<T>(GameEnums.eBoostTypes kind, string glow, Func<Transform, ParticleEmitter[]> streams)
        where T : ParticleBoostVFX, new()
    {
        // The path is looked up rather than written out here, so a new kind needs an entry in the
        // controller's table before it can be added.
        var path = TrainVFXController.BOOST_TO_TRAIN_VFX_TEMPLATE[kind];
        // The lambda runs on each Build, so every effect made gets emitters of its own. The kind's
        // emitters must stay ahead of the halo in the array, because they match the boost's places
        // one by one; Stars, for example, gives three entries: the tail, the rays and the glow.
        var template = new Recipe(root =>
            root.AddComponent<T>(boost =>
                boost._particleSystems = [.. streams(root.Transform), .. Halo(root.Transform, Color.FromHex(glow))]
            )
        );
        Resources.Register(path, () => template.Make(typeof(T).Name));
    }

    /// <summary>Rays that turn behind the train, and a glow that breathes.</summary>
    private static ParticleEmitter[] Halo(Transform root, Color color) =>
        [
            Sparks.Add(
                root,
                "Rays",
                s_middle - Vector3.UnitZ * 6,
                rays =>
                {
                    // ShowEffect comes first and Hold after it, so Hold's settings are the ones
                    // that stand. The spin of 50 to 70 is added last because Hold sets none; the
                    // glow below goes without it.
                    rays.ShowEffect("Rays", light: 0.7f);
                    Hold(rays, 74, color);
                    rays.Spin = (50, 70);
                }
            ),
            Sparks.Add(
                root,
                "Glow",
                s_middle - Vector3.UnitZ * 4,
                glow =>
                {
                    glow.ShowEffect("Glow", light: 0.6f);
                    Hold(glow, 62, color);
                }
            ),
        ];

    /// <summary>Large pictures that stay on the train, each fading in as the one before fades out.</summary>
    private static void Hold(ParticleEmitter emitter, float size, Color color)
    {
        // Particles that do not live in the world move along with the train, which the halo needs,
        // as its speed is 0. At a rate of 4 and a life of 0.6, about 4 × 0.6 = 2.4 pictures
        // overlap, well within the limit of 6.
        emitter.IsInWorld = false;
        (emitter.Rate, emitter.MaxParticles, emitter.Speed) = (4, 6, 0);
        (emitter.Lifetime, emitter.Rotation) = (0.6f, (0, 360));
        (emitter.MinSize, emitter.MaxSize) = (new Vector3(size), new Vector3(size * 1.2f));
        // The tint is set here for the whole life, while the white keys of the next gradient
        // change only the opacity: 0 at birth, 0.55 in between and 0 at the end. Without those
        // clear ends each picture would pop in and out.
        emitter.Colors = new Gradient(color);
        emitter.ColorOverLife = new Gradient(new Color(1, 1, 1, 0), new Color(1, 1, 1, 0.55f), new Color(1, 1, 1, 0));
    }

    private static ParticleEmitter[] Stars(Transform root) =>
        [
            Sparks.Add(
                root,
                "Tail",
                Vector3.Zero,
                tail =>
                {
                    // The limit leaves room for the longest lives: 80 × 1.5 = 120 stars against
                    // 140. Raising the rate or the lifetime calls for a higher limit too, or the
                    // tail would thin out.
                    tail.ShowParticle("Star", light: 0.15f);
                    (tail.Rate, tail.MaxParticles, tail.Lifetime) = (80, 140, (0.7f, 1.5f));
                    (tail.Shape, tail.Radius, tail.Speed) = (EmitterShape.Sphere, 9, (8, 26));
                    (tail.MinSize, tail.MaxSize) = (new Vector3(5), new Vector3(13));
                    (tail.Rotation, tail.Spin, tail.Inheritance) = ((0, 360), (-260, 260), 0.55f);
                    tail.Colors = new Gradient(
                        Color.FromHex("FFD93F"),
                        Color.FromHex("FFF6C0"),
                        Color.FromHex("FF9AD0")
                    );
                    // Keys are pairs of age and size factor. A star of size 13 is born at 13 × 0.2
                    // = 2.6, is full-grown after a fifth of its life and then shrinks to nothing,
                    // so it needs no fading.
                    tail.SizeOverLife = new Curve((0, 0.2f), (0.2f, 1), (1, 0));
                }
            ),
        ];

    /// <summary>
    /// Two emitters, since this boost streams from two places. Both start at the root's origin with
    /// the same settings, and side serves only as the emitter's name.
    /// </summary>
    private static ParticleEmitter[] Flames(Transform root)
    {
        return [Wheel("Left"), Wheel("Right")];

        ParticleEmitter Wheel(string side) =>
            Sparks.Add(
                root,
                side,
                Vector3.Zero,
                fire =>
                {
                    // Gravity points upwards here, so the flames rise instead of falling. With an
                    // inheritance of 0.8 they keep most of the train's speed and trail off slowly
                    // behind it.
                    fire.ShowParticle("Flame", light: 0.12f);
                    (fire.Rate, fire.MaxParticles, fire.Lifetime) = (60, 60, (0.35f, 0.8f));
                    (fire.Shape, fire.Radius, fire.Speed) = (EmitterShape.Sphere, 2.5f, (4, 14));
                    (fire.MinSize, fire.MaxSize) = (new Vector3(9), new Vector3(17));
                    (fire.Rotation, fire.Gravity, fire.Inheritance) = ((-20, 20), new Vector3(0, 42, 0), 0.8f);
                    fire.Colors = new Gradient(Color.White, Color.FromHex("FFC36B"));
                    fire.SizeOverLife = new Curve((0, 0.5f), (0.25f, 1), (1, 0));
                }
            );
    }

    /// <summary>
    /// The bolts are bound to the train, while the sparks are thrown off: they take on 0.7 of its
    /// speed and are pulled down by a gravity of -60.
    /// </summary>
    private static ParticleEmitter[] Lightning(Transform root) =>
        [
            Sparks.Add(
                root,
                "Bolts",
                s_middle,
                bolts =>
                {
                    bolts.ShowParticle("Bolt", light: 0.12f);
                    // Bolts live 0.3 at most, and staying with the train keeps them round its body
                    // for that short time. About 26 × 0.3 = 8 can show at once, half the limit.
                    bolts.IsInWorld = false;
                    (bolts.Rate, bolts.MaxParticles, bolts.Lifetime) = (26, 16, (0.12f, 0.3f));
                    (bolts.Shape, bolts.Radius, bolts.Speed) = (EmitterShape.Sphere, 15, (6, 30));
                    (bolts.MinSize, bolts.MaxSize) = (new Vector3(11), new Vector3(22));
                    bolts.Rotation = (-70, 70);
                    bolts.Colors = new Gradient(Color.White, Color.FromHex("FFF08A"), Color.FromHex("C9B0FF"));
                }
            ),
            Sparks.Add(
                root,
                "Sparks",
                s_middle,
                sparks =>
                {
                    sparks.ShowParticle("Spark", light: 0.6f);
                    (sparks.Rate, sparks.MaxParticles, sparks.Lifetime) = (60, 70, (0.3f, 0.9f));
                    (sparks.Shape, sparks.Radius, sparks.Speed) = (EmitterShape.Sphere, 12, (20, 60));
                    (sparks.MinSize, sparks.MaxSize) = (new Vector3(3), new Vector3(7));
                    (sparks.Gravity, sparks.Inheritance) = (new Vector3(0, -60, 0), 0.7f);
                }
            ),
        ];

    /// <summary>
    /// Drops spring from a box 22 wide and fall under a gravity of -90. The foam starts further
    /// forward, at z 12, and sets no gravity.
    /// </summary>
    private static ParticleEmitter[] Water(Transform root) =>
        [
            Sparks.Add(
                root,
                "Spray",
                Vector3.Zero,
                spray =>
                {
                    spray.ShowParticle("Drop");
                    (spray.Rate, spray.MaxParticles, spray.Lifetime) = (110, 130, (0.5f, 1));
                    (spray.Shape, spray.BoxSize) = (EmitterShape.Box, new Vector3(22, 2, 4));
                    (spray.Speed, spray.Angle, spray.Gravity) = ((30, 60), 60, new Vector3(0, -90, 0));
                    (spray.MinSize, spray.MaxSize) = (new Vector3(4), new Vector3(9));
                    (spray.Inheritance, spray.Rotation) = (0.85f, (-30, 30));
                }
            ),
            Sparks.Add(
                root,
                "Foam",
                new Vector3(0, 3, 12),
                foam =>
                {
                    // The foam consists of solid puffs, so it sets mesh and material itself
                    // instead of calling ShowParticle or ShowEffect as the other emitters do. Both
                    // are shared resources: change the emitter's settings here, not the mesh or
                    // the material.
                    foam.Mesh = Resources.Load<Mesh>("Models/Scenery/SteamPuff");
                    foam.SharedMaterial = Material.Lit;
                    foam.CastsShadow = false;
                    (foam.Rate, foam.MaxParticles, foam.Lifetime) = (46, 50, (0.4f, 0.9f));
                    (foam.Shape, foam.BoxSize, foam.Speed) = (EmitterShape.Box, new Vector3(26, 2, 6), (4, 10));
                    (foam.MinSize, foam.MaxSize, foam.Inheritance) = (new Vector3(4), new Vector3(8), 0.75f);
                    foam.Colors = new Gradient(Color.FromHex("BFF1FF"), Color.White, Color.FromHex("6FD3F5"));
                    foam.SizeOverLife = new Curve((0, 0.3f), (0.3f, 1), (1, 0));
                }
            ),
        ];

    /// <summary>
    /// The gusts are soft puffs from the root's origin, and the leaves fly round the middle of the
    /// train. Both take over most of its speed, 0.7 and 0.75, so that they are not left behind at
    /// once.
    /// </summary>
    private static ParticleEmitter[] Wind(Transform root) =>
        [
            Sparks.Add(
                root,
                "Gusts",
                Vector3.Zero,
                gusts =>
                {
                    gusts.ShowParticle("Puff", light: 0.2f);
                    (gusts.Rate, gusts.MaxParticles, gusts.Lifetime) = (60, 90, (0.5f, 1.1f));
                    (gusts.Shape, gusts.Radius, gusts.Speed) = (EmitterShape.Sphere, 13, (16, 34));
                    (gusts.MinSize, gusts.MaxSize) = (new Vector3(7), new Vector3(15));
                    (gusts.Rotation, gusts.Spin, gusts.Inheritance) = ((0, 360), (200, 420), 0.7f);
                    gusts.Colors = new Gradient(Color.White, Color.FromHex("CDEBFF"));
                    // The fade at both ends is needed because the size never reaches 0: a puff of
                    // size 15 grows from 15 × 0.4 = 6 to 15 × 1.6 = 24 and would otherwise vanish
                    // at its largest.
                    gusts.ColorOverLife = new Gradient(new Color(1, 1, 1, 0), Color.White, new Color(1, 1, 1, 0));
                    gusts.SizeOverLife = new Curve((0, 0.4f), (1, 1.6f));
                }
            ),
            Sparks.Add(
                root,
                "Leaves",
                s_middle,
                leaves =>
                {
                    leaves.ShowEffect("ConfettiGreen");
                    (leaves.Rate, leaves.MaxParticles, leaves.Lifetime) = (24, 40, (0.6f, 1.4f));
                    (leaves.Shape, leaves.Radius, leaves.Speed) = (EmitterShape.Sphere, 14, (10, 30));
                    (leaves.MinSize, leaves.MaxSize) = (new Vector3(3), new Vector3(6));
                    (leaves.Rotation, leaves.Spin, leaves.Inheritance) = ((0, 360), (-400, 400), 0.75f);
                }
            ),
        ];

    /// <summary>
    /// Turns a delegate into a Template, so that Add can describe each kind with a closure over its
    /// builder and glow instead of a class per kind.
    /// </summary>
    private sealed class Recipe(Action<SceneObject> build) : Template
    {
        public override void Build(SceneObject root) => build(root);
    }
}
