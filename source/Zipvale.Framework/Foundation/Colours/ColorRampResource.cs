using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A gradient that shaders can read: a texture with its colours from left to right.</summary>
public class ColorRampResource : DataAsset
{
    internal Gradient? _gradient;
    internal int _textureWidth = 256;
    internal int _textureHeight = 1;

    private Texture2D? _texture;

    public Gradient? Gradient
    {
        get => _gradient;
        set => _gradient = value;
    }

    public int Width
    {
        get => _textureWidth;
        set => _textureWidth = value;
    }

    public int Height
    {
        get => _textureHeight;
        set => _textureHeight = value;
    }

    public Texture2D? Texture => GetTexture();

    /// <summary>Returns the texture, redrawn from the current gradient; null without a gradient.</summary>
    public Texture2D? GetTexture()
    {
        if (_gradient is null)
        {
            return null;
        }

        if (_texture == null || _texture.Width != _textureWidth || _texture.Height != _textureHeight)
        {
            _texture = new Texture2D(_textureWidth, _textureHeight) { Name = Name };
        }

        return GradientToTexture(_gradient, _texture);
    }

    /// <summary>Fills the texture with the gradient and returns it; returns null when either of them is null.</summary>
    public static Texture2D? GradientToTexture(Gradient? gradient, Texture2D? texture)
    {
        if (gradient is null || texture == null)
        {
            return null;
        }

        var pixels = ExtrudeColors(RasterizeGradient(gradient, texture.Width), texture.Height);
        texture.SetPixels(Array.ConvertAll(pixels, color => (Color32)color));
        return texture;
    }

    /// <summary>One row of colours; transparent black without a gradient.</summary>
    public static Color[] RasterizeGradient(Gradient? gradient, int width)
    {
        var colors = new Color[width];
        for (var i = 0; i < width && gradient is not null; i++)
        {
            colors[i] = gradient.Evaluate((float)i / width);
        }

        return colors;
    }

    /// <summary>Repeats the row of colours for each row of the texture.</summary>
    public static Color[] ExtrudeColors(Color[] colors, int height)
    {
        var pixels = new Color[colors.Length * height];
        for (var row = 0; row < height; row++)
        {
            colors.CopyTo(pixels, row * colors.Length);
        }

        return pixels;
    }
}
