using System.Numerics;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>A picture made of pixels: read from a file, or written by code.</summary>
public sealed class Texture2D : Texture
{
    /// <summary>The largest picture file that is decoded, in bytes.</summary>
    public const int LargestFile = 16 * 1024 * 1024;

    /// <summary>The greatest width or height of a picture that is decoded, in pixels.</summary>
    public const int LongestSide = 4096;

    private readonly bool _hasMipmaps;

    /// <summary>The file from which the pixels can be read again, so that they need not stay in memory.</summary>
    private readonly string? _file;
    private readonly bool _isHalved;
    private readonly GpuObject _gpu = new(GpuObject.Kind.Texture);
    private PixelData? _data;

    /// <summary>The file's pixels, until the graphics card has them.</summary>
    private Mipmaps? _mipmaps;
    private bool _isChanged = true;
    private (TextureWrap, TextureFilter, int) _sampling = ((TextureWrap)(-1), 0, 0);

    /// <summary>An empty picture, transparent black.</summary>
    public Texture2D(int width, int height, bool hasMipmaps = false)
    {
        _hasMipmaps = hasMipmaps;
        Take(new PixelData(width, height, new Color32[width * height], false));
    }

    private Texture2D(string file, bool isHalved, Mipmaps mipmaps)
    {
        (_file, _isHalved, _mipmaps, _hasMipmaps) = (file, isHalved, mipmaps, true);
        (Width, Height) = (mipmaps.Width, mipmaps.Height);
    }

    /// <summary>The extensions of the files that can be read.</summary>
    public static string[] Extensions => [".png", ".jpg", ".jpeg"];

    /// <summary>White, one pixel: the default texture of materials.</summary>
    public static Texture2D White => field ??= Filled("White", Color32.White);

    public static Texture2D Black => field ??= Filled("Black", new Color32(0, 0, 0));

    /// <summary>The placeholder for a missing picture: conspicuous in development, invisible to players.</summary>
    public static Texture2D Missing =>
        field ??= Application.IsDevelopmentBuild ? Checkered() : Filled("Missing", default);

    /// <summary>
    /// Whether weak devices also show the texture in full resolution, despite <see cref="Quality.TextureLimit"/>. Turn
    /// it off for soft pictures in the world, which lose nothing by a lower resolution.
    /// </summary>
    public bool IsAlwaysSharp { get; set; } = true;

    /// <summary>Row by row from the lower left; the colours are not multiplied by their alpha.</summary>
    public ReadOnlySpan<Color32> Pixels => Straight().Pixels;

    /// <summary>Replaces all pixels.</summary>
    public void SetPixels(ReadOnlySpan<Color32> pixels)
    {
        if (pixels.Length != Width * Height)
        {
            throw new ArgumentException($"{this} has {Width * Height} pixels, not {pixels.Length}.", nameof(pixels));
        }

        pixels.CopyTo(Straight().Pixels);
        MarkChanged();
    }

    public void SetPixel(int column, int row, Color32 color)
    {
        Straight().Pixels[column + row * Width] = color;
        MarkChanged();
    }

    /// <summary>
    /// Takes size and pixels from a PNG or JPEG file. Returns false, and changes nothing, if it cannot be read.
    /// </summary>
    public bool LoadPicture(ReadOnlySpan<byte> file)
    {
        if (PixelData.Decode(file) is not { } data)
        {
            return false;
        }

        Take(data);
        return true;
    }

    /// <summary>The colour at texture coordinates, with bilinear sampling.</summary>
    public Color Sample(float u, float v)
    {
        var pixels = Straight().Pixels;
        var (x, y) = (u * Width - 0.5f, v * Height - 0.5f);
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var lower = Vector4.Lerp(PixelAt(column, row), PixelAt(column + 1, row), x - column);
        var upper = Vector4.Lerp(PixelAt(column, row + 1), PixelAt(column + 1, row + 1), x - column);
        return Vector4.Lerp(lower, upper, y - row);

        Vector4 PixelAt(int column, int row) => (Color)pixels[Inside(column, Width) + Inside(row, Height) * Width];
    }

    /// <summary>Reads a picture file, on any thread. The returned function creates the texture.</summary>
    /// <param name="isHalved">
    /// Whether to draw the picture at half its resolution, in a quarter of the memory. Size and `Pixels` stay those of
    /// the file.
    /// </param>
    public static Func<Texture2D> Read(string file, bool isHalved = false)
    {
        var mipmaps = ReadMipmaps(file, isHalved);
        return () => new Texture2D(file, isHalved, mipmaps);
    }

    internal override unsafe uint Prepare()
    {
        var gl = Graphics.Gl!;
        var isNew = _gpu.Ensure();
        var limit = IsAlwaysSharp ? 0 : Quality.TextureLimit;
        if (!isNew && !_isChanged && _sampling == (Wrap, Filter, limit))
        {
            return _gpu.Handle;
        }

        gl.BindTexture(TextureTarget.Texture2D, _gpu.Handle);
        _sampling = (Wrap, Filter, limit);
        var wrap = (int)(Wrap == TextureWrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge);
        var enlarged = (int)(Filter == TextureFilter.Smooth ? GLEnum.Linear : GLEnum.Nearest);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureWrapS, wrap);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureWrapT, wrap);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureMagFilter, enlarged);
        gl.TexParameter(
            GLEnum.Texture2D,
            GLEnum.TextureMinFilter,
            _hasMipmaps && Filter == TextureFilter.Smooth ? (int)GLEnum.LinearMipmapLinear : enlarged
        );
        gl.TexParameter(
            GLEnum.Texture2D,
            GLEnum.TextureBaseLevel,
            _hasMipmaps ? Math.Min(limit, (int)MathF.Log2(Math.Max(Width, Height))) : 0
        );
        // The upload comes after the filters, by which drivers decide whether to allocate memory for mipmaps.
        if (isNew || _isChanged)
        {
            Upload(gl);
        }

        return _gpu.Handle;
    }

    /// <summary>
    /// Frees the memory of a picture that was read from a file. The frame that draws it again waits until the file has
    /// been read.
    /// </summary>
    internal void Evict()
    {
        if (_file is not null)
        {
            _gpu.Release();
            DropMipmaps();
        }
    }

    internal override void DestroySelf()
    {
        _gpu.Release();
        _data = null;
        DropMipmaps();
        base.DestroySelf();
    }

    private unsafe void Upload(GL gl)
    {
        _isChanged = false;
        if (_file is not null && (_mipmaps is not null || _data is null))
        {
            _mipmaps ??= ReadMipmaps(_file, _isHalved);
            _mipmaps.Upload(gl);
            DropMipmaps();
            return;
        }

        var data = _data ?? ReadAgain();
        var pixels = data.Pixels;
        if (!data.IsPremultiplied)
        {
            pixels = Array.ConvertAll(pixels, PixelData.Premultiplied);
        }

        fixed (Color32* first = pixels)
        {
            gl.TexImage2D(
                TextureTarget.Texture2D,
                0,
                InternalFormat.Rgba8,
                (uint)Width,
                (uint)Height,
                0,
                PixelFormat.Rgba,
                PixelType.UnsignedByte,
                first
            );
        }

        if (_hasMipmaps)
        {
            gl.GenerateMipmap(TextureTarget.Texture2D);
        }
    }

    /// <summary>Takes size and pixels, which must not be changed afterwards.</summary>
    internal void Take(PixelData data)
    {
        _data = data;
        Width = data.Width;
        Height = data.Height;
        MarkChanged();
    }

    /// <summary>Returns the pixels, not multiplied by their alpha; reads the file again if needed.</summary>
    private PixelData Straight()
    {
        ThrowIfDestroyed();
        if (_data is null or { IsPremultiplied: true })
        {
            _data = ReadAgain();
        }

        return _data;
    }

    private PixelData ReadAgain() =>
        _file is null
            ? new PixelData(Width, Height, new Color32[Width * Height], IsPremultiplied: false)
            : PixelData.Decode(File.ReadAllBytes(_file)) ?? throw NoPicture();

    private void MarkChanged()
    {
        DropMipmaps();
        _isChanged = true;
    }

    private void DropMipmaps()
    {
        _mipmaps?.Dispose();
        _mipmaps = null;
    }

    private static Mipmaps ReadMipmaps(string file, bool isHalved) =>
        Mipmaps.Decode(File.ReadAllBytes(file), isHalved) ?? throw NoPicture();

    private static InvalidDataException NoPicture() => new("it is no picture.");

    private int Inside(int index, int size) =>
        Wrap == TextureWrap.Repeat ? (index % size + size) % size : Math.Clamp(index, 0, size - 1);

    private static Texture2D Filled(string name, Color32 color)
    {
        var texture = new Texture2D(1, 1) { Name = name };
        texture.SetPixel(0, 0, color);
        return texture;
    }

    private static Texture2D Checkered()
    {
        var texture = new Texture2D(8, 8)
        {
            Name = "Missing",
            Filter = TextureFilter.Point,
            Wrap = TextureWrap.Repeat,
        };
        for (var i = 0; i < 64; i++)
        {
            texture.SetPixel(i % 8, i / 8, (i + i / 8) % 2 == 0 ? new Color32(255, 0, 255) : new Color32(40, 0, 40));
        }

        return texture;
    }
}
