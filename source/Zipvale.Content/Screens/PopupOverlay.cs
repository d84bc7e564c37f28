using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Engine;

namespace Zipvale.Content.Screens;

/// <summary>
/// Darkens everything behind a popup, and blocks touches on the buttons there. What has a higher
/// <see cref="Framework.TouchPriority"/>, such as a slider, still gets its touches.
/// </summary>
[Resource("Prefabs/UI/PopupOverlay")]
internal sealed class PopupOverlay : Template
{
    public override void Build(SceneObject root)
    {
        var shade = ScreenParts.AddBackground(root.Transform).GetComponent<MeshRenderer>()!;
        shade.Transform.LocalPosition = Vector3.Zero;
        shade.SharedMaterial = new Material("Zipvale/SpriteBlendColor") { MainTexture = Texture2D.White };
        shade.Tint = Paper.Shade;
    }
}
