namespace Zipvale.Engine;

/// <summary>
/// A parsed video file in memory: JPEG pictures with their times, and a Vorbis track for each language.
/// </summary>
/// <param name="Length">In seconds.</param>
internal sealed record Film(int Width, int Height, double Length, FilmFrame[] Frames, FilmTrack[] Tracks)
{
    /// <summary>The index of the picture that is seen at a time.</summary>
    public int FrameAt(double seconds)
    {
        // Times are stored in whole milliseconds: rounding must not delay a picture by a step.
        seconds += 0.001;
        var (first, last) = (0, Frames.Length - 1);
        while (first < last)
        {
            var middle = (first + last + 1) / 2;
            (first, last) = Frames[middle].Time <= seconds ? (middle, last) : (first, middle - 1);
        }

        return first;
    }
}

internal readonly record struct FilmFrame(double Time, ReadOnlyMemory<byte> Jpeg);

/// <param name="Packets">The three Vorbis headers, then the sound.</param>
internal sealed record FilmTrack(string Language, int Channels, int Frequency, List<ReadOnlyMemory<byte>> Packets);
