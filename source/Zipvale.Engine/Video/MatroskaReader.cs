/*
 * Walks the element tree of a Matroska file once, front to back, and builds a Film from its first
 * JPEG track and its Vorbis tracks. ReadFilm checks the two outermost elements, then ReadChildren
 * and ReadElement call each other down the tree and fill the fields. Early values are applied to
 * later elements: the tick and the tracks must be known before the clusters, and a cluster's
 * timestamp before its blocks. Pictures and packets are slices of the array given to Read, so it
 * must stay unchanged while they are in use.
 */
using System.Buffers.Binary;
using System.IO.Hashing;
using NEbml.Core;

namespace Zipvale.Engine;

/// <summary>
/// Finds pictures and sound in a Matroska file. Nothing is copied or decoded, and nothing in the file is trusted.
/// </summary>
internal sealed class MatroskaReader
{
    private const int LargestSide = 4096;

    /// <summary>
    /// The longest time in seconds for one picture. A longer one is damage, and would look like a hang.
    /// </summary>
    private const double LongestPicture = 10;

    private const double Nanosecond = 1e-9;

    private readonly byte[] _file;
    private readonly MemoryStream _stream;
    private readonly EbmlReader _reader;
    private readonly List<FilmFrame> _frames = [];
    /// <summary>
    /// Sorted by track number, which sets the order of the film's tracks: numbers 5 and 2 become
    /// indexes 1 and 0.
    /// </summary>
    private readonly SortedDictionary<ulong, FilmTrack> _sounds = [];
    private TrackEntry _entry = new();
    private TrackEntry? _picture;
    /// <summary>
    /// Seconds per timestamp unit; stays at a millisecond if the file gives no scale.
    /// </summary>
    private double _tick = 0.001;
    /// <summary>
    /// In ticks, not seconds; AddBlock multiplies by the tick.
    /// </summary>
    private double _clusterTime;

    private MatroskaReader(byte[] file)
    {
        _file = file;
        _stream = new MemoryStream(file, writable: false);
        _reader = new EbmlReader(_stream, file.Length);
    }

    /// <summary>
    /// The values keep the length marker bit, as EncodedValue does: TrackNumber is 0xD7, not 0x57.
    /// </summary>
    private enum Id : ulong
    {
        Header = 0x1A45DFA3,
        Checksum = 0xBF,
        Segment = 0x18538067,
        Info = 0x1549A966,
        TimestampScale = 0x2AD7B1,
        Tracks = 0x1654AE6B,
        TrackEntry = 0xAE,
        TrackNumber = 0xD7,
        CodecId = 0x86,
        CodecPrivate = 0x63A2,
        Language = 0x22B59C,
        DefaultDuration = 0x23E383,
        Video = 0xE0,
        PixelWidth = 0xB0,
        PixelHeight = 0xBA,
        Audio = 0xE1,
        SamplingFrequency = 0xB5,
        Channels = 0x9F,
        Cluster = 0x1F43B675,
        Timestamp = 0xE7,
        BlockGroup = 0xA0,
        Block = 0xA1,
        SimpleBlock = 0xA3,
    }

    private Id Element => (Id)_reader.ElementId.EncodedValue;

    /// <exception cref="InvalidDataException">The data is no Matroska file, or is truncated or damaged.</exception>
    public static Film Read(byte[] file)
    {
        try
        {
            return new MatroskaReader(file).ReadFilm();
        }
        catch (Exception exception)
            when (exception is IOException or ArgumentException or InvalidOperationException or OverflowException)
        {
            // Slices that leave the data and checked casts that overflow end here. The
            // InvalidDataException from Require is none of the four caught types, so it passes
            // with its own message.
            throw new InvalidDataException("it is cut or damaged.", exception);
        }
    }

    private Film ReadFilm()
    {
        Require(_reader.ReadNext() && Element == Id.Header, "it is no Matroska file.");
        Require(_reader.ReadNext() && Element == Id.Segment, "it has no content.");
        ReadChildren(Id.Segment);
        if (_picture is not { } picture || _frames.Count == 0)
        {
            throw new InvalidDataException("it has no JPEG pictures.");
        }

        var last = _frames[^1].Time;
        // The last picture has no successor to end it, so it gets the track's step or else the
        // average distance: 4 pictures with the last at 0.12 give 0.04, and a length of 0.16. A
        // single picture at 0 without a step gives 0 and is refused.
        var step = picture.Step > 0 ? picture.Step : last / Math.Max(_frames.Count - 1, 1);
        Require(step is > 0 and <= LongestPicture, "its pictures have no sensible length.");
        return new Film((int)picture.Width, (int)picture.Height, last + step, [.. _frames], [.. _sounds.Values]);
    }

    private void ReadChildren(Id parent)
    {
        // Must be computed before the container is entered, while position and size still belong
        // to the parent.
        var end = checked((int)(_stream.Position + _reader.ElementSize));
        Require(end <= _file.Length, "it is cut.");
        _reader.EnterContainer();
        while (_reader.ReadNext())
        {
            ReadElement(parent, end);
        }

        _reader.LeaveContainer();
    }

    private void ReadElement(Id parent, int parentEnd)
    {
        // An element that matches no case is left unread, and the next ReadNext steps over it.
        switch (parent, Element)
        {
            case (_, Id.Checksum):
                var sum = BinaryPrimitives.ReadUInt32LittleEndian(Content().Span);
                // The checksum covers what follows it in its parent: with its content at 100 and
                // the parent's end at 200, bytes 104 to 199.
                var covered = _file.AsSpan(((int)_stream.Position + sizeof(uint))..parentEnd);
                Require(Crc32.HashToUInt32(covered) == sum, "it is damaged.");
                break;
            case
            (Id.Segment, Id.Info or Id.Tracks or Id.Cluster)
            or
            (Id.TrackEntry, Id.Video or Id.Audio)
            or (Id.Cluster, Id.BlockGroup):
                ReadChildren(Element);
                break;
            case (Id.Info, Id.TimestampScale):
                _tick = _reader.ReadUInt() * Nanosecond;
                break;
            case (Id.Tracks, Id.TrackEntry):
                // A fresh record keeps values of the previous track out. Video and Audio write to
                // the same record, so it is complete only when ReadChildren returns.
                _entry = new TrackEntry();
                ReadChildren(Id.TrackEntry);
                AddTrack(_entry);
                break;
            // Must stay below the container case, or Video and Audio would count as plain values
            // and their children would be missed.
            case (Id.TrackEntry or Id.Video or Id.Audio, _):
                ReadTrackValue();
                break;
            case (Id.Cluster, Id.Timestamp):
                _clusterTime = _reader.ReadUInt();
                break;
            case (Id.Cluster, Id.SimpleBlock) or (Id.BlockGroup, Id.Block):
                AddBlock(Content());
                break;
        }
    }

    private void ReadTrackValue() =>
        _entry = Element switch
        {
            Id.TrackNumber => _entry with { Number = _reader.ReadUInt() },
            Id.CodecId => _entry with { Codec = Text() },
            Id.CodecPrivate => _entry with { Headers = Content() },
            Id.Language => _entry with { Language = Text() },
            Id.DefaultDuration => _entry with { Step = _reader.ReadUInt() * Nanosecond },
            Id.PixelWidth => _entry with { Width = _reader.ReadUInt() },
            Id.PixelHeight => _entry with { Height = _reader.ReadUInt() },
            Id.SamplingFrequency => _entry with { Frequency = _reader.ReadFloat() },
            Id.Channels => _entry with { Channels = _reader.ReadUInt() },
            _ => _entry,
        };

    private void AddTrack(TrackEntry entry)
    {
        if (entry.Codec == "V_MJPEG" && _picture is null)
        {
            Require(
                entry is { Width: > 0 and <= LargestSide, Height: > 0 and <= LargestSide },
                "its pictures have no sensible size."
            );
            _picture = entry;
        }
        else if (entry.Codec == "A_VORBIS")
        {
            Require(entry is { Channels: 1 or 2, Frequency: >= 8000 and <= 192000 }, "its sound has an unknown form.");
            _sounds[entry.Number] = new FilmTrack(
                entry.Language,
                (int)entry.Channels,
                (int)entry.Frequency,
                SplitHeaders(entry.Headers)
            );
        }
    }

    /// <summary>
    /// Adds the picture or packet of a block. Before it, the block has the track's number, the time within the cluster,
    /// and flags.
    /// </summary>
    private void AddBlock(ReadOnlyMemory<byte> block)
    {
        const int HeadLength = 4;
        const byte Lacing = 0x06;
        var head = block.Span[..HeadLength];
        // The number is taken as a single byte whose top bit is the length marker: 0x81 is track
        // 1.
        var track = head[0] ^ 0x80UL;
        if (track == _picture?.Number)
        {
            // The block's time is signed: cluster time 5000 and -20 at a millisecond tick give
            // 4.98 seconds.
            var time = Math.Max((_clusterTime + BinaryPrimitives.ReadInt16BigEndian(head[1..])) * _tick, 0);
            var before = _frames.Count > 0 ? _frames[^1].Time : 0;
            // Equal times pass. This order lets ReadFilm take the last frame's time as the latest;
            // the first picture must come within LongestPicture of the start.
            Require(time >= before && time <= before + LongestPicture, "its pictures are out of order.");
            _frames.Add(new FilmFrame(time, block[HeadLength..]));
        }
        else if (_sounds.TryGetValue(track, out var sound))
        {
            Require((head[3] & Lacing) == 0, "its sound is laced.");
            sound.Packets.Add(block[HeadLength..]);
        }
    }

    /// <summary>
    /// Splits the three Vorbis headers. Before them, the data has their number less one, and the lengths of all but the
    /// last, each as a sum of bytes.
    /// </summary>
    private static List<ReadOnlyMemory<byte>> SplitHeaders(ReadOnlyMemory<byte> headers)
    {
        Require(headers.Span is [2, ..], "its sound has no headers.");
        var at = 1;
        // Each call moves the offset past one length, so the order matters. Bytes 2, 30, 255, 10
        // give lengths 30 and 265, and the first header starts at 4.
        var (first, second) = (NextLength(), NextLength());
        return [headers.Slice(at, first), headers.Slice(at + first, second), headers[(at + first + second)..]];

        int NextLength()
        {
            var full = Math.Max(headers.Span[at..].IndexOfAnyExcept(byte.MaxValue), 0);
            // Slice throws an ArgumentOutOfRangeException at the end of the data, which Read
            // translates; an indexer's IndexOutOfRangeException would escape it.
            var length = full * byte.MaxValue + headers.Span.Slice(at + full, 1)[0];
            at += full + 1;
            return length;
        }
    }

    /// <summary>
    /// Valid only between ReadNext and reading or entering the element, while the stream stands at
    /// its content. The stream does not move.
    /// </summary>
    private ReadOnlyMemory<byte> Content() => _file.AsMemory((int)_stream.Position, checked((int)_reader.ElementSize));

    /// <summary>
    /// Strings may be padded with zeros, which would spoil the comparison of codec names.
    /// </summary>
    private string Text() => System.Text.Encoding.ASCII.GetString(Content().Span.TrimEnd((byte)0));

    /// <summary>
    /// The text ends up behind "cannot be played:" in VideoPlayer's message, hence the lower case.
    /// </summary>
    private static void Require(bool holds, string otherwise)
    {
        if (!holds)
        {
            throw new InvalidDataException(otherwise);
        }
    }

    /// <summary>The values of a track, with Matroska's defaults.</summary>
    private sealed record TrackEntry(
        ulong Number = 0,
        string Codec = "",
        string Language = "eng",
        ReadOnlyMemory<byte> Headers = default,
        double Step = 0,
        ulong Width = 0,
        ulong Height = 0,
        double Frequency = 8000,
        ulong Channels = 1
    );
}
