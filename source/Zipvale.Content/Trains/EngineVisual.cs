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
                .. AddSteam(model, motion),
                AddStreaks(effects),
                AddSparkles(effects),
                AddLandingDust(effects),
            ]
        );
    }

    /// <summary>What comes out at every stroke, from trains that have something to blow.</summary>
    private IEnumerable<ParticleSystemVFX> AddSteam(Transform model, VehicleMotion motion)
    {
        if (model.Find("CHIMNEY") is not { } chimney)
        {
            yield break;
        }

        var outlet = new SceneObject("Steam", chimney);
        outlet.Transform.LocalEulerAngles = new Vector3(-90, 0, 0);
        var (puff, size) = Name switch
        {
            "Roska" => ("Snowball", 0.7f),
            "Winsa" => ("Bubble", 0.4f),
            _ => ("SteamPuff", 1),
        };
        var steam = SteamStrokes.AddSteam(outlet, Resources.Load<Mesh>("Models/Scenery/" + puff));
        (steam.MinSize, steam.MaxSize) = (steam.MinSize * size, steam.MaxSize * size);
        outlet.AddComponent<SteamStrokes>(strokes => (strokes._vehicle, strokes._steam) = (motion, steam));
        yield return Effect(TrainVFXController.eTrainVFX.CHIMNEY_SMOKE, steam);
    }

    /// <summary>Air that rushes past on both sides.</summary>
    private static ParticleSystemVFX AddStreaks(Transform effects)
    {
        var streaks = Sparks.Add(
            effects,
            "SpeedLines",
            new Vector3(0, 14, 40),
            static lines =>
            {
                lines.ShowSpeedLine();
                (lines.Rate, lines.MaxParticles, lines.Lifetime) = (34, 40, (0.35f, 0.55f));
                (lines.Speed, lines.Angle, lines.IsInWorld) = ((190, 260), 0, false);
                (lines.Shape, lines.BoxSize) = (EmitterShape.Box, new Vector3(58, 30, 10));
                (lines.MinSize, lines.MaxSize) = (new Vector3(0.5f, 20, 1), new Vector3(1, 40, 1));
                (lines.Stretch, lines.ColorOverLife) = (0.02f, FadeInAndOut);
            }
        );
        streaks.Transform.LocalEulerAngles = new Vector3(0, 180, 0);
        return Effect(TrainVFXController.eTrainVFX.SPEED_LINES, streaks);
    }

    private static ParticleSystemVFX AddSparkles(Transform effects) =>
        Effect(
            TrainVFXController.eTrainVFX.SPARKLES_TRAIL,
            Sparks.Add(
                effects,
                "Sparkles",
                new Vector3(0, 6, -10),
                static sparks =>
                {
                    sparks.ShowEffect("SparkleGold", light: 0.4f);
                    (sparks.Rate, sparks.MaxParticles, sparks.Lifetime) = (45, 90, (0.7f, 1.4f));
                    (sparks.Shape, sparks.Radius, sparks.Speed) = (EmitterShape.Sphere, 8, (6, 22));
                    (sparks.MinSize, sparks.MaxSize) = (new Vector3(4), new Vector3(10));
                    (sparks.Rotation, sparks.Spin) = ((0, 360), (-180, 180));
                    (sparks.Gravity, sparks.Inheritance) = (new Vector3(0, -14, 0), 0.35f);
                    sparks.SizeOverLife = new Curve((0, 0.2f), (0.15f, 1), (1, 0));
                }
            )
        );

    private static ParticleSystemVFX AddLandingDust(Transform effects)
    {
        var dust = Sparks.Add(
            effects,
            "LandingDust",
            new Vector3(0, 2, 0),
            static puffs =>
            {
                puffs.Mesh = Resources.Load<Mesh>("Models/Scenery/SteamPuff");
                puffs.SharedMaterial = Material.Lit;
                puffs.CastsShadow = false;
                (puffs.Rate, puffs.Bursts, puffs.IsLooping, puffs.Duration) = (0, [(0, 18)], false, 1);
                (puffs.MaxParticles, puffs.Lifetime, puffs.Angle) = (36, (0.6f, 1.1f), 80);
                (puffs.Speed, puffs.Drag, puffs.Inheritance) = ((25, 50), 2.5f, 0.55f);
                (puffs.MinSize, puffs.MaxSize, puffs.Rotation) = (new Vector3(4), new Vector3(8), (0, 360));
                puffs.Colors = new Gradient(Color.FromHex("F3DDB0"), Color.White);
                puffs.SizeOverLife = new Curve((0, 0.3f), (0.2f, 1), (1, 0));
            }
        );
        dust.Transform.LocalEulerAngles = new Vector3(-90, 0, 0);
        return Effect(TrainVFXController.eTrainVFX.JUMP_LANDING, dust);
    }

    private static Gradient FadeInAndOut =>
        new(new Color(1, 1, 1, 0), new Color(1, 1, 1, 0.75f), new Color(1, 1, 1, 0));

    private static ParticleSystemVFX Effect(TrainVFXController.eTrainVFX kind, ParticleEmitter emitter) =>
        emitter.AddComponent<ParticleSystemVFX>(effect =>
            (effect._trainVFX, effect._particleSystems) = (kind, [emitter])
        );
}
