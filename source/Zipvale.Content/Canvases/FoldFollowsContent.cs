/*
 * After each completed layout, compares an open fold's height with the preferred height of its
 * content and updates the fold if they differ.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>Keeps an open section as high as its content, which changes with the language.</summary>
[Requires(typeof(CanvasElementEvents))]
internal sealed class FoldFollowsContent : Component
{
    internal RectTransform _content = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        var fold = GetComponent<TUIExpandableLayoutElement>()!;
        GetComponent<CanvasElementEvents>()!.LayoutCompleted += () =>
        {
            // The tolerance keeps rounding from causing endless updates: 120.3 against 120 is left
            // alone.
            if (
                fold.IsOpen()
                && MathF.Abs(CanvasLayout.Wanted(_content, Axis.Vertical).Preferred - fold.PreferredHeight) > 0.5f
            )
            {
                fold.UpdateConstraints();
            }
        };
    }
}
