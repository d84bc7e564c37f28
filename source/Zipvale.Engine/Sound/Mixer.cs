namespace Zipvale.Engine;

/// <summary>Changes sound on the audio thread, in place; must not allocate.</summary>
public interface IAudioBlockFilter
{
    void Process(Span<float> left, Span<float> right);
}

/// <summary>
/// Mixes all voices. The sound card requests samples on its own thread; offscreen runs request them frame by
/// frame, so that the result is the same every time.
/// </summary>
public static class Mixer
{
    public const int Frequency = 48000;

    private const int BlockFrames = 512;

    private static readonly Lock s_lock = new();
    private static readonly List<Voice> s_voices = [];
    private static readonly float[] s_scratch = new float[BlockFrames * 2];
    private static readonly float[] s_left = new float[BlockFrames];
    private static readonly float[] s_right = new float[BlockFrames];
    private static float s_limit = 1;
    private static float s_gain = 1;
    private static long s_frames;

    /// <summary>
    /// The audio clock: seconds of sound made so far. It continues while the game is paused, and stops while the window
    /// is minimised.
    /// </summary>
    public static double Time => (double)Interlocked.Read(ref s_frames) / Frequency;

    /// <summary>The master volume.</summary>
    public static float Volume
    {
        get;
        set => field = float.IsFinite(value) ? value : field;
    } = 1;

    /// <summary>The filter of the master output.</summary>
    public static IAudioBlockFilter? BlockFilter { get; set; }

    /// <summary>Receives the master output, as interleaved stereo.</summary>
    internal static Action<ReadOnlySpan<float>>? Listener { get; set; }

    /// <summary>
    /// Whether frames request the sound, since there is no sound card. The mixer then waits for clips that are still
    /// being decoded.
    /// </summary>
    internal static bool IsDrivenByHand { get; set; } = true;

    internal static int VoiceCount
    {
        get
        {
            lock (s_lock)
            {
                return s_voices.Count;
            }
        }
    }

    /// <summary>
    /// Renders the next block of sound, as interleaved stereo; silence while the window is minimised.
    /// </summary>
    public static void Render(Span<float> output)
    {
        output.Clear();
        for (var start = 0; start < output.Length && !Application.IsPaused; start += BlockFrames * 2)
        {
            RenderBlock(output.Slice(start, Math.Min(BlockFrames * 2, output.Length - start)));
        }

        Listener?.Invoke(output);
    }

    internal static void Play(Voice voice)
    {
        lock (s_lock)
        {
            s_voices.Add(voice);
        }
    }

    /// <summary>The lock to hold while voices are changed, so that the mixer never sees half a change.</summary>
    internal static Lock Gate => s_lock;

    internal static void Clear()
    {
        lock (s_lock)
        {
            s_voices.Clear();
            s_frames = 0;
            s_limit = 1;
            s_gain = 1;
        }

        Volume = 1;
        BlockFilter = null;
    }

    /// <summary>Logs an exception of the audio thread. Throwing it there would end the program.</summary>
    internal static void Report(Exception exception) => MainThread.Post(() => Log.Exception(exception));

    private static void RenderBlock(Span<float> block)
    {
        lock (s_lock)
        {
            foreach (var voice in s_voices)
            {
                try
                {
                    voice.MixInto(block, s_scratch, Frequency, IsDrivenByHand);
                }
                catch (Exception exception)
                {
                    voice.Silence();
                    Report(exception);
                }
            }

            s_voices.RemoveAll(static voice => voice.IsSilent);
            s_frames += block.Length / 2;
        }

        if (BlockFilter is { } filter)
        {
            try
            {
                Filter(block, filter);
            }
            catch (Exception exception)
            {
                BlockFilter = null;
                Report(exception);
            }
        }

        Limit(block);
    }

    private static void Filter(Span<float> block, IAudioBlockFilter filter)
    {
        var left = s_left.AsSpan(0, block.Length / 2);
        var right = s_right.AsSpan(0, block.Length / 2);
        for (var i = 0; i < left.Length; i++)
        {
            (left[i], right[i]) = (block[2 * i], block[2 * i + 1]);
        }

        filter.Process(left, right);
        for (var i = 0; i < left.Length; i++)
        {
            (block[2 * i], block[2 * i + 1]) = (left[i], right[i]);
        }
    }

    /// <summary>Applies the volume, and limits peaks that would clip.</summary>
    private static void Limit(Span<float> block)
    {
        const float Ceiling = 0.97f;
        var peak = 0f;
        foreach (var sample in block)
        {
            peak = MathF.Max(peak, MathF.Abs(sample));
        }

        if (!float.IsFinite(peak))
        {
            // An unstable filter gives NaN: silence is safer, and keeps it out of the limiter.
            block.Clear();
            return;
        }

        peak *= Volume;
        var wanted = peak > Ceiling ? Ceiling / peak : 1;
        s_limit = wanted < s_limit ? wanted : MathF.Min(wanted, s_limit + 0.004f);
        var (from, to) = (s_gain, Volume * s_limit);
        s_gain = to;
        if (from == 1 && to == 1)
        {
            return;
        }

        // The attack takes an eighth of the block; the little that overshoots there is clipped.
        var glide = to < from ? block.Length / 8 : block.Length;
        for (var i = 0; i < block.Length; i++)
        {
            var gain = i < glide ? from + (to - from) * i / glide : to;
            block[i] = Math.Clamp(block[i] * gain, -1, 1);
        }
    }
}
