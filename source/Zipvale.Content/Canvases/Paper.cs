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

    /// <summary>Notes, and what cannot be used now.</summary>
    public static readonly Color Faint = Color.FromHex("66749A");

    /// <summary>Questions, links, and what is chosen.</summary>
    public static readonly Color Blue = Color.FromHex("1C62C4");
    public static readonly Color Green = Color.FromHex("187A36");
    public static readonly Color Red = Color.FromHex("C51740");

    /// <summary>Darkens what lies below a popup.</summary>
    public static readonly Color Shade = Color.FromHex("1A1440").WithAlpha(0.6f);

    /// <summary>Shrinks where it is too long, and then takes a second line.</summary>
    public static readonly FontData Label = new()
    {
        Alignment = TextAnchor.MiddleCenter,
        LineSpacing = 0.8f,
        IsBestFit = true,
        MinSize = 22,
        MaxSize = 28,
    };

    public static readonly FontData Title = Label with { MinSize = 28, MaxSize = 38 };

    /// <summary>Lighter than the labels, so that bold words show.</summary>
    public static FontData Running =>
        new()
        {
            Font = Resources.Load<Font>("Fonts/Running"),
            Size = 26,
            LineSpacing = 0.92f,
        };

    /// <summary>A white picture of "Textures/Canvas", such as "Check", "Cross", "Erase" or "Next".</summary>
    public static Sprite Icon(string name) => new(TextureOf(name));

    /// <summary>A white rectangle with round corners for any size. Its edge lies <see cref="MarginOf"/> inside the image's.</summary>
    public static Sprite Plate(float radius)
    {
        // A disc of 34 units' radius with 2 left free around it, cut in four: all straight edges come from the cuts.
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
