using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Plays one clip at a time, in 2D or from its object's position, and short sounds at the same time. Stopping
/// rewinds; a pause keeps the position.
/// </summary>
public sealed class AudioSource : Component
{
    private static readonly List<AudioSource> s_active = [];

    private readonly List<Voice> _extras = [];
    private Voice? _voice;
    private int _startFrame;

    [Stored]
    private AudioClip? _clip;

    [Stored]
    private float _volume = 1;

    [Stored]
    private float _pitch = 1;

    [Stored]
    private bool _isLooping;

    [Stored]
    private bool _isMuted;

    /// <summary>
    /// Setting another clip, or none, stops everything that the source plays, including the sounds of
    /// <see cref="PlayOneShot"/>.
    /// </summary>
    public AudioClip? Clip
    {
        get => _clip.OrNull();
        set
        {
            if (!ReferenceEquals(value, _clip))
            {
                Stop();
                _clip = value;
            }
        }
    }

    public float Volume
    {
        get => _volume;
        set
        {
            _volume = Math.Clamp(value, 0, 1);
            Refresh();
        }
    }

    public float Pitch
    {
        get => _pitch;
        set
        {
            _pitch = Math.Clamp(value, 0, 4);
            Refresh();
        }
    }

    public bool IsLooping
    {
        get => _isLooping;
        set
        {
            _isLooping = value;
            Refresh();
        }
    }

    public bool IsMuted
    {
        get => _isMuted;
        set
        {
            _isMuted = value;
            Refresh();
        }
    }

    /// <summary>The group that pauses what this source plays. Copies of the source belong to no group.</summary>
    [field: NotStored]
    public SoundGroup? Group
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    /// <summary>0 = 2D sound, 1 = 3D sound at the object's position.</summary>
    [field: Stored]
    public float SpatialBlend { get; set; }

    /// <summary>The distance up to which a 3D sound has its full volume.</summary>
    [field: Stored]
    public float MinDistance { get; set; } = 1;

    /// <summary>
    /// The distance from which a 3D sound is silent; between the two distances, its volume falls linearly.
    /// </summary>
    [field: Stored]
    public float MaxDistance { get; set; } = 500;

    /// <summary>
    /// Whether the clip plays or waits for its start, and is not paused. Also true until the last sound of
    /// <see cref="PlayOneShot"/> ends, even if that sound is paused.
    /// </summary>
    public bool IsPlaying =>
        _voice is { IsOver: false, IsPaused: false } || _extras.Exists(static voice => !voice.IsOver);

    public bool IsPaused => _voice is { IsOver: false, IsPaused: true };

    /// <summary>Position in the clip in its own samples: 0 after a stop and after the natural end.</summary>
    public int TimeSamples
    {
        get
        {
            if (_voice is { IsOver: true })
            {
                _voice = null;
                _startFrame = 0;
            }

            return _voice is { } voice ? (int)voice.Position : _startFrame;
        }
        set
        {
            var frame = Math.Clamp(value, 0, Clip.OrNull()?.FrameCount ?? 0);
            if (_voice is not { IsOver: false } voice)
            {
                (_voice, _startFrame) = (null, frame);
                return;
            }

            // Cross-fades to a new voice at the new position, which keeps the scheduled start and end.
            var (wasPaused, framesToEnd) = (voice.IsPausedAlone, voice.FramesToEnd);
            End(voice);
            Begin(voice.Clip, frame, voice.FramesToStart, voice.PlaysOnce, framesToEnd);
            if (wasPaused)
            {
                Pause();
            }
        }
    }

    /// <summary>Position in the clip in seconds.</summary>
    public float Time
    {
        get => Clip == null ? 0 : (float)TimeSamples / Clip.Frequency;
        set => TimeSamples = Clip == null ? 0 : (int)(value * Clip.Frequency);
    }

    /// <summary>
    /// Plays the clip from the position set before, resumes it after a pause, or restarts it while it plays.
    /// </summary>
    public void Play() => PlayAfter(0);

    /// <summary>Like <see cref="Play"/>, but stops at the end of the clip even if the source loops.</summary>
    public void PlayOnce() => PlayAfter(0, isOnce: true);

    /// <summary>Plays the clip after a delay in seconds of the audio clock.</summary>
    public void PlayDelayed(float seconds) => PlayAfter(FramesIn(seconds));

    /// <summary>
    /// Plays the clip at a time of the audio clock. Waiting counts as playing; a pause suspends the wait.
    /// </summary>
    public void PlayScheduled(double time) => PlayAfter(FramesIn(time - Mixer.Time));

    /// <summary>Stops the clip at a time of the audio clock; <see cref="double.MaxValue"/> means never.</summary>
    public void SetScheduledEndTime(double time)
    {
        if (_voice is { } voice)
        {
            lock (Mixer.Gate)
            {
                voice.FramesToEnd = time >= 1e12 ? long.MaxValue : Math.Max(FramesIn(time - Mixer.Time), 0);
            }
        }
    }

    /// <summary>Plays a clip once beside the current one, with the source's settings.</summary>
    public void PlayOneShot(AudioClip? clip, float volume = 1)
    {
        if (clip != null && IsActiveAndEnabled)
        {
            _extras.RemoveAll(static voice => voice.IsOver);
            _extras.Add(
                Start(
                    new Voice
                    {
                        Clip = clip,
                        IsLooping = false,
                        Gain = volume,
                    }
                )
            );
        }
    }

    public void Pause() => SetPaused(true);

    public void Resume() => SetPaused(false);

    /// <summary>Pauses this source or ends its pause, but not that of its <see cref="Group"/>.</summary>
    public void SetPaused(bool isPaused)
    {
        lock (Mixer.Gate)
        {
            _voice?.IsPausedAlone = isPaused;
            foreach (var voice in _extras)
            {
                voice.IsPausedAlone = isPaused;
            }
        }
    }

    public void Stop()
    {
        lock (Mixer.Gate)
        {
            _voice?.Stop();
            _extras.ForEach(static voice => voice.Stop());
        }

        _voice = null;
        _extras.Clear();
        _startFrame = 0;
    }

    /// <summary>Updates all sources for their positions and the listener's.</summary>
    internal static void RefreshAll()
    {
        foreach (var source in s_active)
        {
            if (source._voice is not null || source._extras.Count > 0)
            {
                source.Refresh();
            }
        }
    }

    protected override void OnActivated() => s_active.Add(this);

    protected override void OnDeactivated()
    {
        Stop();
        s_active.Remove(this);
    }

    private static long FramesIn(double seconds) => (long)Math.Round(seconds * Mixer.Frequency);

    private void PlayAfter(long frames, bool isOnce = false)
    {
        if (Clip == null || !IsActiveAndEnabled)
        {
            return;
        }

        if (IsPaused && frames <= 0)
        {
            Resume();
            return;
        }

        if (_voice is { IsOver: false } playing)
        {
            End(playing);
            _startFrame = 0;
        }

        Begin(Clip, _startFrame, Math.Max(frames, 0), isOnce);
        _startFrame = 0;
    }

    private void Begin(AudioClip clip, int position, long framesToStart, bool isOnce, long framesToEnd = long.MaxValue)
    {
        var voice = new Voice
        {
            Clip = clip,
            IsLooping = _isLooping && !isOnce,
            PlaysOnce = isOnce,
            FramesToStart = framesToStart,
            FramesToEnd = framesToEnd,
        };
        voice.BeginAt(position);
        _voice = Start(voice);
    }

    private Voice Start(Voice voice)
    {
        Tune(voice, SceneObject.GetComponent<AudioLowPassFilter>());
        Mixer.Play(voice);
        return voice;
    }

    private static void End(Voice voice)
    {
        lock (Mixer.Gate)
        {
            voice.Stop();
        }
    }

    private void Refresh()
    {
        if (_voice is null && _extras.Count == 0)
        {
            return;
        }

        var filter = SceneObject.GetComponent<AudioLowPassFilter>();
        lock (Mixer.Gate)
        {
            if (_voice is { } voice)
            {
                voice.IsLooping = _isLooping && !voice.PlaysOnce;
                Tune(voice, filter);
            }

            foreach (var extra in _extras)
            {
                Tune(extra, filter);
            }
        }
    }

    private void Tune(Voice voice, AudioLowPassFilter? filter)
    {
        var loudness = _isMuted ? 0 : _volume * voice.Gain;
        var (left, right) = SpatialBlend > 0 ? HeardFromPlace() : (1, 1);
        voice.Left = loudness * left;
        voice.Right = loudness * right;
        voice.Pitch = _pitch;
        voice.Group = Group;
        (voice.Cutoff, voice.Resonance) = filter is { IsActiveAndEnabled: true }
            ? (filter.CutoffFrequency, filter.Resonance)
            : (LowPass.Open, 1);
        voice.BlockFilter ??= SceneObject.GetComponent<IAudioBlockFilter>();
    }

    /// <summary>
    /// The volumes of the left and right channel for the object's position. The lower the <see cref="SpatialBlend"/>,
    /// the nearer they are to full volume.
    /// </summary>
    private (float Left, float Right) HeardFromPlace()
    {
        if (AudioListener.Current is not { } listener)
        {
            return (1, 1);
        }

        var offset = Transform.Position - listener.Transform.Position;
        var distance = offset.Length();
        var near = 1 - Interpolation.InverseLerp(MinDistance, MaxDistance, distance);
        var side = distance < 1e-3f ? 0 : Vector3.Dot(offset / distance, listener.Transform.Right) * 0.8f;
        // Equal-power panning, so that a sound that passes by keeps its volume.
        var (left, right) = (near * MathF.Sqrt(1 - side), near * MathF.Sqrt(1 + side));
        return (1 + (left - 1) * SpatialBlend, 1 + (right - 1) * SpatialBlend);
    }
}
