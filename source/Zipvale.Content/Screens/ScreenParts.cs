using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>What screens are put together from. Sizes and places are in layout units: a screen is 768 high.</summary>
internal static class ScreenParts
{
    /// <summary>Fingers are not as exact as eyes.</summary>
    private const float TouchMargin = 24;

    private static readonly Mesh s_plate = new()
    {
        Name = "Plate",
        Vertices = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)],
        Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };

    /// <summary>A picture with a file of its own, such as "Backgrounds/Menu".</summary>
    public static SceneObject AddPicture(Transform parent, string path, float width, float height, float z = 0)
    {
        var picture = new SceneObject(path[(path.LastIndexOf('/') + 1)..], parent) { Layer = GameLayers.Gui };
        picture.Transform.LocalPosition = new Vector3(0, 0, z);
        picture.Transform.LocalScale = new Vector3(width, height, 1);
        picture.AddComponent<MeshFilter>(static filter => filter.SharedMesh = s_plate);
        picture.AddComponent<MeshRenderer>(renderer =>
        {
            renderer.SharedMaterial = new Material("Zipvale/SpriteBlendColor")
            {
                MainTexture = Resources.Load<Texture2D>("Textures/" + path),
            };
            renderer.CastsShadow = false;
        });
        return picture;
    }

    /// <summary>One of the menus' backgrounds, which is wide enough for every window.</summary>
    public static SceneObject AddBackground(Transform parent, string name = "Menu", float z = 1)
    {
        var background = AddPicture(parent, "Backgrounds/" + name, 1820, 768, z);
        // What lies behind it is out of reach.
        background.AddComponent<BoxCollider>(static collider => collider.Size = new Vector3(1, 1, 0));
        background.AddComponent<TouchBlocker>(static blocker => blocker.Priority = TouchPriority.Lowest);
        return background;
    }

    public static TavroSprite AddSprite(
        Transform parent,
        string atlas,
        string name,
        float x,
        float y,
        float z = 0,
        float scale = 1
    )
    {
        var sprite = new SceneObject(name, parent) { Layer = GameLayers.Gui };
        sprite.Transform.LocalPosition = new Vector3(x, y, z);
        sprite.Transform.LocalScale = new Vector3(scale, scale, 1);
        return sprite.AddComponent<TavroSprite>(sprite =>
        {
            sprite._atlasData = Resources.Load<TavroSpriteAtlasData>($"SpriteAtlases/{atlas}/{atlas}Data");
            sprite._currentSprite = name;
        });
    }

    /// <summary>A button that triggers an action of the flow, if any, when a finger is lifted from it.</summary>
    public static ActionUIButton AddButton(
        Transform parent,
        string name,
        float x,
        float y,
        float width,
        float height,
        string? action = null
    )
    {
        var plate = AddSprite(parent, "Buttons", name + "_Up", x, y, -0.5f);
        plate.Name = name;
        plate.AddComponent<BoxCollider>(collider =>
            collider.Size = new Vector3(width + TouchMargin, height + TouchMargin, 0)
        );
        return plate.AddComponent<ActionUIButton>(button =>
        {
            button.Sprite = plate;
            button.ActionKey = action;
            (button.ButtonUpSpriteName, button.ButtonDownSpriteName) = (name + "_Up", name + "_Press");
            button.ButtonDisableSpriteName = name + "_Off";
            button.ButtonDownSFX = Resources.Load<AudioClip>("Audio/SFX/Button_Down");
            button.ButtonFireSFX = Resources.Load<AudioClip>("Audio/SFX/Button_Up");
        });
    }

    /// <summary>Words in white letters, made smaller where they would be wider than told.</summary>
    public static TextMesh AddWords(Transform parent, string words, float x, float y, float size, float width = 1000)
    {
        var holder = new SceneObject("Words", parent) { Layer = GameLayers.Gui };
        holder.Transform.LocalPosition = new Vector3(x, y, -0.1f);
        return holder.AddComponent<TextMesh>(text =>
        {
            (text.Text, text.CharacterSize) = (words, size);
            (text.OutlineColor, text.OutlineWidth) = (Color.FromHex("4A1A2E"), 0.12f);
            text.ShadowColor = Color.FromHex("4A1A2E");
            text.CharacterSize *= MathF.Min(1, width / (2 * text.LocalBounds.Extents.X + 1));
        });
    }

    /// <summary>A text of the current language.</summary>
    public static string Say(string key) => CoreServices.Get<ILocalizationService>()?.GetText(key, "") ?? "";
}
