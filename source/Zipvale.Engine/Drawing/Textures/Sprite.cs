using System.Numerics;

namespace Zipvale.Engine;

/// <summary>An area of a texture, for canvas images and sprite renderers.</summary>
public sealed class Sprite : EngineObject
{
    /// <summary>
    /// The whole texture, with its pivot at the centre, one pixel per unit; it has the texture's name.
    /// </summary>
    public Sprite(Texture texture)
        : this(texture, new Rect(0, 0, texture.Width, texture.Height), new Vector2(0.5f), 1) { }

    /// <param name="area">In pixels of the texture, from the lower left.</param>
    /// <param name="pivot">The pivot in normalised coordinates of the area.</param>
    public Sprite(Texture texture, Rect area, Vector2 pivot, float pixelsPerUnit = 100)
    {
        Name = texture.Name;
        Texture = texture;
        Area = area;
        Pivot = pivot;
        PixelsPerUnit = pixelsPerUnit;
    }

    public Texture Texture { get; }

    public Rect Area { get; }

    public Vector2 Pivot { get; }

    public float PixelsPerUnit { get; }

    /// <summary>The border for nine-slicing, in pixels.</summary>
    public Insets Border { get; init; }

    /// <summary>Width and height in units.</summary>
    public Vector2 Size => Area.Size / PixelsPerUnit;

    /// <summary>The area in texture coordinates.</summary>
    public Rect TextureArea =>
        new(Area.X / Texture.Width, Area.Y / Texture.Height, Area.Width / Texture.Width, Area.Height / Texture.Height);
}
