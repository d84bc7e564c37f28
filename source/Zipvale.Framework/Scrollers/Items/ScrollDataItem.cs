using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The alignment of an item across the direction in which its row scrolls.</summary>
public enum ScrollDataItemAlignment
{
    Center = 0,
    LeftOrBottom = 1,
    RightOrTop = 2,
}

/// <summary>
/// One entry of a scrolling list. It owns a scene object for display, and lends this object to a container.
/// </summary>
public class ScrollDataItem : Component, IComparable
{
    internal SceneObject? ToBeDisplayed;

    /// <summary>Defines the item's size. By default, the item is as large as the displayed object.</summary>
    internal Collider? ItemCollider;

    internal AudioClip? SfxTouchBegin;
    internal AudioClip? SfxTouchEnded;
    internal AudioClip? SfxTap;
    internal ScrollDataItemAlignment Alignment;
    internal float AlignmentPadding;
    internal string _itemID = "";

    /// <summary>Visible only while the item is highlighted.</summary>
    internal SceneObject? _highlightItem;

    /// <summary>Whether the item moves and grows a little while it is touched; for items without buttons.</summary>
    internal bool _enableItemTappedFeedback;

    internal Vector3 _feedbackPositionOffset;
    internal Vector3 _feedbackScaleOffset;

    /// <summary>The displayed object that a container has lost because other code has moved it.</summary>
    internal SceneObject? Lent;

    public virtual string ItemID
    {
        get => _itemID;
        set => _itemID = value;
    }

    public bool ItemIsHighlighted { get; private set; }

    /// <summary>
    /// Whether the item is shown. A hidden item keeps its place in the list, and leaves a double gap in the row.
    /// </summary>
    public bool ShowInTray { get; set; } = true;

    /// <summary>
    /// The displayed object; null while other code shows it outside of all lists, such as a hat on a doll. The list shows
    /// it again once it was put back into the item.
    /// </summary>
    internal SceneObject? Picture =>
        Lent == null || ToBeDisplayed != Lent || IsInList(Lent.Transform.Parent) ? ToBeDisplayed : null;

    public bool ItemTappedFeedbackEnabled => _enableItemTappedFeedback;

    public Vector3 FeedbackPositionOffset => _feedbackPositionOffset;

    public Vector3 FeedbackScaleOffset => _feedbackScaleOffset;

    public SceneObject? GetHighlightItem() => _highlightItem;

    /// <summary>Compares the names of the scene objects in the order of the current culture.</summary>
    public virtual int CompareTo(object? obj)
    {
        switch (obj)
        {
            case null:
                return 0;
            case ScrollDataItem other:
                return string.Compare(Name, other.Name, StringComparison.CurrentCulture);
            default:
                Log.Warning("CompareTo: Object is not an ScrollDataItem", this);
                return 0;
        }
    }

    public virtual void HighlightItem(bool enable)
    {
        ItemIsHighlighted = enable;
        if (_highlightItem != null)
        {
            _highlightItem.SetActive(enable);
        }
    }

    private static bool IsInList(Transform? parent) =>
        parent != null
        && (parent.GetComponent<ItemContainer>() != null || parent.GetComponent<ScrollDataItem>() != null);
}
