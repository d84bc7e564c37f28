using System.Buffers.Binary;

namespace Zipvale.Engine;

/// <summary>
/// Reads the format and length of a Vorbis file without opening a decoder, which would delay the frame.
/// </summary>
internal static class VorbisFile
{
    /// <summary>
    /// Maximum bytes of a page. The last page therefore begins within this distance of the file's end.
    /// </summary>
    private const int LongestPage = 65307;

    /// <summary>Upper limit for the frames per byte of a file. Silence comes closest to it.</summary>
    private const int MostFramesAByte = 4000;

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

        // The end of the last page holds the total number of samples.
        var end = new byte[Math.Min(LongestPage, file.Length)];
        file.Position = file.Length - end.Length;
        file.ReadExactly(end);
        var lastPage = end.AsSpan().LastIndexOf(PageMark);
        if (lastPage < 0 || lastPage + 14 > end.Length)
        {
            throw new InvalidDataException("Its end is missing.");
        }

        int channels = start[header + 11];
        var frequency = BinaryPrimitives.ReadInt32LittleEndian(start[(header + 12)..]);
        var frames = BinaryPrimitives.ReadInt64LittleEndian(end.AsSpan(lastPage + 6));
        // The clip's buffer gets room for this many frames: a damaged number must not allocate all memory.
        return channels is 1 or 2 && frequency > 0 && frames > 0 && frames <= file.Length * MostFramesAByte
            ? (channels, frequency, (int)frames)
            : throw new InvalidDataException("Its measures make no sense.");
    }
}
