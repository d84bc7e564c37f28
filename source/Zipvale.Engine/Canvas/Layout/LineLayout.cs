/*
 * Lays out children in a line along `direction` and aligns each one separately across it.
 * `MeasureChildren` adds up the children's sizes and the gaps along the line but takes the maxima
 * across it; `Arrange` uses those sums to divide the room. Both get each child's size from
 * `SizeOf`, so the totals match the lengths that are then assigned.
 */
namespace Zipvale.Engine;

/// <summary>
/// Puts its children one after the other. All get their minimum size, then together grow to their preferred one; the
/// flexible ones share the rest.
/// </summary>
public abstract class LineLayout(Axis direction) : LayoutGroup
{
    public float Spacing
    {
        get;
        set => SetForLayout(ref field, value);
    }

    /// <summary>While false, the children keep the widths that they have.</summary>
    public bool ControlsWidth
    {
        get;
        set => SetForLayout(ref field, value);
    } = true;

    public bool ControlsHeight
    {
        get;
        set => SetForLayout(ref field, value);
    } = true;

    /// <summary>Whether every child counts as flexible in its width, which is the default in a column.</summary>
    public bool ExpandsWidth
    {
        get;
        set => SetForLayout(ref field, value);
    } = direction == Axis.Vertical;

    public bool ExpandsHeight
    {
        get;
        set => SetForLayout(ref field, value);
    }

    public override void Arrange(Axis axis)
    {
        var room = RoomAlong(axis);
        if (axis != direction)
        {
            foreach (var child in Children)
            {
                var size = SizeOf(child, axis);
                // A flexible child fills the room and another stops at its preferred size, but
                // neither goes below its minimum, even if it then overflows.
                var length = MathF.Max(size.Least, size.Flexible > 0 ? room : MathF.Min(room, size.Preferred));
                child.SetSpan(axis, StartOf(axis, length), length);
            }

            return;
        }

        var all = MeasureChildren(axis);
        // The fraction of the way from minimum to preferred size, the same for all children: with
        // sums of 100 and 200 and a room of 150, it is 0.5. Equal sums give 1, which avoids a
        // division by zero.
        var growth = all.Preferred > all.Least ? Math.Clamp((room - all.Least) / (all.Preferred - all.Least), 0, 1) : 1;
        var share = all.Flexible > 0 ? MathF.Max(room - all.Preferred, 0) / all.Flexible : 0;
        // Flexible children use up the spare room, so the line is then aligned as if it filled the
        // room.
        var start = StartOf(axis, all.Flexible > 0 ? room : all.Preferred);
        foreach (var child in Children)
        {
            var size = SizeOf(child, axis);
            var length = float.Lerp(size.Least, size.Preferred, growth) + size.Flexible * share;
            child.SetSpan(axis, start, length);
            start += length + Spacing;
        }
    }

    protected override LayoutSize MeasureChildren(Axis axis)
    {
        var gaps = axis == direction ? Spacing * Math.Max(Children.Count - 1, 0) : 0;
        var all = new LayoutSize(gaps, gaps);
        foreach (var child in Children)
        {
            var (least, preferred, flexible) = SizeOf(child, axis);
            all =
                axis == direction
                    ? new LayoutSize(all.Least + least, all.Preferred + preferred, all.Flexible + flexible)
                    : new LayoutSize(
                        MathF.Max(all.Least, least),
                        MathF.Max(all.Preferred, preferred),
                        MathF.Max(all.Flexible, flexible)
                    );
        }

        return all;
    }

    private LayoutSize SizeOf(RectTransform child, Axis axis)
    {
        var (controls, expands) =
            axis == Axis.Horizontal ? (ControlsWidth, ExpandsWidth) : (ControlsHeight, ExpandsHeight);
        // A size that is not controlled counts as both minimum and preferred with no flexibility,
        // so expanding has no effect on it.
        if (!controls)
        {
            return new LayoutSize(child.Size[(int)axis], child.Size[(int)axis]);
        }

        var size = CanvasLayout.Wanted(child, axis);
        return expands ? size with { Flexible = MathF.Max(size.Flexible, 1) } : size;
    }
}

/// <summary>Children from left to right.</summary>
public class RowLayout() : LineLayout(Axis.Horizontal);

/// <summary>Children from top to bottom.</summary>
public class ColumnLayout() : LineLayout(Axis.Vertical);
