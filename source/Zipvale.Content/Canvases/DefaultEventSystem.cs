using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>Serves the canvases while no screen has an event system of its own.</summary>
[Resource(Path)]
internal sealed class DefaultEventSystem : Template
{
    public const string Path = "Prefabs/UI/DefaultEventSystem";

    public override void Build(SceneObject root)
    {
        // It has no canvas to measure by: about what the screens' systems come to.
        var system = root.AddComponent<TUIEventSystem>(static system => system.DragThreshold = 33);
        root.AddComponent<TUIEventSystemController>(controller =>
            (controller.EventSystem, controller._registerOnCreate) = (system, false)
        );
    }
}
