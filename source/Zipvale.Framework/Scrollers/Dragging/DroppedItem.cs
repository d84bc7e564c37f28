using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// An item that was pulled out of a row and stays on the screen. Its id says which object it loads and shows. Fingers
/// can move, turn and scale it.
/// </summary>
public class DroppedItem : Component
{
    internal TouchPriority TouchPriority = TouchPriority.High;
    internal AudioClip? SfxTouchBegin;
    internal AudioClip? SfxTouchEnd;

    public string? ItemId { get; set; }

    public void LoadDropItem(string itemId, Dictionary<string, string>? parameters)
    {
        if (LoadDropItem(itemId))
        {
            LoadParameters(parameters);
        }
    }

    public bool LoadDropItem(string itemId)
    {
        ItemId = itemId;
        if (ScrollItemAssetManager.IsInstanceNull)
        {
            Log.Error(
                "A ScrollItemAssetManager must exist as a scene object in the project for the scroller to work.",
                this
            );
            return false;
        }

        return InitializeLoadedItem(ScrollItemAssetManager.Instance.LoadDropItem(itemId), itemId);
    }

    /// <summary>
    /// Returns the parameters that a subclass wants to save, to be passed to <see cref="LoadParameters"/> later.
    /// </summary>
    public virtual Dictionary<string, string>? GetParameters() => null;

    /// <summary>Shows the loaded object. If it is null, destroys this item and returns false.</summary>
    public virtual bool InitializeLoadedItem(SceneObject? loadedItem, string? itemId)
    {
        ItemId = itemId ?? ItemId;
        if (loadedItem == null)
        {
            Destroy(SceneObject);
            return false;
        }

        using (Transform.AtFullSize())
        {
            InitCollider(loadedItem);
            loadedItem.Transform.SetParent(Transform);
            loadedItem.Transform.LocalPosition = Vector3.Zero;
        }

        var transformable =
            GetComponentInChildren<TransformableController>().OrNull() ?? AddComponent<TransformableController>();
        (transformable.SfxTouchBegin, transformable.SfxTouchEnd) = (SfxTouchBegin, SfxTouchEnd);
        transformable.TouchPriority = TouchPriority;
        transformable.UpdateTouchHandlerProperties();
        return true;
    }

    public virtual void LoadParameters(Dictionary<string, string>? parameters) { }

    /// <summary>Gives this object a collider like the item's.</summary>
    public void InitCollider(SceneObject? item)
    {
        if (item == null)
        {
            return;
        }

        if (item.GetComponentInChildren<PolygonCollider2D>().OrNull() is { } polygon)
        {
            InitPolygonCollider(polygon);
        }
        else if (item.GetComponentInChildren<Collider2D>().OrNull() is { } flat)
        {
            InitCollider2D(flat, item);
        }
        else if (item.GetComponentInChildren<Collider>().OrNull() is { } solid)
        {
            InitCollider3D(solid, item);
        }
        else
        {
            Log.Error("DroppedItem has no Collider !", this);
        }
    }

    public void InitPolygonCollider(PolygonCollider2D collider)
    {
        var scale = ScaleOf(collider).XY();
        AddComponent<PolygonCollider2D>(own =>
            (own.Points, own.Offset) = ([.. collider.Points.Select(point => point * scale)], collider.Offset * scale)
        );
    }

    public void InitCollider2D(Collider2D collider, SceneObject item) =>
        AddComponent<BoxCollider2D>(own =>
        {
            var scale = ScaleOf(item.Transform).XY();
            own.Size = collider is BoxCollider2D box ? box.Size * scale : InOwnSpace(collider.Bounds.Size).XY();
            own.Offset = collider.Offset * scale;
        });

    public void InitCollider3D(Collider collider, SceneObject item) =>
        AddComponent<BoxCollider>(own =>
            (own.Size, own.Center) = collider is BoxCollider box
                ? (box.Size * ScaleOf(item.Transform), box.Center * ScaleOf(item.Transform))
                : (InOwnSpace(collider.Bounds.Size), InOwnSpace(collider.Bounds.Center - item.Transform.Position))
        );

    /// <summary>Returns how many times as large as this object a part is scaled.</summary>
    private Vector3 ScaleOf(Component part) => InOwnSpace(part.Transform.WorldScale);

    private Vector3 InOwnSpace(Vector3 size) => size / Transform.WorldScale.WithoutZeros();
}
