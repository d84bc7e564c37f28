using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Screens;

/// <summary>The building blocks of screens. Sizes and places are in layout units: a screen is 768 high.</summary>
internal static class ScreenParts
{
    /// <summary>How much larger than its picture a button's touch area is, because fingers are inexact.</summary>
    private const float TouchMargin = 24;

    /// <summary>A picture with a file of its own, such as "Backgrounds/Menu".</summary>
    public static SceneObject AddPicture(Transform parent, string path, float width, float height, float z = 0)
    {
        var material = new Material("Zipvale/SpriteBlendColor")
        {
            MainTexture = Resources.Load<Texture2D>("Textures/" + path),
        };
        return AddQuad(parent, path[(path.LastIndexOf('/') + 1)..], material, width, height, z).SceneObject;
    }

    /// <summary>Adds a plane of one colour that covers the whole screen, however wide the window is.</summary>
    public static MeshRenderer AddCover(Transform parent, string name, Color color, float z) =>
        AddQuad(parent, name, new Material("Zipvale/SpriteBlendColor") { Color = color }, 2048, 1024, z);

    /// <summary>A rectangle that shows a material.</summary>
    public static MeshRenderer AddQuad(
        Transform parent,
        string name,
        Material material,
        float width,
        float height,
        float z
    )
    {
        var quad = AddGroup(parent, name, z: z);
        quad.LocalScale = new Vector3(width, height, 1);
        quad.AddComponent<MeshFilter>(static filter => filter.SharedMesh = Mesh.Quad);
        return quad.AddComponent<MeshRenderer>(renderer =>
            (renderer.SharedMaterial, renderer.CastsShadow) = (material, false)
        );
    }

    /// <summary>One of the menus' backgrounds, which is wide enough for every window.</summary>
    public static SceneObject AddBackground(Transform parent, string name = "Menu", float z = 1)
    {
        var background = AddPicture(parent, "Backgrounds/" + name, 1820, 768, z);
        // Blocks touches on everything behind it.
        background.AddComponent<BoxCollider>(static collider => collider.Size = new Vector3(1, 1, 0));
        background.AddComponent<TouchBlocker>(static blocker => blocker.Priority = TouchPriority.Lowest);
        return background;
    }

    /// <summary>The animated background of the menus, on which gears turn behind drifting waves.</summary>
    public static Transform AddMenuGround(Transform parent, string name = "Menu")
    {
        const float WaveLength = 1820;

        var ground = AddGroup(parent, "Ground");
        AddBackground(ground, name, 500);
        ground.AddComponent<ZVLAnimatedBackground>(motion =>
        {
            motion._showEverything = true;
            motion._rotatingGears_Clockwise = [Gear("GearLarge", -560, 220, 0.8f), Gear("GearSmall", -610, -170, 0.5f)];
            motion._rotatingGears_CounterClockwise =
            [
                Gear("GearSmall", -330, 345, 0.56f),
                Gear("GearLarge", 640, 110, 0.8f),
            ];
            motion._pinkWaveLines = [Wave(0), Wave(WaveLength), Wave(2 * WaveLength)];
        });
        return ground;

        MeshRenderer Gear(string gear, float x, float y, float scale) =>
            AddSprite(ground, "Backdrop", gear, x, y, 490, scale).MeshRenderer!;

        Transform Wave(float x) => AddSprite(ground, "Backdrop", "Waves", x, -250, 480).Transform;
    }

    /// <summary>An empty object that holds others.</summary>
    public static Transform AddGroup(Transform? parent, string name, float x = 0, float y = 0, float z = 0)
    {
        var group = new SceneObject(name, parent) { Layer = GameLayers.Gui };
        group.Transform.LocalPosition = new Vector3(x, y, z);
        return group.Transform;
    }

    /// <summary>Returns the atlas in a folder below "SpriteAtlases", such as "Buttons".</summary>
    public static TavroSpriteAtlasData Atlas(string folder) =>
        Resources.Require<TavroSpriteAtlasData>($"SpriteAtlases/{folder}/{Path.GetFileName(folder)}Data");

    public static TavroSprite AddSprite(
        Transform parent,
        string atlas,
        string name,
        float x = 0,
        float y = 0,
        float z = 0,
        float scale = 1
    )
    {
        var sprite = new SceneObject(name, parent) { Layer = GameLayers.Gui };
        sprite.Transform.LocalPosition = new Vector3(x, y, z);
        sprite.Transform.LocalScale = new Vector3(scale, scale, 1);
        return sprite.AddComponent<TavroSprite>(sprite =>
        {
            sprite._atlasData = Atlas(atlas);
            sprite._currentSprite = name;
        });
    }

    /// <summary>Gives a sprite a material of its own, with the atlas's texture.</summary>
    public static TavroSprite WithShader(this TavroSprite sprite, string shader)
    {
        sprite.MeshRenderer!.SharedMaterial = new Material(shader);
        sprite.Refresh(checkForOriginalMaterial: true, synchronousLoad: true);
        return sprite;
    }

    /// <summary>
    /// One of the effects, such as "Rays", whose colour and strength are its material's "_TintColor".
    /// </summary>
    public static MeshRenderer AddLight(Transform parent, string name, float z, float scale = 1) =>
        AddSprite(parent, "Effects", name, z: z, scale: scale).WithShader("Zipvale/Glow").MeshRenderer!;

    /// <summary>A button that triggers an action of the flow, if any, when a finger is lifted from it.</summary>
    public static EliteUIButton AddButton(Transform parent, string name, float x, float y, string? action = null) =>
        AddButton<EliteUIButton>(parent, name, x, y, button => button.ActionKey = action);

    /// <summary>The button to continue: the green checkmark, lower right.</summary>
    public static EliteUIButton AddCheckmark(Transform screen, string? action = null) =>
        AddButton(screen, "Confirm", 546, -246, action).HeldToSide();

    /// <summary>The back button: the blue arrow, upper left.</summary>
    public static EliteUIButton AddBackArrow(Transform screen, string? action = null) =>
        AddButton(screen, "Back", -588, 290, action).HeldToSide();

    /// <summary>
    /// Adds a panel that slides between a place on the screen and a hidden place at an offset from it. If the panel is
    /// far from the middle, it keeps its distance to the screen's side. See <see cref="Carrying"/> for its buttons.
    /// </summary>
    public static EliteUIPanel AddSlidingPanel(
        Transform parent,
        string name,
        float x,
        float y,
        Vector2 hidden,
        bool hideOnStart = true
    )
    {
        // The holder follows the screen's side, so that the panel's own position is left to its motions.
        var holder = AddGroup(parent, name + "Holder", x, y);
        if (MathF.Abs(x) > 300)
        {
            holder.HeldToSide();
        }

        return AddGroup(holder, name)
            .AddComponent<EliteUIPanel>(panel =>
            {
                (panel._hiddenPositionDiff, panel._hideOnStart) = (new Vector3(hidden, 0), hideOnStart);
                (panel._sfxShow, panel._sfxHide) = (Sound("Panel_SlideIn"), Sound("Panel_SlideOut"));
                panel._easeType = Ease.OutQuad;
            });
    }

    /// <summary>Lets buttons work only while the panel is shown. They keep their colour as they slide.</summary>
    public static EliteUIPanel Carrying(this EliteUIPanel panel, params UIButton[] buttons)
    {
        foreach (var button in buttons)
        {
            button.ButtonDisableSpriteName = button.ButtonUpSpriteName;
            panel._uiButtons.Add(button);
        }

        return panel;
    }

    /// <summary>Adds a button with its sounds. Its touch area is a little larger than its picture.</summary>
    /// <param name="name">NAME_Up, NAME_Press and NAME_Off are its sprites.</param>
    public static T AddButton<T>(
        Transform parent,
        string name,
        float x,
        float y,
        Action<T>? author = null,
        string atlas = "Buttons",
        float z = -0.5f,
        float scale = 1
    )
        where T : UIButton, new()
    {
        var plate = AddPlate(parent, name, x, y, atlas, z, scale);
        return plate.AddComponent<T>(button =>
        {
            button.Sprite = plate;
            (button.ButtonUpSpriteName, button.ButtonDownSpriteName) = (name + "_Up", name + "_Press");
            button.ButtonDisableSpriteName = name + "_Off";
            (button.ButtonDownSFX, button.ButtonFireSFX) = (Sound("Button_Down"), Sound("Button_Up"));
            author?.Invoke(button);
        });
    }

    /// <summary>A switch that looks like one button while it is off and like another while it is on.</summary>
    public static UIToggleButton AddToggle(
        Transform parent,
        string off,
        string on,
        float x,
        float y,
        float scale = 1
    ) =>
        AddPlate(parent, off, x, y, "Buttons", -0.5f, scale)
            .AddComponent<UIToggleButton>(button =>
            {
                button.ButtonOn = false;
                (button.ButtonOffSpriteName, button.ButtonOnSpriteName) = (off + "_Up", on + "_Up");
                (button.ButtonFireSFX, button.ButtonIsDownSFX) = (Sound("Toggle_On"), Sound("Toggle_Off"));
            });

    public static AudioClip? Sound(string name) => Resources.Load<AudioClip>("Audio/SFX/" + name);

    /// <summary>Words in white letters, scaled down where they would be wider than the limit.</summary>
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

    /// <summary>Adds localised words, which follow the language of the game.</summary>
    public static LocalizedText AddText(Transform parent, string key, float x, float y, float size, float width)
    {
        var words = AddWords(parent, "", x, y, size);
        words.AddComponent<BoxCollider>(box => box.Size = new Vector3(width, size * 1.5f, 0));
        var text = words.AddComponent<LocalizedText>(text => (text.LocalizedKey, text.IgnoreTextColor) = (key, true));
        words.AddComponent<LocalizedFontText>();
        return text;
    }

    /// <summary>The sprite of a button with its touch area.</summary>
    private static TavroSprite AddPlate(
        Transform parent,
        string name,
        float x,
        float y,
        string atlas,
        float z,
        float scale
    )
    {
        var plate = AddSprite(parent, atlas, name + "_Up", x, y, z, scale);
        plate.Name = name;
        var corners = plate._atlasData!.GetSpriteDataByIndex(plate._atlasData.Sprites.IndexOf(name + "_Up")).Vertices;
        var (min, max) = (corners.Aggregate(Vector3.Min), corners.Aggregate(Vector3.Max));
        plate.AddComponent<BoxCollider>(box =>
        {
            box.Center = (min + max) / 2;
            box.Size = max - min + new Vector3(TouchMargin, TouchMargin, 0) / scale;
        });
        return plate;
    }
}
