/*
 * Builds the fire boost from two mirrored wheel groups and one FireBoostVFX component that refers
 * to them. Wheel creates a group with three emitters: flames that rise, a jet that shoots back and
 * embers. Build calls it for both sides first, because the component's setup needs the finished
 * groups and emitters. The component gets the groups, all six emitters in one list and the colours
 * for its speed lines.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains.Boosts;

/// <summary>Flames lick up the wheels and blaze backwards from them, and embers stay behind.</summary>
[Resource("Prefabs/Trains/Boosts/FireBoostVFX")]
internal sealed class FireBoost : Template
{
    public override void Build(SceneObject root)
    {
        var (left, right) = (Wheel(root, "Left", -1), Wheel(root, "Right", 1));
        root.AddComponent<FireBoostVFX>(fire =>
        {
            // The single vertical and horizontal fields hold the left wheel's emitters; those of
            // the right wheel are reached through the list below. An emitter added in Wheel must
            // also be returned and listed there.
            fire._vfxContainer = root.Transform;
            (fire._leftWheelGroup, fire._rightWheelGroup) = (left.Group, right.Group);
            (fire._fireVertical, fire._fireHorizontal) = (left.Vertical, left.Horizontal);
            fire._fireParticles =
            [
                left.Vertical,
                left.Horizontal,
                left.Embers,
                right.Vertical,
                right.Horizontal,
                right.Embers,
            ];
            fire._overrideSpeedLinesGradient = true;
            fire._boostSpeedLinesGradient = Streaks.Fading("FFE65A", "FF6A1F");
        });
    }

    private static (
        Transform Group,
        ParticleEmitter Vertical,
        ParticleEmitter Horizontal,
        ParticleEmitter Embers
    ) Wheel(SceneObject root, string name, float side)
    {
        var group = new SceneObject(name + "WheelGroup", root.Transform).Transform;
        // A side of -1 or 1 mirrors the group across the train, to x -6 or 6. The emitters' own
        // offsets have no sideways part, so they need no mirroring.
        group.LocalPosition = new Vector3(side * 6, 4, 1);

        var vertical = Sparks.Add(
            group,
            "Vertical",
            new Vector3(0, 0, 4),
            static flames =>
            {
                // The speed is negative, so the flames drift backwards, and gravity drives them up
                // and further back. At most about 36 × 0.55 = 20 burn at once, under the limit of
                // 24.
                flames.ShowParticle("Blaze", light: 0.1f);
                (flames.Rate, flames.MaxParticles, flames.Lifetime, flames.IsInWorld) = (36, 24, (0.35f, 0.55f), false);
                (flames.Shape, flames.BoxSize, flames.Speed) = (EmitterShape.Box, new Vector3(2, 2, 16), (-26, -8));
                (flames.Rotation, flames.Gravity) = ((-12, 12), new Vector3(0, 110, -50));

                // The flames start small and double in size. With a larger start size, SparesView would already shrink
                // them at the race camera's usual distance.
                (flames.MinSize, flames.MaxSize, flames.SparesView) = (new Vector3(5.5f), new Vector3(9), true);
                // The largest flame starts at 9 × 0.8 = 7.2 and peaks at 9 × 2 = 18 after three
                // tenths of its life.
                flames.SizeOverLife = new Curve((0, 0.8f), (0.3f, 2), (0.7f, 1.6f), (1, 0));
            }
        );
        var horizontal = Sparks.Add(
            group,
            "Horizontal",
            Vector3.Zero,
            static jet =>
            {
                // The jet leaves backwards at 70 to 120, and gravity bends it upwards: over a life
                // of 0.6 it adds 130 × 0.6 = 78 of upward speed.
                jet.ShowParticle("Blaze", light: 0.25f);
                (jet.Rate, jet.MaxParticles, jet.Lifetime, jet.IsInWorld) = (40, 26, (0.4f, 0.6f), false);
                (jet.Radius, jet.Angle, jet.Speed) = (2, 24, (-120, -70));
                (jet.MinSize, jet.MaxSize, jet.SparesView) = (new Vector3(17), new Vector3(28), true);
                (jet.Rotation, jet.Gravity) = ((-25, 25), new Vector3(0, 130, 0));
                jet.ColorOverLife = new Gradient(Color.White, Color.White, Color.FromHex("FF9A70"));
                // The last key brings the size to 0, which ends the flame smoothly, as the colours
                // above stay opaque to the end.
                jet.SizeOverLife = new Curve((0, 0.4f), (0.4f, 1), (0.75f, 0.9f), (1, 0));
            }
        );
        var embers = Sparks.Add(
            group,
            "Embers",
            Vector3.Zero,
            static embers =>
            {
                // Unlike the flames, the embers are not bound to the train. They inherit 0.75 of
                // its speed, so they lag behind, and the gravity of 70 carries them up.
                embers.ShowEffect("SparkleGold", light: 0.4f);
                (embers.Rate, embers.MaxParticles, embers.Lifetime) = (20, 20, (0.5f, 0.9f));
                (embers.Shape, embers.Radius, embers.Speed) = (EmitterShape.Sphere, 4, (10, 28));
                (embers.MinSize, embers.MaxSize) = (new Vector3(3), new Vector3(6));
                (embers.Gravity, embers.Inheritance) = (new Vector3(0, 70, 0), 0.75f);
                embers.SizeOverLife = new Curve((0, 1), (1, 0));
            }
        );
        return (group, vertical, horizontal, embers);
    }
}
