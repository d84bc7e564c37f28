namespace Zipvale.Engine;

/// <summary>
/// Clips everything below its object in the hierarchy. Masks nest, and pointers hit nothing outside their rectangles.
/// </summary>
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

/// <summary>Clips to its rectangle.</summary>
public class RectMask : Mask;

/// <summary>Clips to the outline of the graphic on the same object.</summary>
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
