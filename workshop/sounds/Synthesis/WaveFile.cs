/*
 * Stores sound as 16-bit PCM WAV and loads it back, as one float array per channel with 1.0 as
 * full scale. Write puts a fixed 44-byte header before the interleaved samples. Read walks the
 * chunks, takes the channel count from the format chunk and returns at the data chunk, so the
 * format must come first.
 */
using System.Text;

namespace Zipvale.Workshop.Sounds.Synthesis;

/// <summary>Reads and writes uncompressed 16-bit sound files.</summary>
public static class WaveFile
{
    public static void Write(string path, float[][] channels)
    {
        using var writer = new BinaryWriter(File.Create(path));
        var frame = channels.Length * 2;
        // The first channel sets the length, so the others must be at least as long.
        var size = channels[0].Length * frame;
        writer.Write("RIFF"u8);
        // Counts all that follows this field: 36 more header bytes, then the samples.
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)channels.Length);
        writer.Write(Wave.Rate);
        writer.Write(Wave.Rate * frame);
        writer.Write((short)frame);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        for (var i = 0; i < channels[0].Length; i++)
        {
            foreach (var channel in channels)
                writer.Write((short)Math.Clamp(Math.Round(channel[i] * 32767), -32768, 32767));
        }
    }

    public static float[][] Read(string path)
    {
        using var reader = new BinaryReader(File.OpenRead(path));
        reader.BaseStream.Position = 12;
        var count = 0;
        while (true)
        {
            var name = Encoding.ASCII.GetString(reader.ReadBytes(4));
            var size = reader.ReadUInt32();
            if (name == "data")
            {
                // The size can be too large: a decoder that writes to a pipe does not know it.
                var left = reader.BaseStream.Length - reader.BaseStream.Position;
                // Two bytes a sample: 1002 bytes of stereo give 250 frames, and the incomplete
                // last one is dropped.
                var frames = (int)(Math.Min(size, left) / 2 / count);
                var channels = Enumerable.Range(0, count).Select(_ => new float[frames]).ToArray();
                for (var i = 0; i < frames; i++)
                {
                    foreach (var channel in channels)
                        channel[i] = reader.ReadInt16() / 32768f;
                }
                return channels;
            }
            // Chunks are padded to even lengths, so a size of 5 takes up 6 bytes.
            var next = reader.BaseStream.Position + size + size % 2;
            if (name == "fmt ")
            {
                reader.ReadInt16();
                count = reader.ReadInt16();
            }
            reader.BaseStream.Position = next;
        }
    }
}
