using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Transform of a canvas element: a rectangle held by anchors in its parent's rectangle.</summary>
public sealed class RectTransform : Transform
{
    public Vector2 AnchorMin { get; set; } = new(0.5f);

    public Vector2 AnchorMax { get; set; } = new(0.5f);

    public Vector2 Pivot { get; set; } = new(0.5f);

    /// <summary>The size beyond the anchors.</summary>
    public Vector2 SizeDelta { get; set; } = new(100, 100);

    /// <summary>Width and height as they come out; setting them keeps the anchors.</summary>
    public Vector2 Size
    {
        get => SizeDelta + SizeBetweenAnchors;
        set => SizeDelta = value - SizeBetweenAnchors;
    }

    /// <summary>Where the pivot is, seen from the same point between the anchors.</summary>
    public Vector3 AnchoredPosition3D
    {
        get => LocalPosition - AnchorPoint;
        set => LocalPosition = value + AnchorPoint;
    }

    private Vector3 AnchorPoint =>
        Parent is RectTransform parent
            ? new Vector3(parent.Size * (AnchorMin + (AnchorMax - AnchorMin) * Pivot - parent.Pivot), 0)
            : Vector3.Zero;

    private Vector2 SizeBetweenAnchors =>
        Parent is RectTransform parent ? parent.Size * (AnchorMax - AnchorMin) : Vector2.Zero;
}
