/*
 * Opens the default race and adds a BoostParade, on an object kept across scenes so that it
 * outlives the change to the race.
 */
using Zipvale.Engine;

namespace Zipvale.Showcases;

[SceneName("Showcase/Boosts", About = "a race in which the child's train shows all five boosts in turn")]
internal sealed class BoostsShowcase : RaceShowcase
{
    protected override void Open()
    {
        base.Open();
        var parade = new SceneObject("Boost parade");
        parade.KeepAcrossScenes();
        parade.AddComponent<BoostParade>();
    }
}
