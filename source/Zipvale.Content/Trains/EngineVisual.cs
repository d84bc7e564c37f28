using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;
using Zipvale.Game.Trains;

namespace Zipvale.Content.Trains;

/// <summary>An engine with its face, its whistle and its effects.</summary>
internal sealed class EngineVisual(GameEnums.eTrainIDs train, string name)
    : VehicleVisual(train, name, "Models/Trains/")
{
    /// <summary>Height at which the race camera follows the train.</summary>
    private const float FollowHeight = 15;

    protected override IEnumerable<TrainBodyAnimationController.eStuntType> Stunts =>
        Enum.GetValues<TrainBodyAnimationController.eStuntType>()
            .Where(static stunt => stunt != TrainBodyAnimationController.eStuntType.NONE);

    protected override void Complete(SceneObject root, TrainVisual visual, Transform model, VehicleMotion motion)
    {
        visual._followTargetAnchor = Child(root.Transform, "FollowTarget", new Vector3(0, FollowHeight, 0));
        visual._trainHeightController = root.AddComponent<TrainHeightController>(height =>
            height._trainFollowTargetAnchor = visual._followTargetAnchor
        );
        visual._shootingStarAnchor = model.Find("BACK");
        visual._waterFloatAnchor = model.Find("FRONT_GROUND");
        visual._fireBoostLeftWheelAnchor = model.Find("WHEEL_FIRE.L");
        visual._fireBoostRightWheelAnchor = model.Find("WHEEL_FIRE.R");
        visual._trainWhistleSound = Resources.Load<AudioClip>("Audio/SFX/Whistle_" + Name);
        var face = model.SceneObject.AddComponent<TrainFace>();
        root.AddComponent<TrainMood>(mood => (mood._visual, mood._face, mood._motion) = (visual, face, motion));

        var effects = Child(root.Transform, "Effects", Vector3.Zero);
        visual._trainVFXController = effects.AddComponent<TrainVFXController>(controller =>
            controller._trainVFXList = [
                AddSteam(model, motion),
                AddStreaks(effects),
                AddSparkles(effects),
                AddLandingDust(effects),
            ]
        );
    }

    private static ParticleSystemVFX AddSteam(Transform model, VehicleMotion motion)
    {
        var chimney = model.Find("CHIMNEY") is { } found ? found : model;
        var outlet = new SceneObject("Steam", chimney);
        outlet.Transform.LocalEulerAngles = new Vector3(-90, 0, 0);
        var steam = SteamStrokes.AddSteam(outlet, Resources.Load<Mesh>("Models/Scenery/SteamPuff"));
        outlet.AddComponent<SteamStrokes>(strokes => (strokes._vehicle, strokes._steam) = (motion, steam));
        return Effect(outlet.Transform, TrainVFXController.eTrainVFX.CHIMNEY_SMOKE, steam);
    }

    /// <summary>Air that rushes past on both sides.</summary>
    private static ParticleSystemVFX AddStreaks(Transform effects)
    {
        var streaks = Child(effects, "SpeedLines", new Vector3(0, 14, 40));
        streaks.LocalEulerAngles = new Vector3(0, 180, 0);
        var emitter = streaks.AddComponent<ParticleEmitter>(lines =>
        {
            lines.SharedMaterial = ParticlePictures.Find("SpeedLine", "Effects");
            lines.Rate = 34;
            lines.MaxParticles = 60;
            lines.Lifetime = (0.35f, 0.55f);
            lines.Speed = (190, 260);
            lines.Shape = EmitterShape.Box;
            lines.BoxSize = new Vector3(54, 30, 10);
            lines.MinSize = new Vector3(0.8f, 14, 1);
            lines.MaxSize = new Vector3(1.5f, 26, 1);
            lines.Stretch = 0.02f;
            lines.IsInWorld = false;
            lines.ColorOverLife = new Gradient(new Color(1, 1, 1, 0), new Color(1, 1, 1, 0.75f), new Color(1, 1, 1, 0));
            lines.PlaysOnActivation = false;
        });
        return Effect(streaks, TrainVFXController.eTrainVFX.SPEED_LINES, emitter);
    }

    private static ParticleSystemVFX AddSparkles(Transform effects)
    {
        var trail = Child(effects, "Sparkles", new Vector3(0, 6, -10));
        var emitter = trail.AddComponent<ParticleEmitter>(sparks =>
        {
            sparks.SharedMaterial = ParticlePictures.Find("Star");
            sparks.Rate = 45;
            sparks.MaxParticles = 90;
            sparks.Lifetime = (0.7f, 1.4f);
            sparks.Speed = (6, 22);
            sparks.Shape = EmitterShape.Sphere;
            sparks.Radius = 8;
            sparks.Gravity = new Vector3(0, -14, 0);
            sparks.MinSize = new Vector3(2);
            sparks.MaxSize = new Vector3(5);
            sparks.Rotation = (0, 360);
            sparks.Spin = (-180, 180);
            sparks.Inheritance = 0.35f;
            sparks.SizeOverLife = new Curve((0, 0.2f), (0.15f, 1), (1, 0));
            sparks.PlaysOnActivation = false;
        });
        return Effect(trail, TrainVFXController.eTrainVFX.SPARKLES_TRAIL, emitter);
    }

    private static ParticleSystemVFX AddLandingDust(Transform effects)
    {
        var dust = Child(effects, "LandingDust", new Vector3(0, 2, 0));
        dust.LocalEulerAngles = new Vector3(-90, 0, 0);
        var emitter = dust.AddComponent<ParticleEmitter>(puffs =>
        {
            puffs.Mesh = Resources.Load<Mesh>("Models/Scenery/SteamPuff");
            puffs.SharedMaterial = Material.Lit;
            puffs.Rate = 0;
            puffs.Bursts = [(0, 16)];
            puffs.IsLooping = false;
            puffs.Duration = 1;
            puffs.MaxParticles = 32;
            puffs.Lifetime = (0.6f, 1.1f);
            puffs.Speed = (25, 50);
            puffs.Angle = 80;
            puffs.Drag = 2.5f;
            puffs.Inheritance = 0.55f;
            puffs.MinSize = new Vector3(4);
            puffs.MaxSize = new Vector3(8);
            puffs.Rotation = (0, 360);
            puffs.Colors = new Gradient(Color.FromHex("F3DDB0"), Color.White);
            puffs.SizeOverLife = new Curve((0, 0.3f), (0.2f, 1), (1, 0));
            puffs.CastsShadow = false;
            puffs.PlaysOnActivation = false;
        });
        return Effect(dust, TrainVFXController.eTrainVFX.JUMP_LANDING, emitter);
    }

    private static ParticleSystemVFX Effect(
        Transform place,
        TrainVFXController.eTrainVFX kind,
        ParticleEmitter emitter
    ) =>
        place.AddComponent<ParticleSystemVFX>(effect =>
            (effect._trainVFX, effect._particleSystems) = (kind, [emitter])
        );
}
