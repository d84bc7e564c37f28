using NVorbis;
using NVorbis.Contracts;
using IPacketProvider = NVorbis.Contracts.IPacketProvider;

namespace Zipvale.Engine;

/// <summary>Passes a track's packets to the Vorbis decoder.</summary>
internal sealed class FilmSound(FilmTrack track) : IPacketProvider
{
    private int _next;

    public bool CanSeek => false;

    public int StreamSerial => 0;

    /// <summary>
    /// Decodes the track up to the film's length; a shorter track may give a shorter clip. Runs on any thread.
    /// </summary>
    public static AudioClip Decode(FilmTrack track, double seconds)
    {
        const int LongestPacket = 4096;
        using var decoder = new StreamDecoder(new FilmSound(track));
        if ((decoder.Channels, decoder.SampleRate) != (track.Channels, track.Frequency))
        {
            throw new InvalidDataException("its sound is not what it says.");
        }

        var frames = (int)Math.Min(seconds * track.Frequency, (double)track.Packets.Count * LongestPacket);
        var samples = new float[frames * track.Channels];
        var written = 0;
        while (written < samples.Length && decoder.Read(samples, written, samples.Length - written) is > 0 and var read)
        {
            written += read;
        }

        return new AudioClip(track.Language, samples, track.Channels, track.Frequency);
    }

    public IPacket? GetNextPacket() => PacketAt(_next++);

    public IPacket? PeekNextPacket() => PacketAt(_next);

    public long GetGranuleCount() => throw new NotSupportedException();

    public long SeekTo(long granulePos, int preRoll, GetPacketGranuleCount getPacketGranuleCount) =>
        throw new NotSupportedException();

    private Packet? PacketAt(int index) =>
        index < track.Packets.Count
            ? new Packet(track.Packets[index]) { IsEndOfStream = index == track.Packets.Count - 1 }
            : null;

    private sealed class Packet(ReadOnlyMemory<byte> bytes) : DataPacket
    {
        private int _position;

        protected override int TotalBits => bytes.Length * 8;

        public override void Reset()
        {
            _position = 0;
            base.Reset();
        }

        protected override int ReadNextByte() => _position < bytes.Length ? bytes.Span[_position++] : -1;
    }
}
