namespace Zipvale.Engine;

/// <summary>A picture that materials can show. Rows run from bottom to top, as texture coordinates do.</summary>
public abstract class Texture : EngineObject
{
    public int Width { get; private protected set; }

    public int Height { get; private protected set; }

    /// <summary>What is sampled at texture coordinates outside 0..1.</summary>
    public TextureWrap Wrap { get; set; } = TextureWrap.Clamp;

    public TextureFilter Filter { get; set; } = TextureFilter.Smooth;

    /// <summary>The OpenGL handle of the texture, after uploading any changes.</summary>
    internal abstract uint Prepare();
}

public enum TextureWrap
{
    Repeat = 0,
    Clamp = 1,
}

public enum TextureFilter
{
    /// <summary>Nearest-neighbour sampling.</summary>
    Point = 0,

    /// <summary>Bilinear sampling.</summary>
    Smooth = 1,
}
