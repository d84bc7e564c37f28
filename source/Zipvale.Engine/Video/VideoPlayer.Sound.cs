namespace Zipvale.Engine;

/// <summary>The output of the sound. One track is heard: the one whose source or volume was set last.</summary>
public sealed partial class VideoPlayer
{
    /// <summary>
    /// If the video follows the game's time and the sound is off by more than this, in seconds, the sound is moved.
    /// </summary>
    private const double LargestDrift = 0.04;

    private int _audioTrack;
    private AudioSource? _targetAudioSource;
    private float _directVolume = 1;

    /// <summary>
    /// The source that plays the track. <see cref="_targetAudioSource"/> only determines the volume, and can still play
    /// a clip of its own.
    /// </summary>
    private AudioSource? _speaker;

    public VideoAudioOutputMode AudioOutputMode { get; set; } = VideoAudioOutputMode.Direct;

    /// <summary>The number of tracks that can be heard. Tracks from this index on are silent.</summary>
    public ushort ControlledAudioTrackCount { get; set; } = 1;

    public void SetTargetAudioSource(ushort track, AudioSource? source)
    {
        _targetAudioSource = source;
        ChooseTrack(track);
    }

    public void SetDirectAudioVolume(ushort track, float volume)
    {
        _directVolume = volume;
        ChooseTrack(track);
    }

    private void ChooseTrack(int track)
    {
        var isAnother = track != _audioTrack;
        _audioTrack = track;
        if (isAnother && IsPrepared)
        {
            Prepare();
        }
    }

    private void UseSound(AudioClip? sound)
    {
        if (sound is not null && _speaker == null)
        {
            _speaker = new SceneObject("Speaker", Transform).AddComponent<AudioSource>();
        }

        _speaker.OrNull()?.Clip = sound;
        MoveSound();
    }

    private void ReleaseSound() => _speaker.OrNull()?.Clip = null;

    /// <summary>Plays the sound from the video's time, or stops it while the video does not run.</summary>
    private void MoveSound()
    {
        if (_speaker == null || _speaker.Clip is not { } sound)
        {
            return;
        }

        _speaker.Stop();
        if (IsPlaying && _hasStarted && _time < sound.Length)
        {
            SetLoudness(_speaker);
            _speaker.Time = (float)_time;
            _speaker.Play();
        }
    }

    private void TuneSound()
    {
        if (_speaker == null || !_speaker.IsPlaying)
        {
            return;
        }

        SetLoudness(_speaker);
        if (TimeUpdateMode != VideoTimeUpdateMode.AudioClock && Math.Abs(_speaker.Time - _time) > LargestDrift)
        {
            MoveSound();
        }
    }

    private void SetLoudness(AudioSource speaker)
    {
        speaker.Pitch = PlaybackSpeed * (TimeUpdateMode == VideoTimeUpdateMode.GameTime ? Engine.Time.Scale : 1);
        speaker.Volume = AudioOutputMode switch
        {
            _ when _audioTrack >= ControlledAudioTrackCount => 0,
            VideoAudioOutputMode.Direct => _directVolume,
            VideoAudioOutputMode.AudioSource when _targetAudioSource.OrNull() is { IsMuted: false } source =>
                source.Volume,
            _ => 0,
        };
    }
}
