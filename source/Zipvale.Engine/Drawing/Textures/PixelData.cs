using System.Runtime.InteropServices;
using SkiaSharp;

namespace Zipvale.Engine;

/// <summary>Pixels in memory, rows from bottom to top, colours multiplied by their alpha or not.</summary>
internal sealed record PixelData(int Width, int Height, Color32[] Pixels, bool IsPremultiplied)
{
    /// <summary>Reads a picture file, on any thread; null if it is no picture, incomplete or too large.</summary>
    public static PixelData? Decode(ReadOnlySpan<byte> file)
    {
        using var codec = Open(file);
        if (codec is null)
        {
            return null;
        }

        var (width, height) = (codec.Info.Width, codec.Info.Height);
        var picture = new PixelData(width, height, new Color32[width * height], IsPremultiplied: false);
        return Fill(codec, picture.Pixels, isPremultiplied: false) ? picture : null;
    }

    /// <summary>
    /// Overwrites the pixels with those of a picture file; returns false if it is incomplete or of another size.
    /// </summary>
    public bool TryDecode(ReadOnlySpan<byte> file)
    {
        using var codec = Open(file);
        return (codec?.Info.Width, codec?.Info.Height) == (Width, Height) && Fill(codec!, Pixels, IsPremultiplied);
    }

    /// <summary>The decoder of a picture file; null when it is no picture, or too large.</summary>
    public static SKCodec? Open(ReadOnlySpan<byte> file)
    {
        if (file.Length > Texture2D.LargestFile)
        {
            return null;
        }

        using var data = SKData.CreateCopy(file);
        var codec = SKCodec.Create(data);
        // A file of a few kilobytes can declare a size that fills the memory.
        if (codec is not null && Math.Max(codec.Info.Width, codec.Info.Height) > Texture2D.LongestSide)
        {
            codec.Dispose();
            return null;
        }

        return codec;
    }

    /// <summary>
    /// Decodes a picture into `pixels`, which must have its size; returns false if the file is incomplete.
    /// </summary>
    public static unsafe bool Fill(SKCodec codec, Span<Color32> pixels, bool isPremultiplied)
    {
        var alpha = isPremultiplied ? SKAlphaType.Premul : SKAlphaType.Unpremul;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, alpha);
        fixed (Color32* target = pixels)
        {
            var result = codec.GetPixels(info, (nint)target);
            TurnOver(pixels, info.Width, info.Height);
            return result == SKCodecResult.Success;
        }
    }

    /// <summary>The picture as a PNG file.</summary>
    public static byte[] EncodePng(ReadOnlySpan<Color32> pixels, int width, int height)
    {
        var rows = pixels.ToArray();
        TurnOver(rows, width, height);
        using var image = SKImage.FromPixelCopy(
            new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul),
            MemoryMarshal.AsBytes(rows.AsSpan())
        );
        return image.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    public static Color32 Premultiplied(Color32 color) =>
        color.A == 255
            ? color
            : new Color32(Times(color.R, color.A), Times(color.G, color.A), Times(color.B, color.A), color.A);

    private static byte Times(byte part, byte alpha) => (byte)((part * alpha + 127) / 255);

    private static void TurnOver(Span<Color32> pixels, int width, int height)
    {
        var spare = new Color32[width];
        for (var row = 0; row < height / 2; row++)
        {
            var low = pixels.Slice(row * width, width);
            var high = pixels.Slice((height - 1 - row) * width, width);
            low.CopyTo(spare);
            high.CopyTo(low);
            spare.CopyTo(high);
        }
    }
}
