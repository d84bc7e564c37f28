using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public partial class ScrollItemController
{
    /// <summary>
    /// The list index of the item that was selected before the current one. Not valid after
    /// <see cref="SnapToItem(int)"/>.
    /// </summary>
    public int PreviousDataItemIndex { get; private set; }

    public int CurrentDataItemIndex { get; private set; }

    /// <summary>Selects the container nearest to the centre point; on a tie, the selection does not change.</summary>
    public override void FindSelectedComponent()
    {
        if (ItemContainers.Count == 0)
        {
            return;
        }

        var old = Math.Max(0, SelectedIndex);
        var isFirstSearch = SelectedIndex < 0;
        SelectedIndex = FindNearestToCenter(old);
        if (SelectedIndex == old && !isFirstSearch)
        {
            return;
        }

        CurrentDataItemIndex = ScrollItemReferenceIndex[SelectedIndex];
        PreviousDataItemIndex = ScrollItemReferenceIndex[old];
        if (SelectedIndex != old)
        {
            NotifyObservers(Boxed<ScrollItemNotifyState>.Of(ScrollItemNotifyState.ItemSelected));
            PlayRandomSelectionSFX();
        }
    }

    public override ScrollDataItem? GetSelectedComponent()
    {
        Initialize(force: false);
        if (SelectedIndex == -1)
        {
            FindSelectedComponent();
        }

        return
            ScrollData != null
            && SelectedIndex >= 0
            && SelectedIndex < ScrollItemReferenceIndex.Length
            && ScrollItemReferenceIndex[SelectedIndex] < ScrollData.Count
            ? ScrollData.ComponentList[ScrollItemReferenceIndex[SelectedIndex]]
            : null;
    }

    /// <summary>The selected item's place in the list; -1 when there is none.</summary>
    public virtual int GetSelectedComponentIndex()
    {
        Initialize(force: false);
        if (SelectedIndex == -1)
        {
            FindSelectedComponent();
        }

        return SelectedIndex < 0 ? -1 : ScrollItemReferenceIndex[SelectedIndex];
    }

    /// <summary>
    /// Returns the space of the selected item. To turn the page, a drag must cover a share of this space.
    /// </summary>
    public virtual float GetSelectedItemSpace()
    {
        var container = ItemContainers[SelectedIndex];
        var bounds = BoundsOf(container);
        var offCenter = container.Transform.Position[Axis] - bounds.Center[Axis];
        return (bounds.Size[Axis] + offCenter + PaddingPerItem / 2) * 2;
    }

    /// <summary>Returns the index of the container that shows an item of the list, or 0 if none does.</summary>
    public virtual int GetItemContainerIndex(int dataIndex) =>
        Math.Max(0, Array.IndexOf(ScrollItemReferenceIndex, dataIndex));

    public virtual int GetPreviousIndex(int index) => index > 0 ? index - 1 : ItemContainers.Count - 1;

    public virtual int GetNextIndex(int index) => index + 1 < ItemContainers.Count ? index + 1 : 0;

    public virtual int GetPreviousDataIndex(int index) => index > 0 ? index - 1 : ScrollData!.Count - 1;

    public virtual int GetNextDataIndex(int index) => index + 1 < ScrollData!.Count ? index + 1 : 0;

    /// <summary>The first container of the row at present.</summary>
    public virtual int GetTopIndex() => FurthestIndex(-Forwards);

    /// <summary>The last container of the row at present.</summary>
    public virtual int GetBottomIndex() => FurthestIndex(Forwards);

    public List<ItemContainer> GetItemContainersBefore(Vector3 position) => ContainersOnSide(position, -Forwards);

    public List<ItemContainer> GetItemContainersAfter(Vector3 position) => ContainersOnSide(position, Forwards);

    /// <summary>Returns the nearest container before a position, ignoring the one with the excluded item.</summary>
    public ItemContainer? GetItemContainerBefore(Vector3 position, string excludedId) =>
        Nearest(GetItemContainersBefore(position), position, excludedId);

    /// <summary>Returns the nearest container after a position, ignoring the one with the excluded item.</summary>
    public ItemContainer? GetItemContainerAfter(Vector3 position, string excludedId) =>
        Nearest(GetItemContainersAfter(position), position, excludedId);

    private int FindNearestToCenter(int nearest)
    {
        using var size = Transform.AtFullSize();
        var center = CenterPoint.Position[Axis];
        var shortest = DistanceTo(center, nearest);
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            var distance = DistanceTo(center, i);
            if (distance < shortest)
            {
                (shortest, nearest) = (distance, i);
            }
        }

        return nearest;
    }

    private float DistanceTo(float center, int index) =>
        MathF.Abs(ItemContainers[index].Transform.Position[Axis] - center);

    private int FurthestIndex(int direction)
    {
        using var size = Transform.AtFullSize();
        var furthest = 0;
        for (var i = 1; i < ItemContainers.Count; i++)
        {
            if (AxisPosition(i) * direction > AxisPosition(furthest) * direction)
            {
                furthest = i;
            }
        }

        return furthest;
    }

    private float AxisPosition(int index) => ItemContainers[index].Transform.Position[Axis];

    private List<ItemContainer> ContainersOnSide(Vector3 position, int direction)
    {
        var found = new List<ItemContainer>();
        for (var i = 0; i < ItemContainers.Count; i++)
        {
            if (AxisPosition(i) * direction > position[Axis] * direction)
            {
                found.Add(ItemContainers[i].GetComponent<ItemContainer>()!);
            }
        }

        return found;
    }

    private ItemContainer? Nearest(List<ItemContainer> containers, Vector3 position, string excludedId) =>
        containers
            .Where(container => container.ItemID != excludedId)
            .MinBy(container => MathF.Abs(container.Transform.Position[Axis] - position[Axis]));
}
