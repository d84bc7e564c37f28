namespace Zipvale.Engine;

/// <summary>Cuts off what lies below its object. Masks nest, and pointers hit nothing outside their rectangles.</summary>
public abstract class Mask : CanvasBehaviour
{
    protected override void OnActivated()
    {
        base.OnActivated();
        RectTransform.Mask = this;
        Canvas.MarkChanged();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        RectTransform.Mask = null;
        Canvas.MarkChanged();
    }
}

/// <summary>Cuts at the edges of its rectangle.</summary>
public class RectMask : Mask;

/// <summary>Cuts at the outline of the graphic beside it.</summary>
public class ShapeMask : Mask
{
    public bool ShowsGraphic
    {
        get;
        set
        {
            field = value;
            Canvas.MarkChanged();
        }
    } = true;
}
