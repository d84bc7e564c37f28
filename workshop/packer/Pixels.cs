using System.Runtime.InteropServices;
using SkiaSharp;

namespace Zipvale.Workshop.Packer;

/// <summary>Reads, copies and saves bitmaps with four bytes per pixel.</summary>
internal static class Pixels
{
    /// <summary>Prefers speed to small files, because every build of a clean clone waits for this.</summary>
    private static readonly SKPngEncoderOptions s_png = new(SKPngEncoderFilterFlags.Sub, 4);

    public static void Save(SKBitmap bitmap, string file) =>
        SafeOutput.Write(
            file,
            stream =>
            {
                using var pixels = bitmap.PeekPixels();
                if (!pixels.Encode(stream, s_png))
                {
                    throw new InvalidDataException($"{Path.GetFileName(file)} cannot be written.");
                }
            }
        );

    /// <summary>The area that is not transparent, and a pixel around it for the antialiased edge.</summary>
    public static SKRectI UsedArea(SKBitmap bitmap)
    {
        var (left, top, right, bottom) = (bitmap.Width, bitmap.Height, 0, 0);
        for (var y = 0; y < bitmap.Height; y++)
        {
            var row = Row(bitmap, y);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0)
            {
                continue;
            }

            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }

        return right == 0
            ? new SKRectI(0, 0, 1, 1)
            : new SKRectI(
                Math.Max(left - 1, 0),
                Math.Max(top - 1, 0),
                Math.Min(right + 1, bitmap.Width),
                Math.Min(bottom + 1, bitmap.Height)
            );
    }

    public static void Copy(SKBitmap from, SKRectI area, SKBitmap to, SKPointI place)
    {
        for (var y = 0; y < area.Height; y++)
        {
            Row(from, area.Top + y).Slice(area.Left, area.Width).CopyTo(Row(to, place.Y + y)[place.X..]);
        }
    }

    private static Span<uint> Row(SKBitmap bitmap, int y) =>
        MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan().Slice(y * bitmap.RowBytes, bitmap.Width * sizeof(uint)));
}
