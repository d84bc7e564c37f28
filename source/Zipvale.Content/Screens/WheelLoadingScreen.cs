/*
 * Builds a loading screen whose motion is held entirely in three clips on the root. A curtain
 * object carries the background and the wheel, so moving the curtain moves both. The clips find
 * these objects by the paths "Curtain" and "Curtain/Wheel", so renaming an object means changing
 * the clips too.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>A curtain that rolls in from the right with a turning wheel, and out to the left.</summary>
[Resource("Prefabs/Loading/Wheel")]
internal sealed class WheelLoadingScreen : Template
{
    /// <summary>Wider than the widest screen.</summary>
    private const float Outside = 1900;

    public override void Build(SceneObject root)
    {
        var curtain = new SceneObject("Curtain", root.Transform).Transform;
        curtain.LocalPosition = new Vector3(Outside, 0, 0);
        ScreenParts.AddBackground(curtain);
        ScreenParts.AddSprite(curtain, "Cogs", "Wheel", 0, 0, scale: 0.7f);
        // The curtain's positions join up: Start ends at zero, Cycle holds zero and End leaves
        // from zero. The wheel makes half a turn in each clip, in 0.3 seconds for Start and End
        // but 0.6 for Cycle, so it turns at half the speed while waiting.
        root.AddComponent<ClipPlayer>(static player =>
            player.Clips.AddRange([
                new AnimationClip("Start", 0.3f)
                    .Move("Curtain", (0, new Vector3(Outside, 0, 0)), (0.3f, Vector3.Zero))
                    .Turn("Curtain/Wheel", (0, new Vector3(0, 0, -180)), (0.3f, Vector3.Zero)),
                new AnimationClip("Cycle", 0.6f, isLooping: true)
                    .Move("Curtain", (0, Vector3.Zero))
                    .Turn("Curtain/Wheel", (0, Vector3.Zero), (0.6f, new Vector3(0, 0, 180))),
                new AnimationClip("End", 0.3f)
                    .Move("Curtain", (0, Vector3.Zero), (0.3f, new Vector3(-Outside, 0, 0)))
                    .Turn("Curtain/Wheel", (0, Vector3.Zero), (0.3f, new Vector3(0, 0, 180))),
            ])
        );
        root.AddComponent<AnimatedLoadingScreen>();
    }
}
