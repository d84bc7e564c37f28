using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Screens;

/// <summary>Darkens whatever lies below a popup.</summary>
[Resource("Prefabs/UI/PopupOverlay")]
internal sealed class PopupOverlay : Template
{
    public override void Build(SceneObject root)
    {
        var shade = Picture.Add(root.Transform, "Menu", 0, 0).GetComponent<MeshRenderer>()!;
        shade.Transform.LocalScale = new Vector3(2400, 1200, 1);
        shade.SharedMaterial = new Material("Zipvale/SpriteBlendColor") { MainTexture = Texture2D.White };
        shade.Tint = Color.FromHex("1A1440") with { A = 0.6f };
    }
}
