using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The shaders that draw only what lies between two edges, which are given in world space.</summary>
public static class ClipShaders
{
    public const string Height = "Tavro Studios/Clip Height Alpha";
    public const string Width = "Tavro Studios/Clip Width Alpha";
    public const string TextHeight = "Tavro Studios/Clipped Height 3D Text Shader";
    public const string TextWidth = "Tavro Studios/Clipped Width 3D Text Shader";

    /// <summary>
    /// Gives a renderer its own material with one of these shaders. For the width shaders, `top` is the left edge and
    /// `bottom` the right one.
    /// </summary>
    public static void Apply(Renderer renderer, Shader? shader, float top, float bottom)
    {
        if (shader == null || renderer.SharedMaterial == null)
        {
            return;
        }

        var material = renderer.Material;
        if (material.Shader != shader)
        {
            material.Shader = shader;
        }

        material.SetFloat("_PositionTop", top);
        material.SetFloat("_PositionBottom", bottom);
    }
}
