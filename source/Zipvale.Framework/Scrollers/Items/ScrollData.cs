using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The items of a scrolling list, in the order in which they are shown.</summary>
public class ScrollData : Component
{
    internal List<ScrollDataItem> ComponentList = [];

    /// <summary>Whether to use the items below this object rather than those listed by the scene.</summary>
    internal bool AutoFeedComponentList = true;

    internal bool ShouldSortComponentList = true;

    /// <summary>The scroller that shows the list.</summary>
    internal BaseItemController? Scroller;

    public string? HighlightedItemId { get; private set; }

    public bool IsInitialized { get; private set; }

    public int Count => ComponentList.Count;

    protected override void OnCreate()
    {
        base.OnCreate();
        Initialization(forceInitialized: false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ComponentList = [];
    }

    /// <summary>Returns the index of the item with this id, or -1.</summary>
    public virtual int GetIndex(string? itemId)
    {
        for (var i = 0; i < ComponentList.Count; i++)
        {
            if (ComponentList[i].ItemID == itemId)
            {
                return i;
            }
        }

        return -1;
    }

    public ScrollDataItem? GetScrollDataItemItemByItemID(string? itemId) =>
        GetIndex(itemId) is >= 0 and var index ? ComponentList[index] : null;

    /// <summary>Inserts or moves an item; to the end if `nextItem` is not in the list.</summary>
    public virtual void InsertBefore(ScrollDataItem? toInsert, ScrollDataItem? nextItem)
    {
        if (toInsert != null && toInsert != nextItem)
        {
            ComponentList.Remove(toInsert);
            var place = nextItem == null ? -1 : GetIndex(nextItem.ItemID);
            ComponentList.Insert(place < 0 ? ComponentList.Count : place, toInsert);
        }
    }

    /// <summary>Inserts or moves an item; to the front if `prevItem` is not in the list.</summary>
    public virtual void InsertAfter(ScrollDataItem? toInsert, ScrollDataItem? prevItem)
    {
        if (toInsert != null && toInsert != prevItem)
        {
            ComponentList.Remove(toInsert);
            ComponentList.Insert(prevItem == null ? 0 : GetIndex(prevItem.ItemID) + 1, toInsert);
        }
    }

    /// <summary>Finds the items and hides them, until a container shows them.</summary>
    public virtual void Initialization(bool forceInitialized)
    {
        if (IsInitialized && !forceInitialized)
        {
            return;
        }

        if (AutoFeedComponentList)
        {
            FeedComponentList();
        }

        foreach (var item in ComponentList)
        {
            SetComponentVisible(item, visible: false);
        }

        IsInitialized = true;
    }

    public virtual void FeedComponentList()
    {
        RefreshComponentList();
        if (ShouldSortComponentList)
        {
            ComponentList.Sort(static (a, b) => a.CompareTo(b));
        }
    }

    public virtual void RefreshComponentList()
    {
        ComponentList.Clear();
        SceneObject.GetComponentsInChildren(ComponentList, includeInactive: true);
    }

    public virtual void HighlightItem(string? itemId)
    {
        if (string.IsNullOrEmpty(itemId) || itemId == HighlightedItemId)
        {
            return;
        }

        HighlightedItemId = itemId;
        foreach (var item in ComponentList)
        {
            if (IsShown(item))
            {
                ShowHighlight(item);
            }
        }
    }

    public virtual void UnHighlightItem()
    {
        foreach (var item in ComponentList)
        {
            if (HighlightedItemId is not null && item.ItemID == HighlightedItemId && IsShown(item))
            {
                UnhighlightData(item);
            }
        }

        HighlightedItemId = null;
    }

    public virtual void SetComponentVisible(ScrollDataItem? dataItem, bool visible)
    {
        if (dataItem != null && dataItem.Picture.OrNull() is { } picture)
        {
            picture.SetActive(visible);
            ShowHighlight(dataItem);
        }
    }

    public virtual void HighlightData(ScrollDataItem dataItem) => dataItem.HighlightItem(true);

    public virtual void UnhighlightData(ScrollDataItem dataItem) => dataItem.HighlightItem(false);

    private void ShowHighlight(ScrollDataItem item)
    {
        if (item.ItemID == HighlightedItemId)
        {
            HighlightData(item);
        }
        else
        {
            UnhighlightData(item);
        }
    }

    private static bool IsShown(ScrollDataItem item) => item.ToBeDisplayed != null && item.ToBeDisplayed.IsActive;
}
