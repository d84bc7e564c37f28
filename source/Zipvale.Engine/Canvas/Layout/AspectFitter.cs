using System.Numerics;

namespace Zipvale.Engine;

public enum AspectMode
{
    WidthControlsHeight,
    HeightControlsWidth,

    /// <summary>The largest size that fits into the parent.</summary>
    FitInParent,

    /// <summary>The smallest size that covers the parent.</summary>
    CoverParent,
}

/// <summary>Keeps the aspect ratio of its rectangle.</summary>
public sealed class AspectFitter : LayoutController
{
    public AspectMode Mode
    {
        get;
        set => SetForLayout(ref field, value);
    }

    /// <summary>Width to height.</summary>
    public float Ratio
    {
        get;
        set => SetForLayout(ref field, MathF.Max(value, 0.001f));
    } = 1;

    public override void Arrange(Axis axis)
    {
        var rect = RectTransform;
        if (Mode == AspectMode.WidthControlsHeight)
        {
            rect.SetSize(Axis.Vertical, rect.Size.X / Ratio);
        }
        else if (Mode == AspectMode.HeightControlsWidth)
        {
            rect.SetSize(Axis.Horizontal, rect.Size.Y * Ratio);
        }
        else if (rect.Parent is RectTransform { Size: var room })
        {
            var height =
                Mode == AspectMode.FitInParent ? MathF.Min(room.Y, room.X / Ratio) : MathF.Max(room.Y, room.X / Ratio);
            // With these anchors, a resized parent also resizes the rectangle, and that requests the next layout pass.
            rect.SetAnchors(Vector2.Zero, Vector2.One);
            rect.Size = new Vector2(height * Ratio, height);
        }
    }
}
