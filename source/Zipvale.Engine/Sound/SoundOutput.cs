using System.Buffers.Binary;

namespace Zipvale.Engine;

/// <summary>Sends the mixer's sound to its output: the speakers, a file, or nowhere.</summary>
internal static class SoundOutput
{
    private static float[] s_buffer = [];
    private static double s_framesDue;
    private static FileStream? s_file;
    private static IOException? s_failure;

    /// <summary>Opens the speakers unless the run is off-screen, and the file if one is given.</summary>
    public static void Start(Options options)
    {
        if (options.SoundFile is { } file)
        {
            try
            {
                Record(file);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                throw CannotWrite(file, exception);
            }
        }

        if (!options.IsOffscreen)
        {
            Speakers.Start();
        }
    }

    /// <summary>Renders the sound of one frame, if there is no sound card that requests it.</summary>
    public static void Advance(float seconds)
    {
        if (!Mixer.IsDrivenByHand)
        {
            return;
        }

        s_framesDue += seconds * Mixer.Frequency;
        var frames = (int)s_framesDue;
        s_framesDue -= frames;
        if (s_buffer.Length < frames * 2)
        {
            s_buffer = new float[frames * 2];
        }

        Mixer.Render(s_buffer.AsSpan(0, frames * 2));
    }

    /// <summary>Writes everything that is heard from now on as a WAV file, until <see cref="StopRecording"/>.</summary>
    public static void Record(string path)
    {
        s_failure = null;
        s_file = File.Create(path);
        s_file.Write(Header(0));
        Mixer.Listener = Write;
    }

    public static void StopRecording()
    {
        if (s_file is not { } file)
        {
            return;
        }

        Mixer.Listener = null;
        s_file = null;
        try
        {
            using (file)
            {
                var length = (int)file.Length - 44;
                file.Position = 0;
                file.Write(Header(length));
            }
        }
        catch (IOException exception)
        {
            s_failure ??= exception;
        }

        if (s_failure is { } failure)
        {
            throw CannotWrite(file.Name, failure);
        }
    }

    private static StartFailure CannotWrite(string path, Exception exception) =>
        new($"The sound cannot be written to {path}: {exception.Message}");

    /// <summary>
    /// Writes samples on the mixer's thread. That must continue when the disk is full, so the error is thrown later, by
    /// <see cref="StopRecording"/>.
    /// </summary>
    private static void Write(ReadOnlySpan<float> samples)
    {
        if (s_failure is not null)
        {
            return;
        }

        try
        {
            WriteSamples(samples);
        }
        catch (IOException exception)
        {
            s_failure = exception;
        }
    }

    private static void WriteSamples(ReadOnlySpan<float> samples)
    {
        Span<byte> bytes = stackalloc byte[2048];
        while (samples.Length > 0)
        {
            var count = Math.Min(samples.Length, bytes.Length / 2);
            for (var i = 0; i < count; i++)
            {
                BinaryPrimitives.WriteInt16LittleEndian(bytes[(i * 2)..], (short)(samples[i] * short.MaxValue));
            }

            s_file?.Write(bytes[..(count * 2)]);
            samples = samples[count..];
        }
    }

    /// <summary>Returns the header of a WAV file with two channels of 16 bits.</summary>
    private static byte[] Header(int length)
    {
        var header = new byte[44];
        "RIFF"u8.CopyTo(header);
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(4), 36 + length);
        "WAVEfmt "u8.CopyTo(header.AsSpan(8));
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(header.AsSpan(20), 1);
        BinaryPrimitives.WriteInt16LittleEndian(header.AsSpan(22), 2);
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(24), Mixer.Frequency);
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(28), Mixer.Frequency * 4);
        BinaryPrimitives.WriteInt16LittleEndian(header.AsSpan(32), 4);
        BinaryPrimitives.WriteInt16LittleEndian(header.AsSpan(34), 16);
        "data"u8.CopyTo(header.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(40), length);
        return header;
    }
}
