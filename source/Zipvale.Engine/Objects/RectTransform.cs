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

    private Vector2 SizeBetweenAnchors =>
        Parent is RectTransform parent ? parent.Size * (AnchorMax - AnchorMin) : Vector2.Zero;
}
