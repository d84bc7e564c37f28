using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Canvases;

/// <summary>The look of the grown-ups' screens: calm, white and flat, with nothing that invites a child.</summary>
internal static class Paper
{
    public static readonly Color Sheet = Color.FromHex("F7FAFF");
    public static readonly Color Ink = Color.FromHex("26345E");
    public static readonly Color Ground = Color.FromHex("DCE9F7");
    public static readonly Color Edge = Color.FromHex("A9BFDA");

    /// <summary>For notes and disabled controls.</summary>
    public static readonly Color Faint = Color.FromHex("66749A");

    /// <summary>For questions, links and selected items.</summary>
    public static readonly Color Blue = Color.FromHex("1C62C4");
    public static readonly Color Green = Color.FromHex("187A36");
    public static readonly Color Red = Color.FromHex("C51740");

    /// <summary>Darkens what lies below a popup.</summary>
    public static readonly Color Shade = Color.FromHex("1A1440").WithAlpha(0.6f);

    /// <summary>The font of labels. Long text wraps if its rectangle is high enough, and otherwise shrinks.</summary>
    public static readonly FontData Label = new()
    {
        Alignment = TextAnchor.MiddleCenter,
        LineSpacing = 0.8f,
        IsBestFit = true,
        MinSize = 22,
        MaxSize = 28,
    };

    public static readonly FontData Title = Label with { MinSize = 28, MaxSize = 38 };

    /// <summary>The font of longer texts: lighter than the labels, so that bold words stand out.</summary>
    public static FontData Running =>
        new()
        {
            Font = Resources.Load<Font>("Fonts/Running"),
            Size = 26,
            LineSpacing = 0.92f,
        };

    /// <summary>A white picture of "Textures/Canvas", such as "Check", "Cross", "Erase" or "Next".</summary>
    public static Sprite Icon(string name) => new(TextureOf(name));

    /// <summary>
    /// Returns a white rectangle with round corners that can have any size. The image has a transparent margin around
    /// it, whose width is <see cref="MarginOf"/>.
    /// </summary>
    public static Sprite Plate(float radius)
    {
        // The texture is a disc with a radius of 34 units and a margin of 2. Its four quarters become the corners, and
        // the straight edges are stretched from the cuts between them.
        var texture = TextureOf("Knob");
        var pixels = texture.Width / 72f;
        return new Sprite(
            texture,
            new Rect(0, 0, texture.Width, texture.Height),
            new Vector2(0.5f),
            34 * pixels / radius
        )
        {
            Border = new Insets(36 * pixels),
        };
    }

    public static float MarginOf(float radius) => radius * 2 / 34;

    private static Texture2D TextureOf(string name) => Resources.Require<Texture2D>("Textures/Canvas/" + name);
}
