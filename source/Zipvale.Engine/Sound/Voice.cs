namespace Zipvale.Engine;

/// <summary>
/// One playing clip in the mixer. The game sets its pitch and target volume; the mixer ramps the volume, to avoid
/// clicks. While the voice plays, its members are changed only under the mixer's lock.
/// </summary>
internal sealed class Voice
{
    /// <summary>Frames over which a voice that is cut short fades away.</summary>
    private const int FadeFrames = 256;

    private LowPass _filterLeft;
    private LowPass _filterRight;
    private float _left;
    private float _right;
    private bool _isFresh = true;

    /// <summary>Whether the voice began inside its clip, and so in time with something else.</summary>
    private bool _beganInside;

    public required AudioClip Clip { get; init; }

    public required bool IsLooping { get; set; }

    /// <summary>Whether the voice ends with its clip, even if its source loops.</summary>
    public bool PlaysOnce { get; init; }

    /// <summary>The voice's own volume, by which the volume of its source is multiplied.</summary>
    public float Gain { get; init; } = 1;

    /// <summary>The position in the clip, in frames of the clip.</summary>
    public double Position
    {
        get;
        set => field = double.IsFinite(value) ? value : field;
    }

    public float Pitch
    {
        get;
        set => field = Finite(value, field);
    } = 1;

    /// <summary>The target volume of the left channel.</summary>
    public float Left
    {
        get;
        set => field = Finite(value, field);
    }

    public float Right
    {
        get;
        set => field = Finite(value, field);
    }

    /// <summary>Cut-off of the low-pass filter in hertz; at <see cref="LowPass.Open"/>, the filter is off.</summary>
    public float Cutoff
    {
        get;
        set => field = Finite(value, field);
    } = LowPass.Open;

    public float Resonance
    {
        get;
        set => field = Finite(value, field);
    } = 1;

    /// <summary>Changes the voice's own sound before it is mixed.</summary>
    public IAudioBlockFilter? BlockFilter { get; set; }

    /// <summary>Frames of the mixer until the voice begins.</summary>
    public long FramesToStart { get; set; }

    /// <summary>Frames of the mixer until the voice ends.</summary>
    public long FramesToEnd { get; set; } = long.MaxValue;

    /// <summary>The group that can pause this voice, too.</summary>
    public SoundGroup? Group { get; set; }

    public bool IsPausedAlone { get; set; }

    public bool IsPaused => IsPausedAlone || Group is { IsPaused: true };

    /// <summary>Whether the voice has ended or was stopped; it may still fade for a moment.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Whether the voice is silent from now on.</summary>
    public bool IsSilent => IsOver && _left == 0 && _right == 0;

    /// <summary>
    /// Sets the position in the clip. A voice that begins inside the clip fades in; at the clip's start, it begins at
    /// full volume.
    /// </summary>
    public void BeginAt(double position)
    {
        Position = position;
        _beganInside = position != 0;
        _isFresh = !_beganInside;
    }

    public void Stop() => IsOver = true;

    /// <summary>Ends at once, without fading.</summary>
    public void Silence() => (IsOver, _left, _right) = (true, 0, 0);

    /// <summary>Adds the next block to the mix. `scratch` holds two channels of the same length.</summary>
    public void MixInto(Span<float> mix, Span<float> scratch, int mixerFrequency, bool waitsForDecoding)
    {
        var frames = mix.Length / 2;
        var offset = 0;
        if (IsPaused || IsOver)
        {
            if (_left == 0 && _right == 0)
            {
                return;
            }
        }
        else if (FramesToStart > 0)
        {
            offset = (int)Math.Min(FramesToStart, frames);
            FramesToStart -= offset;
            FramesToEnd = FramesToEnd == long.MaxValue ? FramesToEnd : Math.Max(FramesToEnd - offset, 0);
            if (offset == frames)
            {
                return;
            }
        }

        var length = frames - offset;
        if (!IsPaused && !IsOver && FramesToEnd <= length)
        {
            length = (int)FramesToEnd;
            FramesToEnd = 0;
            IsOver = true;
        }
        else if (FramesToEnd != long.MaxValue && !IsPaused)
        {
            FramesToEnd -= length;
        }

        var isFading = IsPaused || IsOver && FramesToEnd != 0;
        length = isFading ? Math.Min(length, FadeFrames) : length;
        var left = scratch[..length];
        // A mono clip is processed once and copied to both channels.
        var isSingle = Clip.Channels == 1 && BlockFilter is null;
        var right = isSingle ? left : scratch.Slice(scratch.Length / 2, length);
        var step = Pitch * (double)Clip.Frequency / mixerFrequency;
        if (waitsForDecoding)
        {
            Clip.WaitFor((int)(Position + length * step) + 2);
        }

        var positionBefore = Position;
        var read = Read(left, right, step, out var ranOn);
        if (IsPaused)
        {
            // The fade-out reads beyond the pause, but resuming must start where the pause was requested.
            Position = positionBefore;
        }

        _filterLeft.Run(left, Cutoff, Resonance, mixerFrequency);
        if (!isSingle)
        {
            _filterRight.Run(right, Cutoff, Resonance, mixerFrequency);
        }

        BlockFilter?.Process(left, right);
        var (toLeft, toRight) = isFading || FramesToEnd == 0 ? (0, 0) : (Left, Right);
        if (_isFresh)
        {
            (_left, _right, _isFresh) = (toLeft, toRight, false);
        }

        Add(mix[(offset * 2)..], left, right, toLeft, toRight);
        if (ranOn)
        {
            // Fade in where the clip can be heard.
            (_left, _right) = (0, 0);
        }

        if (read < length)
        {
            Silence();
        }
    }

    /// <summary>
    /// Returns the old value if the new one is not finite: one NaN would stay in the position or the filters for good.
    /// </summary>
    private static float Finite(float wanted, float before) => float.IsFinite(wanted) ? wanted : before;

    private void Add(Span<float> mix, Span<float> left, Span<float> right, float toLeft, float toRight)
    {
        var (gainLeft, gainRight) = (_left, _right);
        var slopeLeft = (toLeft - gainLeft) / left.Length;
        var slopeRight = (toRight - gainRight) / left.Length;
        for (var i = 0; i < left.Length; i++)
        {
            gainLeft += slopeLeft;
            gainRight += slopeRight;
            mix[2 * i] += left[i] * gainLeft;
            mix[2 * i + 1] += right[i] * gainRight;
        }

        (_left, _right) = (toLeft, toRight);
    }

    /// <summary>
    /// Reads from the current position, interpolating between samples; returns the number of frames. `ranOn` is set if
    /// the voice passed frames in silence that are not decoded yet.
    /// </summary>
    private int Read(Span<float> left, Span<float> right, double step, out bool ranOn)
    {
        ranOn = false;
        const float Scale = 1f / 32768;
        // `DecodedFrames` is read first: the decoder sets `Samples` before it counts the first decoded frames.
        var available = Clip.DecodedFrames;
        var samples = Clip.Samples;
        var count = Clip.FrameCount;
        var stride = Clip.Channels;
        var second = stride > 1 ? 1 : 0;
        var position = Position;
        for (var i = 0; i < left.Length; i++)
        {
            if (position >= count)
            {
                if (!IsLooping || count == 0)
                {
                    left[i..].Clear();
                    right[i..].Clear();
                    Position = 0;
                    return i;
                }

                position %= count;
            }

            var index = (int)position;
            if (index + 1 >= available && available < count)
            {
                // Not decoded yet. A sound waits, rather than skip a part; but loops, and what began inside its clip,
                // stay in time with the sounds that they accompany.
                ranOn = IsLooping || _beganInside;
                left[i..].Clear();
                right[i..].Clear();
                Position = ranOn ? position + (left.Length - i) * step : position;
                return left.Length;
            }

            var next =
                index + 1 < count ? index + 1
                : IsLooping ? 0
                : index;
            var ratio = (float)(position - index) * Scale;
            var rest = Scale - ratio;
            left[i] = samples[index * stride] * rest + samples[next * stride] * ratio;
            right[i] = samples[index * stride + second] * rest + samples[next * stride + second] * ratio;
            position += step;
        }

        Position = position;
        return left.Length;
    }
}
