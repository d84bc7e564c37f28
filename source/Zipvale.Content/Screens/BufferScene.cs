using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Screens;

/// <summary>Shows nothing: the last picture of the screen before stays.</summary>
[SceneName("Buffer")]
internal sealed class BufferScene : SceneRecipe
{
    protected override void Build() => _ = new SceneObject("Buffer", typeof(BufferView));
}
