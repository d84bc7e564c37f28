using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Transform of a canvas element: a rectangle held by anchors in its parent's rectangle.</summary>
public sealed class RectTransform : Transform
{
    [Stored]
    private Vector2 _sizeDelta = new(100, 100);

    public Vector2 AnchorMin { get; set; } = new(0.5f);
    public Vector2 AnchorMax { get; set; } = new(0.5f);
    public Vector2 Pivot { get; set; } = new(0.5f);

    /// <summary>The size beyond the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => _sizeDelta = value;
    }
}
