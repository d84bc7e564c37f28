using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The scroller of a carousel.</summary>
public sealed class ZVLScrollItemController : ScrollItemController
{
    /// <summary>
    /// Lays rows end to end from the beginning, wherever they were. If there are more than containers, `index` is the
    /// first one to show. Returns the one that was shown.
    /// </summary>
    public int AdjustContainPositions(int index)
    {
        // Rows may have been removed since the last layout, and there are never more containers than rows.
        var count = ItemContainers.Count;
        AdjustNbItemContainer(-1);
        index = Math.Clamp(index, 0, ScrollData!.Count - ItemContainers.Count);
        if (
            ItemContainers.Count != count
            || ScrollItemReferenceIndex[0] != index
            || CurrentScrollBehaviour!.TopIndex != 0
        )
        {
            ClearScrollController();
            UpdateAllContainerImages(index);
            CurrentScrollBehaviour!.ResetBounds();
        }

        AdjustItemContainerPosition();
        return index;
    }

    /// <summary>Also notifies the carousel, because the selected row may have been removed.</summary>
    public override void ResetScrollController()
    {
        base.ResetScrollController();
        NotifyObservers(Boxed<ScrollItemNotifyState>.Of(ScrollItemNotifyState.ItemSelected));
    }

    /// <summary>Few cards fit into the row, but have to move if the chosen one is to rest in the middle.</summary>
    public override void DetectIsScrollable()
    {
        base.DetectIsScrollable();
        if (SnapItems && !FirstItemAtBegin && ScrollData!.Count > 1)
        {
            CurrentScrollBehaviour?.IsScrollable = true;
        }
    }
}
