using System.Numerics;

namespace Zipvale.Engine;

public enum AspectMode
{
    WidthControlsHeight,
    HeightControlsWidth,

    /// <summary>As large as fits into the parent.</summary>
    FitInParent,

    /// <summary>As small as covers the parent.</summary>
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
            // Anchored to the parent's corners, it is resized with the parent and so gets its next pass.
            rect.SetAnchors(Vector2.Zero, Vector2.One);
            rect.Size = new Vector2(height * Ratio, height);
        }
    }
}
