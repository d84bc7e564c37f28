/*
 * Assembles the gate at a fixed place on the lap and wires its parts into a RaceGate component.
 * Build anchors an upright root on the track, hangs the arch and the lights on it, then fills the
 * component's fields with lamps, signs, banners and shreds. Positions of the parts are local to
 * that root, so they follow wherever Anchor puts it and whichever way it turns. Player one's parts
 * have a positive x and player two's mirror them.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>The start gate of every track. It faces forwards, because the cameras look back from ahead.</summary>
internal static class StartGate
{
    /// <summary>Its place on the lap.</summary>
    public const float Place = 260;

    /// <summary>
    /// Build repeats these names as literals, so a renamed model has to change in both places.
    /// </summary>
    public static readonly string[] Models = ["StartArch", "StartLights"];

    public static RaceGate Build(TrackPlan plan)
    {
        var root = Anchor(plan, direction: 1);
        AddModel(root, "StartArch");
        // Kept, unlike the arch, because Lamp looks up its children. The model needs Lamp.1 to
        // Lamp.5, numbered from the left outer light to the right outer one.
        var lights = AddModel(root, "StartLights");
        return root.AddComponent<RaceGate>(gate =>
        {
            (gate._leftOuterLight, gate._leftInnerLight, gate._centerLight) = (Lamp(1), Lamp(2), Lamp(3));
            (gate._rightInnerLight, gate._rightOuterLight) = (Lamp(4), Lamp(5));
            gate._playerOneLapNumberSprite = AddSign(root, "1", 41, 67, 0.13f);
            gate._playerTwoLapNumberSprite = AddSign(root, "1", -41, 67, 0.13f);
            // The flag takes the same spot as the lap number, so the two cover each other if both
            // are visible.
            gate._playerOneRacingFlag = AddSign(root, "Flag", 41, 67, 0.1f).SceneObject;
            gate._playerTwoRacingFlag = AddSign(root, "Flag", -41, 67, 0.1f).SceneObject;
            gate._playerOneBannerVisualContainer = AddBanner(root, "BannerRed", 20);
            gate._playerTwoBannerVisualContainer = AddBanner(root, "BannerViolet", -20);
            gate._finishLineParticles = AddShreds(root);
        });

        MeshFilter Lamp(int number) => lights.Find($"Lamp.{number}")!.GetComponent<MeshFilter>()!;
    }

    /// <param name="direction">1 for the plan's direction, -1 for the opposite one.</param>
    public static Transform Anchor(TrackPlan plan, int direction)
    {
        var at = plan.At(Place);
        var anchor = new SceneObject("Gate").Transform;
        // Dropping the slope from the direction keeps the gate upright on a climbing track. A
        // direction of -1 turns it half round on the same spot.
        anchor.SetPositionAndRotation(at.Position, Rotations.Look(at.Forward with { Y = 0 } * direction));
        return anchor;
    }

    private static Transform AddModel(Transform gate, string name)
    {
        var model = SceneObject.Copy(Resources.Require<SceneObject>("Models/Scenery/" + name), gate).Transform;
        model.LocalScale = new Vector3(Planting.ModelScale);
        return model;
    }

    private static TavroSprite AddSign(Transform gate, string picture, float x, float y, float scale)
    {
        var sign = ScreenParts.AddSprite(gate, "Gate", picture, x, y, 5.4f, scale);
        sign.SceneObject.Layer = gate.SceneObject.Layer;
        sign.Transform.LocalEulerAngles = new Vector3(0, 180, 0);
        return sign;
    }

    /// <summary>Adds a banner from the post to the middle, low enough to leave the train's face free.</summary>
    private static SceneObject AddBanner(Transform gate, string picture, float x)
    {
        // AddSign sets a sign off from the gate's plane; a banner is moved back into it, between
        // the posts.
        var banner = AddSign(gate, picture, x, 10, 0.08f).Transform;
        banner.LocalPosition = banner.LocalPosition with { Z = 0 };
        return banner.SceneObject;
    }

    /// <summary>Adds the shreds into which the banners burst.</summary>
    private static ParticleEmitter AddShreds(Transform gate)
    {
        // The star emitter is the parent of the three confetti emitters, which sit at its own
        // position. They therefore share its tilt, and the one returned emitter leads to the
        // others.
        var all = Add(gate, "StarBit", new Vector3(0, 12, 0));
        foreach (var color in (string[])["Red", "Violet", "Yellow"])
        {
            Add(all.Transform, "Confetti" + color, Vector3.Zero);
        }

        all.Transform.LocalEulerAngles = new Vector3(-55, 0, 0);
        return all;

        static ParticleEmitter Add(Transform parent, string picture, Vector3 at) =>
            Sparks.Add(
                parent,
                "Shreds",
                at,
                shreds =>
                {
                    // With a rate of 0, the pieces come only from the burst of 40 at the start, so
                    // the four emitters together throw 160. The limit of 80 leaves each room for a
                    // second burst while the first still flies.
                    shreds.ShowEffect(picture);
                    (shreds.Rate, shreds.Bursts, shreds.IsLooping, shreds.Duration) = (0, [(0, 40)], false, 1);
                    (shreds.Shape, shreds.BoxSize, shreds.Angle) = (EmitterShape.Box, new Vector3(76, 6, 4), 50);
                    (shreds.MaxParticles, shreds.Lifetime, shreds.Speed) = (80, (1.2f, 2), (40, 130));
                    (shreds.Gravity, shreds.Drag) = (new Vector3(0, -45, 0), 1.8f);
                    (shreds.MinSize, shreds.MaxSize) = (new Vector3(2), new Vector3(4));
                    (shreds.Rotation, shreds.Spin) = ((0, 360), (-500, 500));
                    // Pieces keep their full size for 80% of their life and then shrink away, so
                    // none vanishes abruptly.
                    shreds.SizeOverLife = new Curve((0, 1), (0.8f, 1), (1, 0));
                }
            );
    }
}
