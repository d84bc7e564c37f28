using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Moves the lower edge of a section's scroll area when the section is not alone in its hub.</summary>
public sealed class UIResizeScrollRect : Component
{
    private const float SharedBottom = -275;

    internal RectTransform _scrollRect = null!;

    protected override void Start()
    {
        base.Start();
        if (Transform.Parent!.ChildCount > 1)
        {
            _scrollRect.SetOffsets(_scrollRect.OffsetMin with { Y = SharedBottom }, _scrollRect.OffsetMax);
        }
    }
}
