using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Copies the containers that are pulled out of a row, and owns them until they are destroyed.</summary>
public class DraggableItemContainerManager : Component
{
    /// <summary>The distance of the dragged container in front of its copy.</summary>
    public const float DraggableItemContainerZoffset = 0.01f;

    public event Action<SceneObject>? ItemCloned;

    public List<SceneObject> CurrentDraggableItemContainers { get; } = [];

    public ScrollItemController? ScrollController { get; set; }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DestroyDraggableItemContainer(null);
        ScrollController = null;
    }

    public bool IsManaged(SceneObject? draggableItemContainer) =>
        draggableItemContainer != null && CurrentDraggableItemContainers.Contains(draggableItemContainer);

    /// <summary>Destroys a container if this manager owns it. Null destroys all containers of this manager.</summary>
    public void DestroyDraggableItemContainer(SceneObject? draggableItemContainer)
    {
        if (ReferenceEquals(draggableItemContainer, null))
        {
            CurrentDraggableItemContainers.ForEach(Destroy);
            CurrentDraggableItemContainers.Clear();
        }
        else if (CurrentDraggableItemContainers.Remove(draggableItemContainer))
        {
            Destroy(draggableItemContainer);
        }
    }

    /// <summary>
    /// Puts a copy in a container's place in the row and returns the copy. This manager now owns the container itself.
    /// </summary>
    public virtual SceneObject? Clone(SceneObject? objToClone)
    {
        if (objToClone == null || objToClone.GetComponent<ItemContainer>().OrNull() is not { } source)
        {
            return null;
        }

        var copy = SceneObject.Copy(objToClone, Transform);
        copy.Name = objToClone.Name;
        var container = copy.GetComponent<ItemContainer>()!;
        container.ResetTouchStates();
        HandOver(source, container);
        objToClone.Transform.LocalPosition -= Vector3.UnitZ * DraggableItemContainerZoffset;
        OnClone(source, container);
        ScrollController.OrNull()?.UpdateItemContainersList(copy, objToClone);
        if (!IsManaged(objToClone))
        {
            CurrentDraggableItemContainers.Add(objToClone);
        }

        OnItemCloned(copy);
        return copy;
    }

    protected virtual void OnClone(ItemContainer oldItemContainer, ItemContainer newItemContainer) { }

    protected virtual void OnItemCloned(SceneObject item) => ItemCloned?.Invoke(item);

    /// <summary>
    /// Makes the copy show the item, and redirects the item's references from parts of the old container to the copy's.
    /// </summary>
    private static void HandOver(ItemContainer source, ItemContainer copy)
    {
        if (source.ScrollDataItem.OrNull() is not { } item)
        {
            return;
        }

        item.ToBeDisplayed = copy.Item;
        item.ItemCollider = TwinOf(item.ItemCollider);
        item._highlightItem = TwinOf(item._highlightItem.OrNull()?.Transform).OrNull()?.SceneObject;
        copy.DetectButtons = source.DetectButtons;
        copy.ScrollController = source.ScrollController;
        copy.ScrollDataItem = item;

        T? TwinOf<T>(T? part)
            where T : Component
        {
            var index =
                part == null ? -1 : source.SceneObject.GetComponentsInChildren<T>(includeInactive: true).IndexOf(part);
            return index < 0 ? part : copy.SceneObject.GetComponentsInChildren<T>(includeInactive: true)[index];
        }
    }
}
