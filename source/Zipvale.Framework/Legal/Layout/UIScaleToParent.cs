/*
 * Copies the parent's height on each resize and leaves the width alone; without a rectangular
 * parent nothing changes.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Keeps its rectangle as high as its parent.</summary>
public sealed class UIScaleToParent : CanvasBehaviour
{
    public void FitToParent()
    {
        if (Transform.Parent is RectTransform parent)
        {
            RectTransform.SizeDelta = RectTransform.SizeDelta with { Y = parent.SizeDelta.Y };
        }
    }

    protected override void OnResized() => FitToParent();
}
