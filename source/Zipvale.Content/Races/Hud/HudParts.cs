using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Content.Trains;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Races;

/// <summary>The building blocks of the race's HUD.</summary>
internal static class HudParts
{
    /// <summary>Distance from the middle to the side of a 16:9 screen.</summary>
    public const float Edge = 768 * 8f / 9;

    public const string ClipShader = GameConstants.ShaderRelated.CLIP_ALPHA_WORLD_TEXT_PATH;

    /// <summary>Adds a picture of the race's atlas, a little in front of the parent's other children.</summary>
    public static TavroSprite Stack(Transform parent, string name, float x = 0, float y = 0, float scale = 1) =>
        AddSprite(parent, "Race", name, x, y, NextDepth(parent), scale);

    /// <summary>A group for one picture, or several side by side, stacked in the same way.</summary>
    public static Transform StackGroup(Transform parent, string name, float x = 0, float y = 0) =>
        AddGroup(parent, name, x, y, NextDepth(parent));

    /// <summary>A mark on a dial, at an angle clockwise from the top.</summary>
    public static Transform AddMark(Transform dial, string name, float degrees, float radius)
    {
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(degrees));
        return StackGroup(dial, name, sine * radius, cosine * radius);
    }

    /// <summary>A needle that rests at an angle clockwise from the top.</summary>
    public static (DialController Dial, TavroSprite Needle) AddNeedle(Transform dial, string sprite, float restDegrees)
    {
        var needle = Stack(StackGroup(dial, "Needle").Turned(restDegrees), sprite);
        return (dial.AddComponent<DialController>(controller => controller._needleAnchor = needle.Transform), needle);
    }

    public static Transform Turned(this Transform part, float clockwiseDegrees)
    {
        part.LocalRotation = Rotations.FromEuler(0, 0, -clockwiseDegrees);
        return part;
    }

    /// <summary>Turns an emitter to point down the screen, with its x and z axes in the screen's plane.</summary>
    public static Transform Upended(this Transform part)
    {
        part.LocalRotation = Rotations.FromEuler(90, 0, 0);
        return part;
    }

    public static Transform Scaled(this Transform part, float scale)
    {
        part.LocalScale = new Vector3(scale, scale, 1);
        return part;
    }

    public static T Hidden<T>(this T part)
        where T : Component
    {
        part.SceneObject.SetActive(false);
        return part;
    }

    /// <summary>Gives a sprite a material of its own, and returns that.</summary>
    public static Material Wear(this TavroSprite sprite, string shader) =>
        sprite.WithShader(shader).MeshRenderer!.SharedMaterial!;

    /// <summary>A button that keeps its colour while it is disabled: it is then sliding away, or about to.</summary>
    public static RaceButton AddRaceButton(
        Transform parent,
        string name,
        float x = 0,
        float y = 0,
        float scale = 1,
        string atlas = "Buttons"
    ) =>
        AddButton<RaceButton>(
            parent,
            name,
            x,
            y,
            static button => button.ButtonDisableSpriteName = "",
            atlas,
            NextDepth(parent),
            scale
        );

    /// <summary>Adds rings that spread from behind a button while it is visible, even during the pause.</summary>
    public static void AddHalo(Transform button, float diameter)
    {
        const int Rings = 2;
        const float Seconds = 1.6f;
        var halo = AddGroup(button, "Halo", z: 0.01f).Scaled(diameter / 300);
        for (var i = 0; i < Rings; i++)
        {
            AddSprite(halo, "Effects", "Ring").Name = $"Ring{i}";
        }

        var clip = new AnimationClip("Halo", Seconds, isLooping: true).Float("", Spread, (0, 0), (Seconds, 1));
        halo.AddComponent<ClipPlayer>(player =>
        {
            player.Clips.Add(clip);
            player.AutoPlay = clip.Name;
        });

        static void Spread(SceneObject halo, float phase)
        {
            for (var i = 0; i < Rings; i++)
            {
                var age = (phase + (float)i / Rings) % 1;
                halo.Transform.GetChild(i).Scaled(0.92f + 0.36f * age).GetComponent<TavroSprite>()!.Alpha = 1 - age;
            }
        }
    }

    private static float NextDepth(Transform parent) => -0.1f * (parent.ChildCount + 1);
}
