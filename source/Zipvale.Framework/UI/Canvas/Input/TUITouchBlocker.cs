using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Blocks touches on the sprite buttons behind its rectangle, which a canvas alone does not do.</summary>
public sealed class TUITouchBlocker : TouchBlocker
{
    protected override void OnCreate()
    {
        base.OnCreate();
        MatchSize(GetComponent<BoxCollider>(), Transform as RectTransform);
    }

    public static void MatchSize(BoxCollider? boxCollider, RectTransform? rectTransform)
    {
        if (boxCollider != null && rectTransform != null)
        {
            boxCollider.Size = new Vector3(rectTransform.Size, 0);
        }
    }
}
