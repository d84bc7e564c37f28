using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Gives its rectangle the height that its content prefers and, with <see cref="FitsWidth"/>, the width too.
/// </summary>
public sealed class SizeFitter : LayoutController
{
    public bool FitsWidth
    {
        get;
        set => SetForLayout(ref field, value);
    }

    public bool FitsHeight
    {
        get;
        set => SetForLayout(ref field, value);
    } = true;

    public Vector2 MaxSize
    {
        get;
        set => SetForLayout(ref field, value);
    } = Vector2.PositiveInfinity;

    public override void Arrange(Axis axis)
    {
        if (axis == Axis.Horizontal ? FitsWidth : FitsHeight)
        {
            RectTransform.SetSize(
                axis,
                MathF.Min(CanvasLayout.Wanted(RectTransform, axis).Preferred, MaxSize[(int)axis])
            );
        }
    }
}
