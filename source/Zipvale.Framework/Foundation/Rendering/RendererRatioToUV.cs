using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Tiles a texture by the aspect ratio of the object on which it is drawn, so that it is not stretched.
/// </summary>
public sealed class RendererRatioToUV : Component
{
    internal string TexturePropertyName = "_MainTexture";

    /// <summary>Whether the aspect ratio is taken from the object's scale instead of the renderer's bounds.</summary>
    internal bool UseScaleInsteadOfBounds;

    protected override void OnCreate()
    {
        base.OnCreate();
        ApplyTiling();
    }

    public void ApplyTiling()
    {
        var renderer = GetComponent<Renderer>();
        if (string.IsNullOrEmpty(TexturePropertyName) || renderer == null || renderer.SharedMaterial == null)
        {
            return;
        }

        var size = UseScaleInsteadOfBounds ? Transform.WorldScale : renderer.Bounds.Size;
        if (size.X == 0 && size.Y == 0)
        {
            return;
        }

        var tiling = size.X > size.Y ? new Vector2(1, size.Y / size.X) : new Vector2(size.X / size.Y, 1);
        var offset = renderer.Material.GetTiling(TexturePropertyName);
        renderer.Material.SetTiling(TexturePropertyName, tiling, new Vector2(offset.Z, offset.W));
    }
}
