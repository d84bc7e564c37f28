using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Measures texts in the font of a text mesh, in world units, ignoring its rotation. A mesh at scale 0 is measured as if
/// it were at scale 1.
/// </summary>
public class TextSizeCalculator(TextMesh textMesh)
{
    /// <summary>The width of the longest line of the current text.</summary>
    public float Width => GetTextWidth(textMesh.Text);

    public float Height => MathF.Abs(textMesh.Measure(textMesh.Text).Y * Scale.Y);

    private Vector3 Scale => textMesh.Transform.WorldScale.WithoutZeros();

    public float GetTextWidth(string text) => MathF.Abs(textMesh.Measure(text).X * Scale.X);

    public float GetSpace() => GetTextWidth(" ");
}
