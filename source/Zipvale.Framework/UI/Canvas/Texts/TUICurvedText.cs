using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A text whose baseline runs clockwise along a circle that lies below its origin.</summary>
public sealed class TUICurvedText : TUIText
{
    internal float radius = 0.5f;

    /// <summary>Degrees of the circle that the text's rectangle spans.</summary>
    internal float wrapAngle = 360;
    internal float scaleFactor = 100;

    public float Circumference => radius * MathF.Tau * scaleFactor;

    protected override void Update()
    {
        base.Update();
        RectTransform.SetSize(Axis.Horizontal, Circumference * wrapAngle / 360);
    }

    protected override void BuildQuads(List<Quad> quads)
    {
        base.BuildQuads(quads);
        for (var i = 0; i < quads.Count && Circumference != 0; i++)
        {
            quads[i] = quads[i].Moved(radius * scaleFactor, Bend);
        }
    }

    private static Vector2 Bend(Vector2 point, float radius)
    {
        var (sin, cos) = MathF.SinCos(point.X / radius);
        return new Vector2((point.Y + radius) * sin, (point.Y + radius) * cos - radius);
    }
}
