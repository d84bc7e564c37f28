using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Shows which part of a scroll area's content is visible, and scrolls it when dragged. Inactive while all is visible.
/// </summary>
public sealed class ScrollBar : CanvasBehaviour, IDragHandler
{
    private const float ShortestHandle = 0.08f;

    // As shares of the bar: where the handle begins, how long it is, and where on it the pointer took hold.
    private float _start;
    private float _length;
    private float _grip;

    /// <summary>A child that is stretched over the part of the bar that stands for the visible content.</summary>
    public RectTransform? Handle { get; set; }

    internal ScrollArea? Area { get; set; }

    bool IDragHandler.UsesDragThreshold => false;

    public void OnDragPossible(PointerEvent pointer)
    {
        var grip = ShareAt(pointer) - _start;
        _grip = grip >= 0 && grip <= _length ? grip : _length / 2;
        OnDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (Area != null && _length < 1)
        {
            Area.Offset = (ShareAt(pointer) - _grip) / (1 - _length) * Area.Range;
        }
    }

    internal void Show(float offset, float window, float range)
    {
        SceneObject.SetActive(range > 0.5f);
        if (!SceneObject.IsActiveSelf || Handle == null || Area == null)
        {
            return;
        }

        _length = MathF.Max(window / (window + range), ShortestHandle);
        _start = offset / range * (1 - _length);
        if (Area.Direction == Axis.Vertical)
        {
            Handle.SetAnchors(new Vector2(0, 1 - _start - _length), new Vector2(1, 1 - _start));
        }
        else
        {
            Handle.SetAnchors(new Vector2(_start, 0), new Vector2(_start + _length, 1));
        }
    }

    private float ShareAt(PointerEvent pointer)
    {
        var rect = RectTransform.Rect;
        var share = ((Canvas.OrNull()?.ScreenToLocal(pointer.Position, Transform) ?? default) - rect.Min) / rect.Size;
        return Area.OrNull()?.Direction == Axis.Horizontal ? share.X : 1 - share.Y;
    }
}
