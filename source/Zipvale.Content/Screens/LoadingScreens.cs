using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>A curtain that rolls in from the right with two turning cogs, and out to the left.</summary>
[Resource("Prefabs/Loading/Cogs")]
internal sealed class CogsLoadingScreen : Template
{
    /// <summary>The distance from the middle at which the curtain is out of sight, even on the widest screen.</summary>
    private const float Outside = 1900;

    private const float Apart = 122;

    /// <summary>Half a tooth, so that the teeth of the two cogs interlock.</summary>
    private const float Catch = 20;

    public override void Build(SceneObject root)
    {
        var curtain = new SceneObject("Curtain", root.Transform).Transform;
        curtain.LocalPosition = new Vector3(Outside, 0, 0);
        ScreenParts.AddBackground(curtain);
        ScreenParts.AddSprite(curtain, "Cogs", "Cog", -Apart, 0, scale: 1.2f).Name = "Left";
        ScreenParts.AddSprite(curtain, "Cogs", "Cog", Apart, 0, scale: 1.2f).Name = "Right";
        root.AddComponent<ClipPlayer>(static player =>
            player.Clips.AddRange([
                Turn(
                    new AnimationClip("Start", 0.35f).Move(
                        "Curtain",
                        (0, new Vector3(Outside, 0, 0)),
                        (0.35f, Vector3.Zero)
                    )
                ),
                Turn(new AnimationClip("Cycle", 0.7f, isLooping: true).Move("Curtain", (0, Vector3.Zero))),
                Turn(
                    new AnimationClip("End", 0.35f).Move(
                        "Curtain",
                        (0, Vector3.Zero),
                        (0.35f, new Vector3(-Outside, 0, 0))
                    )
                ),
            ])
        );
        root.AddComponent<AnimatedLoadingScreen>();
    }

    /// <summary>Turns the cogs by whole teeth in each clip, so that the clips join seamlessly.</summary>
    private static AnimationClip Turn(AnimationClip clip)
    {
        var turn = new Vector3(0, 0, clip.Length / 0.35f * 80);
        var caught = new Vector3(0, 0, Catch);
        return clip.Turn("Curtain/Left", (0, Vector3.Zero), (clip.Length, turn))
            .Turn("Curtain/Right", (0, caught), (clip.Length, caught - turn));
    }
}

/// <summary>The last frame before a change stays visible until the next screen is loaded.</summary>
[Resource("Prefabs/Loading/KeptPicture")]
internal sealed class KeptPictureLoadingScreen : Template
{
    public override void Build(SceneObject root) => root.AddComponent<ScreenBufferLoadingScreen>();
}
