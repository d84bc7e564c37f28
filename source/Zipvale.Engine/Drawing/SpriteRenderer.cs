using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Draws one sprite in the world, with its pivot at the object's position. The sprite's texture is set in this
/// renderer's own copy of the material.
/// </summary>
public sealed class SpriteRenderer : Renderer
{
    private Sprite? _dressedIn;
    private Material? _dressed;

    public Sprite? Sprite { get; set; }

    public override Bounds LocalBounds => Mesh.Quad.Bounds.Transformed(Placement);

    private Matrix4x4 Placement =>
        Sprite is { Area: var area } sprite
            ? Matrix4x4.CreateTranslation(0.5f - sprite.Pivot.X, 0.5f - sprite.Pivot.Y, 0)
                * Matrix4x4.CreateScale(area.Width / sprite.PixelsPerUnit, area.Height / sprite.PixelsPerUnit, 1)
            : Matrix4x4.Identity;

    protected override void AfterFrameUpdate()
    {
        if (
            Sprite is { Texture: var texture }
            && SharedMaterial != null
            && (Sprite != _dressedIn || !ReferenceEquals(SharedMaterial, _dressed))
        )
        {
            (_dressedIn, _dressed) = (Sprite, Material);
            Material.MainTexture = texture;
            Material.MainTextureScale = Sprite.TextureArea.Size;
            Material.MainTextureOffset = Sprite.TextureArea.Min;
        }
    }

    protected internal override void Draw(DrawList list)
    {
        if (Sprite != null && SharedMaterial != null)
        {
            list.Add(Mesh.Quad, SharedMaterial, Placement * Transform.LocalToWorld, Tint);
        }
    }
}
