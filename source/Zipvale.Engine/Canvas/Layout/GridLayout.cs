using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Puts its children into equal cells, row by row from the upper left.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize
    {
        get;
        set => SetForLayout(ref field, value);
    } = new(100);

    public Vector2 Spacing
    {
        get;
        set => SetForLayout(ref field, value);
    }

    /// <summary>The fixed number of columns; 0 takes as many as fit.</summary>
    public int ColumnCount
    {
        get;
        set => SetForLayout(ref field, Math.Max(value, 0));
    }

    /// <summary>
    /// Whether an incomplete last row is aligned separately, for example centred. Otherwise it begins in the first
    /// column.
    /// </summary>
    public bool AlignsLastRow
    {
        get;
        set => SetForLayout(ref field, value);
    }

    private int Columns
    {
        get
        {
            var fitting = (int)((RoomAlong(Axis.Horizontal) + Spacing.X + 0.001f) / (CellSize.X + Spacing.X));
            return Math.Clamp(ColumnCount > 0 ? ColumnCount : fitting, 1, Math.Max(Children.Count, 1));
        }
    }

    private int Rows => (Children.Count + Columns - 1) / Columns;

    public override void Arrange(Axis axis)
    {
        var columns = Columns;
        var start = StartOf(axis, LengthOf(axis, axis == Axis.Horizontal ? columns : Rows));
        for (var i = 0; i < Children.Count; i++)
        {
            if (AlignsLastRow && axis == Axis.Horizontal && i == (Rows - 1) * columns)
            {
                start = StartOf(axis, LengthOf(axis, Children.Count - i));
            }

            var place = axis == Axis.Horizontal ? i % columns : i / columns;
            Children[i].SetSpan(axis, start + place * (CellSize + Spacing)[(int)axis], CellSize[(int)axis]);
        }
    }

    protected override LayoutSize MeasureChildren(Axis axis)
    {
        if (axis == Axis.Horizontal && ColumnCount == 0)
        {
            return new LayoutSize(CellSize.X, LengthOf(axis, Children.Count));
        }

        var length = LengthOf(axis, axis == Axis.Horizontal ? Columns : Rows);
        return new LayoutSize(length, length);
    }

    private float LengthOf(Axis axis, int cells) =>
        MathF.Max(cells * (CellSize + Spacing)[(int)axis] - Spacing[(int)axis], 0);
}
