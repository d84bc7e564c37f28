using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Measures texts in the font of a text mesh, in world units, ignoring its rotation.</summary>
public class TextSizeCalculator(TextMesh textMesh)
{
    /// <summary>The width of the longest line of the current text.</summary>
    public float Width => GetTextWidth(textMesh.Text);

    public float Height => MathF.Abs(textMesh.Measure(textMesh.Text).Y * textMesh.Transform.WorldScale.Y);

    public float GetTextWidth(string text) => MathF.Abs(textMesh.Measure(text).X * textMesh.Transform.WorldScale.X);

    public float GetSpace() => GetTextWidth(" ");
}
