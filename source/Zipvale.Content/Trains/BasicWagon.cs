/*
 * Builds a wagon whose Wagon component looks ahead as far as BasicTrain and anchors its visual to
 * a new, empty child object.
 */
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains;

/// <summary>A wagon without its visual.</summary>
[Resource("Prefabs/Wagons/BasicWagon")]
internal sealed class BasicWagon : Template
{
    public override void Build(SceneObject root) =>
        root.AddComponent<Wagon>(wagon =>
        {
            wagon._lookAtDistance = BasicTrain.LookAhead;
            wagon._trainVisualAnchor = new SceneObject("Visual", root.Transform).Transform;
        });
}
