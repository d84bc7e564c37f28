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
    internal int DecodedFrames
    {
        get => _decodedFrames;
        set => _decodedFrames = value;
    }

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
        ThreadPool.UnsafeQueueUserWorkItem(new Decoder(clip, stream), preferLocal: false);
        return clip;
    }

    private static short ToShort(float sample) => (short)(Math.Clamp(sample, -1, 1) * short.MaxValue);

    /// <summary>
    /// Decodes a clip a second at a time, and lets other clips go first in between: a short sound need not wait until
    /// several long ones are complete.
    /// </summary>
    private sealed class Decoder(AudioClip clip, FileStream file) : IThreadPoolWorkItem
    {
        private VorbisReader? _reader;
        private float[] _buffer = [];
        private int _written;

        public void Execute()
        {
            var isDone = true;
            try
            {
                isDone = DecodeSecond();
            }
            catch (Exception exception)
            {
                Log.Error($"The sound {file.Name} is damaged and ends early: {exception.Message}");
            }

            if (isDone)
            {
                End();
            }
            else
            {
                ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
            }
        }

        /// <summary>Returns whether the clip has ended.</summary>
        private bool DecodeSecond()
        {
            if (_reader is null)
            {
                _reader = new VorbisReader(file, closeOnDispose: false);
                _buffer = new float[4096 * clip.Channels];
                clip._samples = GC.AllocateUninitializedArray<short>(clip.FrameCount * clip.Channels);
            }

            var samples = clip._samples;
            var end = Math.Min(_written + clip.Frequency * clip.Channels, samples.Length);
            while (_written < end)
            {
                var count = _reader.ReadSamples(_buffer, 0, _buffer.Length);
                if (count <= 0)
                {
                    return true;
                }

                // The decoder may return more than the file announced: what is beyond is cut.
                count = Math.Min(count, samples.Length - _written);
                for (var i = 0; i < count; i++)
                {
                    samples[_written + i] = ToShort(_buffer[i]);
                }

                _written += count;
                clip.DecodedFrames = _written / clip.Channels;
            }

            return _written == samples.Length;
        }

        private void End()
        {
            _reader?.Dispose();
            file.Dispose();
            if (_written < clip.FrameCount * clip.Channels)
            {
                // The rest will never be decoded, so playback must not wait for it.
                clip.FrameCount = clip.DecodedFrames;
                clip._isCut = true;
            }
        }
    }
}
