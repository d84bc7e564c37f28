/*
 * Prepares the save manager first, then creates a camera and the object that displays the time.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Showcases;

/// <summary>The developers' clock.</summary>
[SceneName(
    "Showcase/TrustedClock",
    About = "the time that the game goes by: green once a time server has confirmed it"
)]
internal sealed class TrustedClock : SceneRecipe
{
    protected override void Build()
    {
        // Where the last confirmed time is kept.
        SaveManager.PrewarmInstance();
        // Clearing to a colour gives the clock a plain background.
        new SceneObject("Camera").AddComponent<Camera>(static camera => camera.ClearMode = ClearMode.Color);
        new SceneObject("Clock", typeof(ValidatedTimeDebugGUI));
    }
}
