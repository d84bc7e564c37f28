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

    public float Height => SizeOf(textMesh.Text).Y;

    public float GetTextWidth(string text) => SizeOf(text).X;

    public float GetSpace() => GetTextWidth(" ");

    private Vector3 SizeOf(string text) => textMesh.Transform.SizeToWorld(new Vector3(textMesh.Measure(text), 0));
}
