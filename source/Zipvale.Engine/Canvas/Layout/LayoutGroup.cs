namespace Zipvale.Engine;

/// <summary>Places its active children, and requests the space that they need together.</summary>
public abstract class LayoutGroup : LayoutController, ILayoutSource
{
    public Insets Padding
    {
        get;
        set => SetForLayout(ref field, value);
    }

    /// <summary>The alignment of the children in the remaining space.</summary>
    public TextAnchor ChildAlignment
    {
        get;
        set => SetForLayout(ref field, value);
    }

    /// <summary>The children that take part, as of the last measuring.</summary>
    protected List<RectTransform> Children { get; } = [];

    public virtual LayoutSize Measure(Axis axis)
    {
        Children.Clear();
        foreach (var transform in Transform)
        {
            if (
                transform is RectTransform { SceneObject.IsActive: true } child
                && child.GetComponent<LayoutElement>() is not { IsEnabled: true, IsIgnored: true }
            )
            {
                Children.Add(child);
            }
        }

        var (least, preferred, flexible) = MeasureChildren(axis);
        var padding = Padding.Total[(int)axis];
        return new LayoutSize(least + padding, preferred + padding, flexible);
    }

    /// <summary>The size that the children request together, without the padding.</summary>
    protected abstract LayoutSize MeasureChildren(Axis axis);

    /// <summary>The room inside the padding.</summary>
    protected float RoomAlong(Axis axis) => RectTransform.Size[(int)axis] - Padding.Total[(int)axis];

    /// <summary>Returns the distance from the left or upper edge to an aligned element of the given length.</summary>
    protected float StartOf(Axis axis, float length)
    {
        var spare = MathF.Max(RoomAlong(axis) - length, 0);
        return axis == Axis.Horizontal
            ? Padding.Left + spare * ((int)ChildAlignment % 3) / 2
            : Padding.Top + spare * ((int)ChildAlignment / 3) / 2;
    }
}
