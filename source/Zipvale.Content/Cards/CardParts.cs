using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Cards;

/// <summary>
/// The building blocks of cards and of the stat panel. Most parts are plain meshes, not sprites, so that all copies of
/// a template share them and many cards are drawn in few calls.
/// </summary>
internal static class CardParts
{
    private const int SlotsInARow = 4;

    /// <summary>The shapes of pictures from one atlas, as one mesh.</summary>
    public static Mesh Shape(string atlas, params string[] pictures) => Shape(atlas, Matrix4x4.Identity, pictures);

    /// <summary>Returns the shape of a picture laid flat, so that it turns about its y axis.</summary>
    public static Mesh WheelShape(string picture, float scale = 1) =>
        Shape("Cogs", Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationX(MathF.PI / 2), [picture]);

    /// <summary>Returns a material with a card shader, and with an atlas's texture if one is named.</summary>
    public static Material Paint(string shader, string? atlas = null, params (string Name, float Value)[] values)
    {
        var material = new Material("Zipvale/Card/" + shader);
        if (atlas is not null)
        {
            var page = Resources.Require<Material>(
                ScreenParts.Atlas(atlas).GetCurrentResolutionSpriteDataByIndex(0).Material
            );
            material.MainTexture = page.MainTexture;
            material.SetTexture(CharacterCard.CHARACTER_PICTURE_TEXTURE_PROPERTY, page.MainTexture);
        }

        foreach (var (name, value) in values)
        {
            material.SetFloat(name, value);
        }

        return material;
    }

    public static MeshRenderer AddPart(
        Transform parent,
        Mesh mesh,
        Material material,
        float x = 0,
        float y = 0,
        float z = 0,
        float scale = 1
    )
    {
        var part = ScreenParts.AddGroup(parent, mesh.Name, x, y, z);
        part.LocalScale = new Vector3(scale);
        return Dress(part.SceneObject, mesh, material);
    }

    public static MeshRenderer Dress(SceneObject part, Mesh mesh, Material material)
    {
        part.Layer = GameLayers.Gui;
        part.AddComponent<MeshFilter>(filter => filter.SharedMesh = mesh);
        return part.AddComponent<MeshRenderer>(renderer =>
            (renderer.SharedMaterial, renderer.CastsShadow) = (material, false)
        );
    }

    /// <summary>The name in cream, on a dark outline that hangs a little lower.</summary>
    public static (TextMesh Name, TextMesh Shadow) AddName(Transform parent, float x, float y, float z, float size)
    {
        var shadow = AddLetters("NameShadow", z + 0.02f, Color.FromHex("2C1030"));
        (shadow.OutlineWidth, shadow.ShadowColor) = (0.11f, shadow.Color);
        shadow.ShadowOffset = new Vector2(0, -0.06f);
        return (AddLetters("Name", z, Color.FromHex("FFF8E0")), shadow);

        TextMesh AddLetters(string name, float depth, Color color) =>
            ScreenParts
                .AddGroup(parent, name, x, y, depth)
                .AddComponent<TextMesh>(text =>
                {
                    (text.CharacterSize, text.Color) = (size, color);
                    text.SharedMaterial = new Material(text.Font.Material) { Color = color };
                    text.SharedMaterial.SetKeyword("MATERIAL_COLOR", true);
                });
    }

    public static void AddBoostType(CharacterCard card, Transform parent, float x, float y, float z)
    {
        var paint = Paint("Picture", "CardIcons");
        card._boostTypeOLSprite = AddIcon("CardShootingStarIcon_OL", z + 0.02f);
        card._boostTypeSprite = AddIcon("CardShootingStarIcon", z);

        TavroSprite AddIcon(string name, float depth)
        {
            var sprite = ScreenParts.AddSprite(parent, "CardIcons", name, x, y, depth);
            (sprite.MeshRenderer!.SharedMaterial, sprite.UsingOriginalMaterial) = (paint, false);
            card._iconsRenderers.Add(sprite.MeshRenderer);
            return sprite;
        }
    }

    /// <summary>Adds the three rows of cog slots. The card spreads each row's slots when it starts.</summary>
    public static void AddSlots(CharacterCard card, Transform parent, Vector3 first, Vector2 step, float scale)
    {
        var paint = Paint("Picture", "Cogs");
        // Cogs lie a little in front of their sockets, so that each kind is drawn in one call.
        var socket = Shape("Cogs", "EmptyCog");
        var cog = Shape("Cogs", Matrix4x4.CreateTranslation(0, 0, -0.03f), ["StatCog"]);
        card._startingSpeedStatAnchor = AddRow(card._startingSpeedCogStats, "StartingSpeed", 0);
        card._accelerationStatAnchor = AddRow(card._accelerationCogStats, "Acceleration", 1);
        card._boostStatAnchor = AddRow(card._boostCogStats, "Boost", 2);
        card._cogSpacingLeftAnchor = card._startingSpeedStatAnchor;
        card._cogSpacingRightAnchor = ScreenParts.AddGroup(parent, "SecondSlot", first.X + step.X, first.Y, first.Z);

        Transform AddRow(List<CharacterCard.CogStat> slots, string name, int row)
        {
            var anchor = ScreenParts.AddGroup(parent, name, first.X, first.Y - step.Y * row, first.Z);
            for (var i = 0; i < SlotsInARow; i++)
            {
                slots.Add(
                    new CharacterCard.CogStat
                    {
                        _emptyCog = AddPart(anchor, socket, paint, scale: scale),
                        _statCog = AddPart(anchor, cog, paint, scale: scale),
                    }
                );
            }

            return anchor;
        }
    }

    private static Mesh Shape(string atlas, Matrix4x4 placement, string[] pictures)
    {
        var data = ScreenParts.Atlas(atlas);
        var builder = new MeshBuilder();
        foreach (var name in pictures)
        {
            var sprite = data.GetCurrentResolutionSpriteDataByIndex(data.Sprites.IndexOf(name));
            builder.Add(
                new Mesh
                {
                    Vertices = sprite.Vertices,
                    Uv = sprite.Uvs,
                    Triangles = sprite.Indices,
                },
                placement
            );
        }

        return builder.ToMesh(pictures[0]);
    }
}
