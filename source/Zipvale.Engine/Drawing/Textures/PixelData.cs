using System.Runtime.InteropServices;
using SkiaSharp;

namespace Zipvale.Engine;

/// <summary>Pixels in memory, rows from bottom to top, colours multiplied by their alpha or not.</summary>
internal sealed record PixelData(int Width, int Height, Color32[] Pixels, bool IsPremultiplied)
{
    /// <summary>Reads a picture file. Runs on any thread; null when it is no picture, a part of one, or too large.</summary>
    public static PixelData? Decode(ReadOnlySpan<byte> file, bool isPremultiplied)
    {
        if (file.Length > Texture2D.LargestFile)
        {
            return null;
        }

        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        // A few kilobytes can announce pixels that fill the memory.
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > Texture2D.LongestSide)
        {
            return null;
        }

        var info = new SKImageInfo(
            codec.Info.Width,
            codec.Info.Height,
            SKColorType.Rgba8888,
            isPremultiplied ? SKAlphaType.Premul : SKAlphaType.Unpremul
        );
        var pixels = new Color32[info.Width * info.Height];
        unsafe
        {
            fixed (Color32* target = pixels)
            {
                if (codec.GetPixels(info, (nint)target) != SKCodecResult.Success)
                {
                    return null;
                }
            }
        }

        TurnOver(pixels, info.Width, info.Height);
        return new PixelData(info.Width, info.Height, pixels, isPremultiplied);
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

    private static void TurnOver(Color32[] pixels, int width, int height)
    {
        var spare = new Color32[width];
        for (var row = 0; row < height / 2; row++)
        {
            var low = pixels.AsSpan(row * width, width);
            var high = pixels.AsSpan((height - 1 - row) * width, width);
            low.CopyTo(spare);
            high.CopyTo(low);
            spare.CopyTo(high);
        }
    }
}
