using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Keeps the line under a label a little longer than its words, but no longer than the label.</summary>
public sealed class UnderlineResizer : CanvasBehaviour
{
    private const float Overhang = 1.15f;

    internal TUIText _text = null!;

    /// <summary>The line: a bar with a point anchor, whose thickness is not changed.</summary>
    internal Graphic? _underlineRenderer;

    public void Resize()
    {
        if (_underlineRenderer != null)
        {
            _underlineRenderer.RectTransform.SetSize(Axis.Horizontal, GetWidth());
            _underlineRenderer.Transform.LocalPosition = new Vector3(0, 5, -1);
        }
    }

    public float GetWidth() => MathF.Min(_text.RectTransform.Size.X, Overhang * CalculateWidth());

    /// <summary>Returns the width of the text on a single line.</summary>
    public float CalculateWidth() => _text.Measure(Axis.Horizontal).Preferred;

    protected override void OnResized() => Resize();
}
