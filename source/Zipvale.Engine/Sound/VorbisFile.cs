using System.Buffers.Binary;

namespace Zipvale.Engine;

/// <summary>
/// Tells how long a Vorbis file is without preparing to decode it, which takes longer than a frame may.
/// </summary>
internal static class VorbisFile
{
    /// <summary>No page is longer, so the last one begins within so many bytes of the end.</summary>
    private const int LongestPage = 65307;

    private static ReadOnlySpan<byte> PageMark => "OggS"u8;

    private static ReadOnlySpan<byte> HeaderMark => "\u0001vorbis"u8;

    public static (int Channels, int Frequency, int Frames) ReadFormat(string path)
    {
        using var file = File.OpenRead(path);
        Span<byte> start = stackalloc byte[64];
        start = start[..file.ReadAtLeast(start, start.Length, throwOnEndOfStream: false)];
        var header = start.IndexOf(HeaderMark);
        if (header < 0 || header + 16 > start.Length)
        {
            throw new InvalidDataException("It is no Vorbis file.");
        }

        // The end of the last page tells how many samples there were until then.
        var end = new byte[Math.Min(LongestPage, file.Length)];
        file.Position = file.Length - end.Length;
        file.ReadExactly(end);
        var lastPage = end.AsSpan().LastIndexOf(PageMark);
        return (
            start[header + 11],
            BinaryPrimitives.ReadInt32LittleEndian(start[(header + 12)..]),
            (int)BinaryPrimitives.ReadInt64LittleEndian(end.AsSpan(lastPage + 6))
        );
    }
}
