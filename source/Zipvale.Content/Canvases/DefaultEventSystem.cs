using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>The event system for canvases while no screen has one of its own.</summary>
[Resource(Path)]
internal sealed class DefaultEventSystem : Template
{
    public const string Path = "Prefabs/UI/DefaultEventSystem";

    public override void Build(SceneObject root)
    {
        // There is no canvas to derive the threshold from. This is roughly the value that screens get.
        var system = root.AddComponent<TUIEventSystem>(static system => system.DragThreshold = 33);
        root.AddComponent<TUIEventSystemController>(controller =>
            (controller.EventSystem, controller._registerOnCreate) = (system, false)
        );
    }
}
