/*
 * Adds to the vehicle build what only an engine has: camera anchors, a size class, a whistle, a
 * face with a mood, and a list of effects. VehicleVisual.Build calls Complete as its last step,
 * when the body anchor and both wheel anchors are set, and the speed lines and tilt depend on
 * that. The effect methods create their objects under the model, the body or a separate Effects
 * object, and hand their components to one TrainVFXController. Size, whistle and steam picture are
 * all chosen by Name, which must match exactly, capitals included.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains;

/// <summary>An engine with its face, its whistle and its effects.</summary>
internal sealed class EngineVisual(GameEnums.eTrainIDs train, string name)
    : VehicleVisual(train, name, "Models/Trains/")
{
    /// <summary>Height at which the race camera follows the train.</summary>
    private const float FollowHeight = 15;

    /// <summary>
    /// Build copies this into the body animation's possible stunts. It takes the whole enum except
    /// NONE, so a value added to the enum becomes a possible stunt of every engine without a change
    /// here.
    /// </summary>
    protected override IEnumerable<TrainBodyAnimationController.eStuntType> Stunts =>
        Enum.GetValues<TrainBodyAnimationController.eStuntType>()
            .Where(static stunt => stunt != TrainBodyAnimationController.eStuntType.NONE);

    /// <summary>
    /// A name in neither list falls through to MEDIUM, as "Roska" does. A new small or long engine
    /// therefore has to be listed here, spelled like the last part of its resource path.
    /// </summary>
    private TrainVisual.eTrainSize Size =>
        Name switch
        {
            "Quillo" or "Plox" or "Zibb" or "Olka" => TrainVisual.eTrainSize.SMALL,
            "Tulka" or "Brannok" or "Winsa" or "Domarino" or "Renzu" or "Kroven" or "Haldo" => TrainVisual
                .eTrainSize
                .LONG,
            _ => TrainVisual.eTrainSize.MEDIUM,
        };

    protected override void Complete(SceneObject root, TrainVisual visual, Transform model, VehicleMotion motion)
    {
        visual._followTargetAnchor = Child(root.Transform, "FollowTarget", new Vector3(0, FollowHeight, 0));
        visual._vehicleCameraTarget = Child(root.Transform, "LookAtTarget", Vector3.Zero)
            .AddComponent<VehicleCameraTarget>();
        // The follow target has to exist before this line, because the height controller receives
        // the same anchor as the visual.
        visual._trainHeightController = root.AddComponent<TrainHeightController>(height =>
            height._trainFollowTargetAnchor = visual._followTargetAnchor
        );
        visual._trainSize = Size;
        visual._shootingStarAnchor = Child(root.Transform, "ShootingStar", new Vector3(0, 13, 4));
        visual._waterFloatAnchor = Child(root.Transform, "WaterFloat", Vector3.Zero);
        // The clip is found by name alone: "Roska" loads "Audio/SFX/Whistle_Roska".
        visual._trainWhistleSound = Resources.Load<AudioClip>("Audio/SFX/Whistle_" + Name);
        var face = model.SceneObject.AddComponent<TrainFace>();
        // The mood links three parts, so it comes after the face has been added to the model.
        root.AddComponent<TrainMood>(mood => (mood._visual, mood._face, mood._motion) = (visual, face, motion));

        var effects = Child(root.Transform, "Effects", Vector3.Zero);
        // The steam is spread into the list because it yields one effect or none. An engine thus
        // has five effects with a chimney and four without.
        visual._trainVFXController = effects.AddComponent<TrainVFXController>(controller =>
            controller._trainVFXList = [
                .. AddSteam(model, motion),
                AddSpeedLines(visual._bodyAnimationAnchor!),
                AddTilt(visual),
                AddSparkles(effects),
                AddLandingDust(effects),
            ]
        );
    }

    /// <summary>Adds the puffs that leave the chimney at every stroke. A train without a chimney has none.</summary>
    private IEnumerable<ParticleSystemVFX> AddSteam(Transform model, VehicleMotion motion)
    {
        if (model.Find("CHIMNEY") is not { } chimney)
        {
            // Ending the iterator here yields an empty sequence, so the list of effects gets no
            // entry at all rather than a null.
            yield break;
        }

        var outlet = new SceneObject("Steam", chimney);
        outlet.Transform.LocalEulerAngles = new Vector3(-90, 0, 0);
        // Two engines puff something other than steam. The second value scales the puffs, and 1
        // leaves them as SteamStrokes made them.
        var (puff, size) = Name switch
        {
            "Roska" => ("Snowball", 0.7f),
            "Winsa" => ("Bubble", 0.4f),
            _ => ("SteamPuff", 1),
        };
        // The sizes are multiplied after AddSteam has set them, both by the same factor, so the
        // ratio of smallest to largest stays the same. For "Winsa" both shrink to 0.4 of their
        // value.
        var steam = SteamStrokes.AddSteam(outlet, Resources.Load<Mesh>("Models/Scenery/" + puff));
        (steam.MinSize, steam.MaxSize) = (steam.MinSize * size, steam.MaxSize * size);
        outlet.AddComponent<SteamStrokes>(strokes => (strokes._vehicle, strokes._steam) = (motion, steam));
        yield return Effect(TrainVFXController.eTrainVFX.CHIMNEY_SMOKE, steam);
    }

    /// <summary>Adds lines that show the air rushing past the train's sides and roof.</summary>
    private static SpeedLinesVFX AddSpeedLines(Transform body)
    {
        // The lines hang from the body, not from the root, so they turn with it in a stunt.
        var place = Child(body, "SpeedLines", Vector3.Zero);
        var paint = Streaks.Paint(alpha: 0.8f);
        Vector3[] starts = [new(-12, -5, 8), new(12, -4, 4), new(-11, 8, 0), new(11, 9, 6)];
        return place.AddComponent<SpeedLinesVFX>(lines =>
        {
            // Both colours are white, so only the opacity changes along a ribbon, down to 0.3 at
            // the last colour. The width of 1.5 is reached at 0.12 of the curve and held until
            // 0.6.
            lines._trailRenderers =
            [
                .. starts.Select(at => Streaks.Add(place, at, paint, 1.5f, Streaks.Fading("FFFFFF", "FFFFFF"))),
            ];
            // The ribbons start disabled, so none is drawn until something enables it.
            lines._trailRenderers.ForEach(static line => (line.Seconds, line.IsEnabled) = (0.35f, false));
        });
    }

    /// <summary>Adds the component that tilts the body in bends.</summary>
    private static TrainTiltVFX AddTilt(TrainVisual visual)
    {
        return visual._bodyAnimationAnchor!.AddComponent<TrainTiltVFX>(tilt =>
        {
            tilt._leftWheelGrindingSparks = Grinding(visual._fireBoostLeftWheelAnchor!, -1);
            tilt._rightWheelGrindingSparks = Grinding(visual._fireBoostRightWheelAnchor!, 1);
        });

        // The side, -1 or 1, mirrors both place and direction: the left sparks sit at x = -1 and
        // turn by -130 degrees about y, the right ones at x = 1 and by 130.
        static ParticleEmitter Grinding(Transform wheel, float side) =>
            Sparks.Add(
                wheel,
                "Grinding",
                new Vector3(side, 2, 6),
                sparks =>
                {
                    // A rate of 70 and a longest lifetime of 0.5 keep at most about 35 particles
                    // alive, just under the cap of 36. Raise the cap along with either of them.
                    sparks.ShowEffect("SparkleGold", light: 0.4f);
                    (sparks.Rate, sparks.MaxParticles, sparks.Lifetime) = (70, 36, (0.25f, 0.5f));
                    (sparks.Angle, sparks.Speed, sparks.Inheritance) = (22, (40, 80), 0.9f);
                    (sparks.MinSize, sparks.MaxSize) = (new Vector3(3), new Vector3(6));
                    (sparks.Gravity, sparks.SizeOverLife) = (new Vector3(0, -120, 0), new Curve((0, 1), (1, 0)));
                },
                angles: new Vector3(-35, side * 130, 0)
            );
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
                    // A rate of 45 and a longest lifetime of 1.4 give about 63 living sparkles,
                    // well below the cap of 90.
                    sparks.ShowEffect("SparkleGold", light: 0.4f);
                    (sparks.Rate, sparks.MaxParticles, sparks.Lifetime) = (45, 90, (0.7f, 1.4f));
                    (sparks.Shape, sparks.Radius, sparks.Speed) = (EmitterShape.Sphere, 8, (6, 22));
                    (sparks.MinSize, sparks.MaxSize) = (new Vector3(4), new Vector3(10));
                    (sparks.Rotation, sparks.Spin) = ((0, 360), (-180, 180));
                    (sparks.Gravity, sparks.Inheritance) = (new Vector3(0, -14, 0), 0.35f);
                    // A sparkle starts at a fifth of its size, is full at 0.15 of its life and
                    // then shrinks to nothing, so it doesn't vanish abruptly.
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
                // With a rate of 0 and no looping, the puffs come from the burst alone, so each
                // landing needs a new play. The cap of 36 has room for two bursts of 18.
                puffs.ShowPuff();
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

    /// <summary>
    /// Puts the effect component on the emitter's own object and gives it that single emitter to
    /// control, under the kind by which the effect is known.
    /// </summary>
    private static ParticleSystemVFX Effect(TrainVFXController.eTrainVFX kind, ParticleEmitter emitter) =>
        emitter.AddComponent<ParticleSystemVFX>(effect =>
            (effect._trainVFX, effect._particleSystems) = (kind, [emitter])
        );
}
