using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Shows one sprite in the world, its pivot where its object stands, through a copy of its material.</summary>
public sealed class SpriteRenderer : Renderer
{
    private static readonly Mesh s_square = new()
    {
        Name = "Sprite",
        Vertices = [new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)],
        Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };

    private Sprite? _dressedIn;

    public Sprite? Sprite { get; set; }

    public override Bounds LocalBounds => s_square.Bounds.Transformed(Placement);

    private Matrix4x4 Placement =>
        Sprite is { Area: var area } sprite
            ? Matrix4x4.CreateTranslation(-sprite.Pivot.X, -sprite.Pivot.Y, 0)
                * Matrix4x4.CreateScale(area.Width / sprite.PixelsPerUnit, area.Height / sprite.PixelsPerUnit, 1)
            : Matrix4x4.Identity;

    protected override void AfterFrameUpdate()
    {
        if (Sprite is { Area: var area, Texture: var texture } && Sprite != _dressedIn && SharedMaterial != null)
        {
            _dressedIn = Sprite;
            var size = new Vector2(texture.Width, texture.Height);
            Material.MainTexture = texture;
            Material.MainTextureScale = new Vector2(area.Width, area.Height) / size;
            Material.MainTextureOffset = new Vector2(area.X, area.Y) / size;
        }
    }

    protected internal override void Draw(DrawList list)
    {
        if (Sprite != null && SharedMaterial != null)
        {
            list.Add(s_square, SharedMaterial, Placement * Transform.LocalToWorld, Tint);
        }
    }
}
