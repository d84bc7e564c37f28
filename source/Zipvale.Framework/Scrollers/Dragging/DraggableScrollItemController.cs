using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A row whose items can be pulled out. A copy takes the place of such an item, so that no gap shows.
/// </summary>
public class DraggableScrollItemController : ScrollItemController
{
    internal Vector2 ItemDragDeltaTolerance = new(30, 30);

    /// <summary>Owns the items that are pulled out. If it is null, no item can be pulled out.</summary>
    internal DraggableItemContainerManager? ItemContainersManager;
    internal bool ItemContainerIsDraggable = true;
    internal bool AutoDestroyDraggableItemContainer = true;
    internal bool HandleTouchesOutOfBounds = true;

    public bool HandleMultipleTouches => HandleMultipleTouch;

    public override void Initialize(bool force)
    {
        if ((force || !IsInitialized) && ItemContainersManager != null)
        {
            ItemContainersManager.ScrollController = this;
        }

        base.Initialize(force);
    }

    public override void CreateItemContainer(string itemContainerName)
    {
        if (!ItemContainerIsDraggable)
        {
            base.CreateItemContainer(itemContainerName);
            return;
        }

        var container = new SceneObject(
            itemContainerName,
            ItemContainersManager != null ? ItemContainersManager.Transform : Transform
        );
        container.AddComponent<BoxCollider>();
        container.AddComponent<DraggableItemContainer>(item =>
        {
            item.IsVertical = IsVertical;
            item.DragDeltaTolerance = ItemDragDeltaTolerance;
            item.ScrollController = this;
            item.ItemContainersManager = ItemContainersManager;
            item.TouchPriority = TouchPriority;
            item.AutoDestroy = AutoDestroyDraggableItemContainer;
            item.HandleTouchesOutOfBounds = HandleTouchesOutOfBounds;
            item.HandleMultipleTouch = HandleMultipleTouch;
        });
        ItemContainers.Add(container);
        MakeRoomPerContainer();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ItemContainersManager = null;
    }
}
