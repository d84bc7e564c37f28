using Zipvale.Engine;

namespace Zipvale.Content.Showcases;

/// <summary>The least that shows whether everything beneath the game works.</summary>
[SceneName("Showcase/TurningCube")]
internal sealed class TurningCube : SceneRecipe
{
    protected override void Build() => new SceneObject("Cube");
}
