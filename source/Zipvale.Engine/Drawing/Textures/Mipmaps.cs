using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Zipvale.Engine;

/// <summary>
/// The mipmaps of a picture file, computed on any thread and ready for upload. They are in native memory, which can be
/// freed right after the upload instead of waiting for the garbage collector.
/// </summary>
internal sealed class Mipmaps : IDisposable
{
    private const ulong EveryOtherByte = 0x00FF_00FF_00FF_00FF;

    private readonly List<SKBitmap> _levels = [];

    private Mipmaps(SKBitmap whole, bool isHalved)
    {
        (Width, Height) = (whole.Width, whole.Height);
        _levels.Add(whole);
        while (_levels[^1] is { Width: > 1 } or { Height: > 1 })
        {
            _levels.Add(Halve(_levels[^1]));
        }

        if (isHalved && _levels.Count > 1)
        {
            _levels.Remove(whole);
            whole.Dispose();
        }
    }

    /// <summary>The width of the picture in the file, even if only the smaller levels are kept.</summary>
    public int Width { get; }

    public int Height { get; }

    /// <summary>Reads a picture file; returns null if it is no picture, incomplete or too large.</summary>
    public static Mipmaps? Decode(ReadOnlySpan<byte> file, bool isHalved)
    {
        using var codec = PixelData.Open(file);
        if (codec is null)
        {
            return null;
        }

        var whole = new SKBitmap(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        if (PixelData.Fill(codec, MemoryMarshal.Cast<byte, Color32>(whole.GetPixelSpan()), isPremultiplied: true))
        {
            return new Mipmaps(whole, isHalved);
        }

        whole.Dispose();
        return null;
    }

    /// <summary>Fills the bound texture.</summary>
    public unsafe void Upload(GL gl)
    {
        foreach (var (level, pixels) in _levels.Index())
        {
            gl.TexImage2D(
                TextureTarget.Texture2D,
                level,
                InternalFormat.Rgba8,
                (uint)pixels.Width,
                (uint)pixels.Height,
                0,
                PixelFormat.Rgba,
                PixelType.UnsignedByte,
                (void*)pixels.GetPixels()
            );
        }
    }

    public void Dispose() => _levels.ForEach(static level => level.Dispose());

    /// <summary>A box filter: each pixel is the mean of four. Far faster than the library's scaling.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static SKBitmap Halve(SKBitmap whole)
    {
        var (width, height) = (whole.Width, whole.Height);
        var half = new SKBitmap(whole.Info.WithSize(Math.Max(width / 2, 1), Math.Max(height / 2, 1)));
        var from = MemoryMarshal.Cast<byte, uint>(whole.GetPixelSpan());
        var to = MemoryMarshal.Cast<byte, uint>(half.GetPixelSpan());
        var (columns, right, up) = (half.Width, width > 1 ? 1 : 0, height > 1 ? width : 0);
        for (var row = 0; row * columns < to.Length; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                var at = 2 * (row * width + column);
                var sum =
                    Widen(from[at]) + Widen(from[at + right]) + Widen(from[at + up]) + Widen(from[at + up + right]);
                var mean = (sum + 0x0002_0002_0002_0002) >> 2 & EveryOtherByte;
                to[row * columns + column] = (uint)(mean | mean >> 24);
            }
        }

        return half;
    }

    /// <summary>Gives each of the four channels 16 bits, so that they can be added up at once.</summary>
    private static ulong Widen(uint pixel) => pixel & 0x00FF_00FF | (ulong)(pixel & 0xFF00_FF00) << 24;
}
