using System.Numerics;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Zipvale.Engine;

/// <summary>A glyph in the atlas: its texture coordinates, and its corners relative to its origin, in ems.</summary>
internal readonly record struct Glyph(Vector2 UvMin, Vector2 UvMax, Vector2 Min, Vector2 Max)
{
    public bool IsEmpty => Min == Max;
}

/// <summary>A texture with the distance fields of all glyphs of a font that were needed so far.</summary>
internal sealed class GlyphAtlas : Texture
{
    /// <summary>How far outlines and shadows can reach, in pixels of the atlas.</summary>
    public const float Spread = 11;

    private const int Size = 2048;

    private readonly GpuObject _gpu = new(GpuObject.Kind.Texture);
    private readonly Dictionary<(int Face, uint Glyph), Glyph> _glyphs = [];
    private readonly byte[] _pixels = new byte[Size * Size];
    private int _column;
    private int _row;
    private int _rowHeight;

    /// <summary>The rows that were not yet uploaded to the graphics card.</summary>
    private (int From, int To) _changed = (0, Size);

    public GlyphAtlas() => (Name, Width, Height) = ("Letters", Size, Size);

    /// <summary>Incremented when the atlas was full and was cleared: earlier areas are invalid.</summary>
    public int Version { get; private set; }

    /// <summary>Incremented when any atlas was cleared.</summary>
    public static int Restarts { get; private set; }

    public Glyph Find(Typeface face, uint number)
    {
        if (!_glyphs.TryGetValue((face.Number, number), out var glyph))
        {
            glyph = Draw(face, number);
            _glyphs.Add((face.Number, number), glyph);
        }

        return glyph;
    }

    internal override unsafe uint Prepare()
    {
        var gl = Graphics.Gl!;
        var isNew = _gpu.Ensure();
        if (!isNew && _changed.From >= _changed.To)
        {
            return _gpu.Handle;
        }

        gl.BindTexture(TextureTarget.Texture2D, _gpu.Handle);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        if (isNew)
        {
            gl.TexImage2D(
                TextureTarget.Texture2D,
                0,
                InternalFormat.R8,
                Size,
                Size,
                0,
                PixelFormat.Red,
                PixelType.UnsignedByte,
                null
            );
            gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureMinFilter, (int)GLEnum.Linear);
            gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureMagFilter, (int)GLEnum.Linear);
            gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureWrapS, (int)GLEnum.ClampToEdge);
            gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureWrapT, (int)GLEnum.ClampToEdge);
            _changed = (0, Size);
        }

        fixed (byte* first = &_pixels[_changed.From * Size])
        {
            gl.TexSubImage2D(
                TextureTarget.Texture2D,
                0,
                0,
                _changed.From,
                Size,
                (uint)(_changed.To - _changed.From),
                PixelFormat.Red,
                PixelType.UnsignedByte,
                first
            );
        }

        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        _changed = (Size, 0);
        return _gpu.Handle;
    }

    private unsafe Glyph Draw(Typeface face, uint number)
    {
        using var path = face.Font.GetGlyphPath((ushort)number);
        if (path is null || path.IsEmpty)
        {
            return default;
        }

        var bounds = path.TightBounds;
        var left = (int)MathF.Floor(bounds.Left - Spread);
        var top = (int)MathF.Floor(bounds.Top - Spread);
        var width = (int)MathF.Ceiling(bounds.Right + Spread) - left;
        var height = (int)MathF.Ceiling(bounds.Bottom + Spread) - top;
        var pixels = new byte[width * height];
        fixed (byte* first = pixels)
        {
            using var surface = SKSurface.Create(
                new SKImageInfo(width, height, SKColorType.Alpha8),
                (nint)first,
                width
            );
            using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
            surface.Canvas.Translate(-left, -top);
            surface.Canvas.DrawPath(path, paint);
            surface.Canvas.Flush();
        }

        DistanceField.Make(pixels, width, height, Spread);
        var (x, y) = Reserve(width, height);
        for (var row = 0; row < height; row++)
        {
            pixels.AsSpan(row * width, width).CopyTo(_pixels.AsSpan((y + row) * Size + x));
        }

        _changed = (Math.Min(_changed.From, y), Math.Max(_changed.To, y + height));
        // The bitmap's rows run downwards, but the glyph's y upwards, so the top of the glyph has the smaller v.
        return new Glyph(
            new Vector2(x, y + height) / Size,
            new Vector2(x + width, y) / Size,
            new Vector2(left, -(top + height)) / Typeface.Em,
            new Vector2(left + width, -top) / Typeface.Em
        );
    }

    /// <summary>Fills the atlas shelf by shelf; when it is full, it is cleared.</summary>
    private (int X, int Y) Reserve(int width, int height)
    {
        if (_column + width > Size)
        {
            (_column, _row, _rowHeight) = (0, _row + _rowHeight + 1, 0);
        }

        if (_row + height > Size)
        {
            _glyphs.Clear();
            // Old ink in the gaps between new glyphs would show as thin lines beside them.
            Array.Clear(_pixels);
            _changed = (0, Size);
            (_column, _row, _rowHeight) = (0, 0, 0);
            Version++;
            Restarts++;
        }

        var place = (_column, _row);
        _column += width + 1;
        _rowHeight = Math.Max(_rowHeight, height);
        return place;
    }
}
