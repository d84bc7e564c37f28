/*
 * Builds the objects of flat screens in code: groups, atlas sprites, pictures, texts, buttons and
 * toggles. The builders here all get their objects from AddGroup, directly or through one another,
 * which puts them on the Gui layer and places them relative to their parent. Buttons and toggles
 * start from AddTouchArea, which makes a scaled holder with the sprite as its child and a collider
 * around it; the button component then goes on the holder. Art and sounds are loaded by paths
 * composed from the given names, so a name must match its asset. The only shared state is the
 * plate mesh.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>
/// Builds what flat screens are made of. Places are in units from the parent's middle, x to the right, y up; a smaller z
/// is nearer.
/// </summary>
internal static class SpriteKit
{
    /// <summary>How far a touch area reaches beyond its picture.</summary>
    private const float TouchMargin = 12;

    /// <summary>
    /// A square of one unit around its own middle, so that an object's scale is directly its size
    /// in units. All pictures share this mesh, so size one through its transform; a change to the
    /// mesh would alter them all.
    /// </summary>
    private static readonly Mesh s_plate = new()
    {
        Name = "Plate",
        Vertices = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)],
        Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };

    /// <summary>
    /// Without a parent the group becomes a root. The place is local, so a scaled parent also
    /// scales the distance.
    /// </summary>
    public static SceneObject AddGroup(Transform? parent, string name, float x = 0, float y = 0, float z = 0)
    {
        var group = new SceneObject(name, parent) { Layer = GameLayers.Gui };
        group.Transform.LocalPosition = new Vector3(x, y, z);
        return group;
    }

    /// <summary>A frame of a packed atlas, such as "Panels", "Star".</summary>
    public static TavroSprite AddSprite(
        Transform parent,
        string atlas,
        string frame,
        float x = 0,
        float y = 0,
        float z = 0,
        float scale = 1
    )
    {
        // The object is named after the frame, and its depth keeps scale 1.
        var sprite = AddGroup(parent, frame, x, y, z);
        sprite.Transform.LocalScale = new Vector3(scale, scale, 1);
        return sprite.AddComponent<TavroSprite>(sprite =>
            (sprite._atlasData, sprite._currentSprite) = (Atlas(atlas), frame)
        );
    }

    /// <summary>A picture with a file of its own, such as "Textures/Characters/Voren".</summary>
    public static SceneObject AddPicture(
        Transform parent,
        string path,
        float x = 0,
        float y = 0,
        float z = 0,
        float scale = 1
    )
    {
        // At scale 1, a texture of 512 by 256 pixels becomes 256 by 128 units.
        const float PixelsPerUnit = 2;

        var material = Resources.Load<Material>(path)!;
        // Names the object after the last part of the path; without a slash, LastIndexOf gives -1
        // and the whole path is the name.
        var picture = AddGroup(parent, path[(path.LastIndexOf('/') + 1)..], x, y, z);
        var size = new Vector3(material.MainTexture!.Width, material.MainTexture.Height, 0) / PixelsPerUnit * scale;
        // The picture's size is its scale, so anything hung below it is stretched by that too. Z
        // is 1 because a scale of 0 would flatten children.
        picture.Transform.LocalScale = size with { Z = 1 };
        picture.AddComponent<MeshFilter>(static filter => filter.SharedMesh = s_plate);
        picture.AddComponent<MeshRenderer>(renderer =>
            (renderer.SharedMaterial, renderer.CastsShadow) = (material, false)
        );
        return picture;
    }

    public static TextMesh AddText(Transform parent, string words, float x, float y, float z, float size) =>
        AddGroup(parent, "Text", x, y, z)
            .AddComponent<TextMesh>(text =>
            {
                (text.Text, text.CharacterSize, text.Anchor) = (words, size, TextAnchor.MiddleCenter);
                (text.OutlineColor, text.OutlineWidth) = (Color.FromHex("26345E"), 0.1f);
            });

    /// <summary>A button of the game with its sounds. NAME_Up, NAME_Press and NAME_Off are its frames.</summary>
    public static T AddButton<T>(
        Transform parent,
        string name,
        float x,
        float y,
        Action<T>? author = null,
        string atlas = "Buttons",
        float z = 0,
        float scale = 1
    )
        where T : UIButton, new()
    {
        var holder = AddTouchArea(parent, name, x, y, z, scale, atlas, name + "_Up");
        return holder.AddComponent<T>(button =>
        {
            button.ButtonUpSpriteName = name + "_Up";
            button.ButtonDownSpriteName = name + "_Press";
            button.ButtonDisableSpriteName = name + "_Off";
            button.ButtonDownSFX = Sound("Button_Down");
            button.ButtonFireSFX = Sound("Button_Up");
            // Runs last, so that a caller can replace the frames and sounds set above.
            author?.Invoke(button);
        });
    }

    /// <summary>A switch between two buttons' looks.</summary>
    public static UIToggleButton AddToggle(
        Transform parent,
        string off,
        string on,
        float x,
        float y,
        float z = 0,
        float scale = 1
    )
    {
        // The touch area is measured from the "off" look alone and stays the same when the switch
        // turns.
        var holder = AddTouchArea(parent, off, x, y, z, scale, "Buttons", off + "_Up");
        return holder.AddComponent<UIToggleButton>(button =>
        {
            (button.ButtonOn, button._sprite) = (false, holder.GetComponentInChildren<TavroSprite>(true));
            (button.ButtonOffSpriteName, button.ButtonOnSpriteName) = (off + "_Up", on + "_Up");
            (button.ButtonFireSFX, button.ButtonIsDownSFX) = (Sound("Toggle_On"), Sound("Toggle_Off"));
        });
    }

    /// <summary>The ground of the menus, with its gears and waves.</summary>
    public static void AddBackdrop(Transform parent, string name = "Menu")
    {
        // The picture lies farthest back at 700, the gears at 690 and the waves before them at
        // 680. Only the picture depends on the name.
        AddPicture(parent, "Textures/Backgrounds/" + name, z: 700);
        AddSprite(parent, "Backdrop", "GearLarge", -560, 220, 690);
        AddSprite(parent, "Backdrop", "GearSmall", -350, 330, 690);
        AddSprite(parent, "Backdrop", "GearLarge", 640, 110, 690);
        AddSprite(parent, "Backdrop", "GearSmall", -610, -150, 690);
        AddSprite(parent, "Backdrop", "Waves", 0, -250, 680);
    }

    public static AudioClip? Sound(string name) => Resources.Load<AudioClip>("Audio/SFX/" + name);

    private static SceneObject AddTouchArea(
        Transform parent,
        string name,
        float x,
        float y,
        float z,
        float scale,
        string atlas,
        string frame
    )
    {
        var holder = AddGroup(parent, name, x, y, z);
        holder.Transform.LocalScale = new Vector3(scale, scale, 1);
        // The sprite sits at the holder's origin with scale 1, so the frame's corners below are
        // valid in the holder's space too.
        AddSprite(holder.Transform, atlas, frame);
        var data = Atlas(atlas);
        // The frame must be in the atlas, since IndexOf gives -1 otherwise, and must have
        // vertices, since Aggregate throws on an empty sequence.
        var corners = data.GetSpriteDataByIndex(data.Sprites.IndexOf(frame)).Vertices;
        var (min, max) = (corners.Aggregate(Vector3.Min), corners.Aggregate(Vector3.Max));
        holder.AddComponent<BoxCollider>(box =>
        {
            // A frame's corners need not lie evenly around its origin, so the box is centred on
            // them instead.
            box.Center = (min + max) / 2;
            // The margin counts twice, once for each side, and is divided by the scale because the
            // holder scales its collider. At scale 0.5 this adds 12 * 4 = 48, which the holder
            // shrinks to 24, or 12 on each side. The scale must not be 0.
            box.Size = max - min + new Vector3(TouchMargin, TouchMargin, 0) * (2 / scale);
        });
        return holder;
    }

    /// <summary>
    /// The name is both folder and file prefix: "Panels" loads "SpriteAtlases/Panels/PanelsData".
    /// </summary>
    private static TavroSpriteAtlasData Atlas(string name) =>
        Resources.Load<TavroSpriteAtlasData>($"SpriteAtlases/{name}/{name}Data")!;
}
