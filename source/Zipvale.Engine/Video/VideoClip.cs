namespace Zipvale.Engine;

/// <summary>
/// A video that ships with the program: a Matroska file of JPEG pictures, with a Vorbis track for each language.
/// </summary>
public sealed class VideoClip : EngineObject
{
    internal VideoClip(Film film) => Film = film;

    public int Width => Film.Width;

    public int Height => Film.Height;

    /// <summary>In seconds.</summary>
    public double Length => Film.Length;

    public int FrameCount => Film.Frames.Length;

    public ushort AudioTrackCount => (ushort)Film.Tracks.Length;

    internal Film Film { get; }

    /// <summary>An ISO 639-2 code, such as "ger".</summary>
    public string GetAudioLanguage(int track) => Film.Tracks[track].Language;

    public ushort GetAudioChannelCount(int track) => (ushort)Film.Tracks[track].Channels;

    public uint GetAudioSampleRate(int track) => (uint)Film.Tracks[track].Frequency;

    /// <summary>Returns a new texture, which the caller must destroy; null if the picture is damaged.</summary>
    public Texture2D? ReadFirstPicture()
    {
        var texture = new Texture2D(0, 0) { Name = Name };
        return texture.LoadPicture(Film.Frames[0].Jpeg.Span) ? texture : null;
    }

    /// <summary>Reads a video file, on any thread. The returned function creates the clip.</summary>
    public static Func<VideoClip> Read(string file)
    {
        var film = MatroskaReader.Read(File.ReadAllBytes(file));
        return () => new VideoClip(film);
    }
}
