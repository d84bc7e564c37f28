using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Screens;

/// <summary>Draws nothing: the last frame of the previous screen stays visible.</summary>
[SceneName("Buffer")]
internal sealed class BufferScene : SceneRecipe
{
    protected override void Build() => _ = new SceneObject("Buffer", typeof(BufferView));
}
