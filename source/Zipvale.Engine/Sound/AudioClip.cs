using NVorbis;

namespace Zipvale.Engine;

/// <summary>
/// A recorded sound. It is decoded on a worker thread and can be played while the rest is still being decoded.
/// </summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>Empty until decoding begins.</summary>
    private short[] _samples = [];
    private volatile int _decodedFrames;
    private volatile bool _isCut;

    /// <summary>A sound from samples; `samples` holds interleaved channels, from -1 to 1.</summary>
    public AudioClip(string name, float[] samples, int channels, int frequency)
        : this(name, samples.Length / channels, channels, frequency)
    {
        _samples = Array.ConvertAll(samples, ToShort);
        _decodedFrames = FrameCount;
    }

    private AudioClip(string name, int frames, int channels, int frequency)
    {
        Name = name;
        FrameCount = frames;
        Channels = channels;
        Frequency = frequency;
    }

    /// <summary>Number of samples in each channel.</summary>
    public int FrameCount { get; private set; }

    public int Channels { get; }

    /// <summary>Samples a second.</summary>
    public int Frequency { get; }

    /// <summary>Length in seconds.</summary>
    public float Length => (float)FrameCount / Frequency;

    internal ReadOnlySpan<short> Samples => _samples;

    /// <summary>How much of the clip can be played already.</summary>
    internal int DecodedFrames => _decodedFrames;

    /// <summary>Blocks until this many frames are decoded; for runs that must sound the same every time.</summary>
    internal void WaitFor(int frames)
    {
        while (_decodedFrames < Math.Min(frames, FrameCount) && !_isCut)
        {
            Thread.Yield();
        }
    }

    /// <summary>Reads a Vorbis file: its length now, its sound on another thread.</summary>
    internal static AudioClip Open(string file)
    {
        var (channels, frequency, frames) = VorbisFile.ReadFormat(file);
        var clip = new AudioClip("", frames, channels, frequency);
        // The file is opened now, because a bundle's files may be deleted before the worker thread reads them.
        var stream = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        ThreadPool.QueueUserWorkItem(_ => clip.Decode(stream));
        return clip;
    }

    private void Decode(FileStream file)
    {
        var written = 0;
        try
        {
            using var reader = new VorbisReader(file, closeOnDispose: false);
            var buffer = new float[4096 * Channels];
            var samples = _samples = GC.AllocateUninitializedArray<short>(FrameCount * Channels);
            // The decoder may return more than the file announced: what is beyond is cut.
            while (written < samples.Length && reader.ReadSamples(buffer, 0, buffer.Length) is > 0 and var count)
            {
                count = Math.Min(count, samples.Length - written);
                for (var i = 0; i < count; i++)
                {
                    samples[written + i] = ToShort(buffer[i]);
                }

                written += count;
                _decodedFrames = written / Channels;
            }
        }
        catch (Exception exception)
        {
            Log.Error($"The sound {file.Name} is damaged and ends early: {exception.Message}");
        }
        finally
        {
            file.Dispose();
        }

        if (written < FrameCount * Channels)
        {
            // The rest will never be decoded, so playback must not wait for it.
            FrameCount = _decodedFrames;
            _isCut = true;
        }
    }

    private static short ToShort(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);
}
