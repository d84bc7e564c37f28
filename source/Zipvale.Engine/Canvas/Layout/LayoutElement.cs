/*
 * Feeds fixed sizes into the layout pass, where CanvasLayout keeps them apart from the sizes of
 * other components and prefers each value that is 0 or more. Changing a value requests a new pass,
 * as does switching the element on or off.
 */
namespace Zipvale.Engine;

/// <summary>Overrides the size that its object requests in a layout; -1 leaves a value to the content.</summary>
public class LayoutElement : CanvasBehaviour, ILayoutSource
{
    /// <summary>Whether layout groups ignore the object.</summary>
    public bool IsIgnored
    {
        get;
        set => SetForLayout(ref field, value);
    }

    public float LeastWidth
    {
        get;
        set => SetForLayout(ref field, value);
    } = -1;

    public float LeastHeight
    {
        get;
        set => SetForLayout(ref field, value);
    } = -1;

    public float PreferredWidth
    {
        get;
        set => SetForLayout(ref field, value);
    } = -1;

    public float PreferredHeight
    {
        get;
        set => SetForLayout(ref field, value);
    } = -1;

    public float FlexibleWidth
    {
        get;
        set => SetForLayout(ref field, value);
    } = -1;

    public float FlexibleHeight
    {
        get;
        set => SetForLayout(ref field, value);
    } = -1;

    /// <summary>
    /// With several elements on one object, the largest value counts. A preferred size of 0 with a
    /// least size of -1 collapses the object, because the content's least size is capped at the
    /// preferred one.
    /// </summary>
    public LayoutSize Measure(Axis axis) =>
        axis == Axis.Horizontal
            ? new(LeastWidth, PreferredWidth, FlexibleWidth)
            : new(LeastHeight, PreferredHeight, FlexibleHeight);

    protected override void OnActivated()
    {
        base.OnActivated();
        MarkLayoutChanged();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        CanvasLayout.MarkMeasured(RectTransform);
    }
}
