/*
 * Builds one icon of the tray as two stacked picture layers and a separate touch object. The
 * layers and the button are handed to the item component, while the scroll entry on the root
 * points to the item and its collider.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Content.Screens.ScreenParts;

namespace Zipvale.Content.Screens.Landing;

/// <summary>One game's icon in the tray. It draws nothing until it is given its pictures.</summary>
[Resource(CrossPromoController.ItemTemplatePath)]
internal sealed class TrayItemTemplate : Template
{
    private const float Size = TrayTemplate.IconSize;

    public override void Build(SceneObject root)
    {
        var item = AddGroup(root.Transform, "Item").AddComponent<CrossPromoItem>();
        var face = AddGroup(item.Transform, "Face");
        item._image = AddLayer(face, "Image", 0);
        // Slightly nearer to the viewer than the image, so that the two don't share a depth.
        item._highlight = AddLayer(face, "Highlight", -0.01f);

        var icon = AddGroup(item.Transform, "Icon", z: -0.02f);
        var area = icon.AddComponent<BoxCollider>(static box => box.Size = new Vector3(Size, Size, 0));
        item._button = icon.AddComponent<UIButton>(static button =>
            (button.ButtonDownSFX, button.ButtonFireSFX) = (Sound("Button_Down"), Sound("Button_Up"))
        );
        // A press shrinks the face to 0.9, but the collider is on its sibling, so the touch area
        // keeps its size.
        icon.AddComponent<UIButtonScaleEffect>(press =>
            (press.ObjectToEffect, press._useScaleByFactor, press._scaleByFactor) = (face.SceneObject, true, 0.9f)
        );
        root.AddComponent<ScrollDataItem>(entry =>
            (entry.ToBeDisplayed, entry.ItemCollider) = (item.SceneObject, area)
        );
    }

    private static MeshRenderer AddLayer(Transform face, string name, float z)
    {
        // A new material for each layer keeps a change to one out of the other.
        var layer = AddQuad(face, name, new Material("Zipvale/TrayIcon"), Size, Size, z);
        layer.IsEnabled = false;
        return layer;
    }
}
