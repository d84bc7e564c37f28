using System.Numerics;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>A picture made of pixels: read from a file, or written by code.</summary>
public sealed class Texture2D : Texture
{
    /// <summary>In bytes: a longer picture file is not decoded.</summary>
    public const int LargestFile = 16 * 1024 * 1024;

    /// <summary>In pixels: a wider or higher picture is not decoded.</summary>
    public const int LongestSide = 4096;

    private readonly bool _hasMipmaps;
    private readonly Func<PixelData?>? _read;
    private readonly GpuObject _gpu = new(GpuObject.Kind.Texture);
    private PixelData? _data;
    private bool _isChanged = true;
    private (TextureWrap, TextureFilter, int) _sampling = ((TextureWrap)(-1), 0, 0);

    /// <summary>An empty picture, see-through black.</summary>
    public Texture2D(int width, int height, bool hasMipmaps = false)
    {
        _hasMipmaps = hasMipmaps;
        Take(new PixelData(width, height, new Color32[width * height], false));
    }

    /// <summary>A picture whose pixels can be read again from where they came: memory need not keep them.</summary>
    private Texture2D(PixelData data, Func<PixelData?> read)
    {
        _hasMipmaps = true;
        _read = read;
        Take(data);
    }

    /// <summary>White, one pixel: what a material shows where it was given nothing.</summary>
    public static Texture2D White => field ??= Filled("White", Color32.White);

    public static Texture2D Black => field ??= Filled("Black", new Color32(0, 0, 0));

    /// <summary>Stands where a picture is missing: loud in development, invisible to players.</summary>
    public static Texture2D Missing =>
        field ??= Application.IsDevelopmentBuild ? Checkered() : Filled("Missing", default);

    /// <summary>
    /// Off for soft pictures in the world, which weak devices show more coarsely; see <see cref="Quality.TextureLimit"/>.
    /// Pictures on screens would be blurred for no gain.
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
        _isChanged = true;
    }

    public void SetPixel(int column, int row, Color32 color)
    {
        Straight().Pixels[column + row * Width] = color;
        _isChanged = true;
    }

    /// <summary>Takes size and pixels of a PNG or JPEG file; false, and no change, when it cannot be read.</summary>
    public bool LoadPicture(ReadOnlySpan<byte> file)
    {
        if (PixelData.Decode(file, isPremultiplied: false) is not { } data)
        {
            return false;
        }

        Take(data);
        return true;
    }

    /// <summary>The colour at texture coordinates, blended from the four nearest pixels.</summary>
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

    /// <summary>Reads a picture file; the first half runs on any thread.</summary>
    public static Func<Texture2D> Read(string file)
    {
        var data = Decode(file, isPremultiplied: true);
        return () => new Texture2D(data, ReaderOf(file));
    }

    /// <summary>Made apart from <see cref="Read"/>, whose closure would keep the pixels in memory for good.</summary>
    private static Func<PixelData?> ReaderOf(string file) => () => Decode(file, isPremultiplied: false);

    private static PixelData Decode(string file, bool isPremultiplied) =>
        PixelData.Decode(File.ReadAllBytes(file), isPremultiplied)
        ?? throw new InvalidDataException("it is no picture.");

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
        if (isNew || _isChanged)
        {
            Upload(gl);
        }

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
        return _gpu.Handle;
    }

    internal override void DestroySelf()
    {
        _gpu.Release();
        _data = null;
        base.DestroySelf();
    }

    private unsafe void Upload(GL gl)
    {
        var data = _data ?? _read?.Invoke() ?? new PixelData(Width, Height, new Color32[Width * Height], true);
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

        _isChanged = false;
        if (data.IsPremultiplied)
        {
            _data = null;
            ProcessMemory.NoteFreed(pixels.Length * (long)sizeof(Color32));
        }
    }

    /// <summary>Takes size and pixels, which nobody may write to afterwards.</summary>
    internal void Take(PixelData data)
    {
        _data = data;
        Width = data.Width;
        Height = data.Height;
        _isChanged = true;
    }

    /// <summary>The pixels as code reads and writes them; read anew when only the graphics card had them.</summary>
    private PixelData Straight()
    {
        ThrowIfDestroyed();
        if (_data is null or { IsPremultiplied: true })
        {
            _data = _read?.Invoke() ?? new PixelData(Width, Height, new Color32[Width * Height], false);
        }

        return _data;
    }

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
