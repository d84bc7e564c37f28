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

        var (width, height) = (codec.Info.Width, codec.Info.Height);
        var picture = new PixelData(width, height, new Color32[width * height], isPremultiplied);
        return picture.Fill(codec) == SKCodecResult.Success ? picture : null;
    }

    /// <summary>Overwrites the pixels with those of a picture file; false unless it is whole and of the same size.</summary>
    public bool TryDecode(ReadOnlySpan<byte> file)
    {
        using var bytes = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(bytes);
        return (codec?.Info.Width, codec?.Info.Height) == (Width, Height) && Fill(codec!) == SKCodecResult.Success;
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

    private unsafe SKCodecResult Fill(SKCodec codec)
    {
        var alpha = IsPremultiplied ? SKAlphaType.Premul : SKAlphaType.Unpremul;
        fixed (Color32* target = Pixels)
        {
            var result = codec.GetPixels(new SKImageInfo(Width, Height, SKColorType.Rgba8888, alpha), (nint)target);
            TurnOver(Pixels, Width, Height);
            return result;
        }
    }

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
