/*
 * Gives the meadow an evening sky and a camera that circles the first train, by overriding two
 * steps of MeadowShowcase. BuildAir sets sky, fog and a low sun. AddCamera hangs the ribbons and
 * sparkles on the engine, then builds a virtual camera under a state-driven one, which the brain
 * on the real camera takes as its source.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>The meadow in the evening: a train trails a rainbow and sparkles, and touches set off fireworks.</summary>
[SceneName("Showcase/Sparks", About = "steam, sparkles and ribbons of light; a touch sets off fireworks")]
internal sealed class SparksShowcase : MeadowShowcase
{
    private static readonly string[] s_rainbow = ["FF5A6E", "FF9A3D", "FFD93F", "5BE08A", "4DB8FF", "B98BFF"];

    protected override void BuildAir()
    {
        new SceneObject("Air").AddComponent<Atmosphere>(air =>
        {
            air.SkyTop = Color.FromHex("2B2A78");
            air.SkyMiddle = Color.FromHex("A45FC4");
            air.Horizon = Color.FromHex("FFB48A");
            // Trilight goes with the three colours that follow: light from the sky, the equator
            // and the ground.
            air.AmbientMode = AmbientMode.Trilight;
            air.SkyLight = Color.FromHex("7A6CC8");
            air.EquatorLight = Color.FromHex("A5729A");
            air.GroundLight = Color.FromHex("5C5A70");
            (air.FogStart, air.FogEnd) = (300, 3600);
        });
        var sun = new SceneObject("Sun").AddComponent<Light>();
        // A pitch of 9 degrees keeps the sun just above the horizon, which gives long shadows.
        sun.Transform.EulerAngles = new Vector3(9, 200, 0);
        (sun.Color, sun.Intensity, sun.ShadowDistance) = (Color.FromHex("FFB066"), 1.25f, 620);
        sun.AddComponent<LensFlare>();
    }

    protected override void AddCamera(MeadowRider rider)
    {
        // Needs a rider that already has a vehicle, since an empty list would throw here. The
        // effects and the camera share this transform.
        var engine = rider._vehicles[0].Vehicle.Transform;
        AddRainbow(engine);
        AddSparkles(engine);

        var choice = new SceneObject("Cameras").AddComponent<StateDrivenCamera>();
        var shot = new SceneObject("Round the train", choice.Transform).AddComponent<VirtualCamera>();
        (shot.FollowTarget, shot.LookAtTarget) = (engine, engine);
        (shot.LookAtOffset, shot.FieldOfView) = (new Vector3(0, 26, -20), 48);
        shot.FollowDamping = new Vector3(0.3f, 0.3f, 0);
        // SlowCircle writes FollowOffset itself, which is why no offset is set here.
        shot.AddComponent<SlowCircle>();
        var states = new AnimationController("Cameras");
        // The state takes its name from the shot's object, so the two names stay equal if that one
        // is changed.
        states.AddState(shot.Name);
        choice.Animator = choice.AddComponent<Animator>(animator => animator.Controller = states);

        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(camera => (camera.Near, camera.Far) = (4, 6000));
        camera.AddComponent<AudioListener>();
        camera.AddComponent<CameraBrain>(brain => brain.Source = choice);
        camera.AddComponent<Fireworks>();
    }

    /// <summary>Six ribbons, one above the other, that the engine draws behind its cab.</summary>
    private static void AddRainbow(Transform engine)
    {
        for (var i = 0; i < s_rainbow.Length; i++)
        {
            var ribbon = new SceneObject("Rainbow", engine).AddComponent<Trail>();
            // The ribbons step down by 0.26 from 4.9, which puts the sixth at 3.6. They are
            // children of the engine, so the heights are in its local units.
            ribbon.Transform.LocalPosition = new Vector3(0, 4.9f - i * 0.26f, -1.6f);
            (ribbon.Seconds, ribbon.MinStep) = (2.2f, 2);
            // The width grows from nothing to 2.2 over the first 6 percent and then stays, so a
            // ribbon starts as a point and not as a blunt edge.
            ribbon.Width = new Curve((0, 0), (0.06f, 2.2f), (1, 2.2f));
            var color = Color.FromHex(s_rainbow[i]);
            // The last key is the same colour with zero alpha, so the end fades out without a
            // change of hue.
            ribbon.Colors = new Gradient(color, color, color.WithAlpha(0));
            ribbon.SharedMaterial = new Material("Zipvale/Glow");
            ribbon.SharedMaterial.SetFloat("_Light", 0.25f);
        }
    }

    private static void AddSparkles(Transform engine)
    {
        // At a rate of 55 and a longest life of 1.8 seconds, about 99 sparkles live at once, well
        // below the limit of 200, so the limit does not thin the stream.
        var sparkles = new SceneObject("Sparkles", engine).AddComponent<ParticleEmitter>(sparkles =>
        {
            sparkles.ShowSprite("SpriteAtlases/Effects/EffectsData", "SparkleGold", light: 0.5f);
            (sparkles.Rate, sparkles.MaxParticles) = (55, 200);
            (sparkles.Shape, sparkles.BoxSize) = (EmitterShape.Box, new Vector3(2.4f, 3.4f, 3));
            (sparkles.Lifetime, sparkles.Speed) = ((0.7f, 1.8f), (0, 6));
            (sparkles.MinSize, sparkles.MaxSize) = (new Vector3(3), new Vector3(9));
            // The size peaks at 0.2, dips to 0.4 and rises again to 0.9 before it ends at zero, so
            // a sparkle seems to twinkle twice.
            sparkles.SizeOverLife = new Curve((0, 0), (0.2f, 1), (0.45f, 0.4f), (0.6f, 0.9f), (1, 0));
            (sparkles.Rotation, sparkles.Spin) = ((-20, 20), (-60, 60));
            sparkles.Gravity = new Vector3(0, -9, 0);
        });
        sparkles.Transform.LocalPosition = new Vector3(0, 2.2f, -1.5f);
    }
}
