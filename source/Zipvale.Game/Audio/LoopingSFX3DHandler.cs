using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Plays a sound of three parts at its object's position: a beginning, a repeated part and an end.</summary>
public class LoopingSFX3DHandler : Component
{
    private const float DEFAULT_PITCH = 1;

    internal AudioSource _beginAudioSource = null!;
    internal AudioSource _loopingAudioSource = null!;
    internal AudioSource _endAudioSource = null!;

    private AudioSource[] _sources = [];

    /// <summary>The template's settings, for sounds that have none of their own.</summary>
    private AudioManager3D.AudioSourceData _defaults = null!;

    private float _volume = 1;
    private float _share = 1;

    public AudioSource BeginAudioSource => _beginAudioSource;
    public AudioSource LoopingAudioSource => _loopingAudioSource;
    public AudioSource EndAudioSource => _endAudioSource;
    public AudioManager3D.eSfxType SFXType { get; private set; }

    public AudioSource? CurrentPlayingAudioSource => Array.Find(_sources, static source => source.IsPlaying);

    /// <summary>Name of the clip that is playing or paused; empty when there is none.</summary>
    public string CurrentAudioClipName => Array.Find(_sources, IsPlayingOrPaused).OrNull()?.Clip!.Name ?? "";

    /// <summary>Whether this sound was muted by name.</summary>
    internal bool IsMuteOverriden
    {
        get;
        set
        {
            field = value;
            RefreshVolume();
        }
    }

    /// <summary>Whether the player has switched off sounds of this type.</summary>
    internal bool IsSwitchedOff
    {
        get;
        set
        {
            field = value;
            RefreshVolume();
        }
    }

    public bool IsLoopingSFXPlayingOrPaused => Array.Exists(_sources, IsPlayingOrPaused);
    public bool IsEndAudioSourcePlaying => _endAudioSource.IsPlaying;

    protected override void OnCreate()
    {
        _sources = [_beginAudioSource, _loopingAudioSource, _endAudioSource];
        _defaults = AudioManager3D.AudioSourceData.Of(_loopingAudioSource);
    }

    /// <summary>Stops the sound and moves this object to a new parent.</summary>
    public void ResetHandler(Transform parent)
    {
        Transform.AttachTo(parent);
        foreach (var source in _sources)
        {
            source.Stop();
            (source.Clip, source.Pitch) = (null, DEFAULT_PITCH);
        }
    }

    /// <summary>Sets the pitch. Never slows down the end clip, which would last for minutes as a train stops.</summary>
    public void SetPitch(float pitch) =>
        (_beginAudioSource.Pitch, _loopingAudioSource.Pitch, _endAudioSource.Pitch) = (
            pitch,
            pitch,
            MathF.Max(pitch, DEFAULT_PITCH)
        );

    /// <summary>Sets the sound's own volume. It is silent nevertheless while anything mutes it.</summary>
    public void SetVolume(float volume)
    {
        _volume = volume;
        RefreshVolume();
    }

    public void SetSpatialBlend(float blend) =>
        _beginAudioSource.SpatialBlend = _loopingAudioSource.SpatialBlend = _endAudioSource.SpatialBlend = blend;

    /// <summary>Plays the sound at a part of its own volume, from 0 to 1.</summary>
    internal void ScaleVolume(float share)
    {
        _share = share;
        RefreshVolume();
    }

    internal LoopingSFX Prepare(
        AudioManager3D.eSfxType type,
        string name,
        AudioManager3D.AudioSourceData? data,
        AudioClip? begin,
        AudioClip? loop,
        AudioClip? end
    )
    {
        (SFXType, IsMuteOverriden, IsSwitchedOff, _volume, _share) = (type, false, false, 1, 1);
        foreach (var source in _sources)
        {
            (data ?? _defaults).ApplyTo(source);
            source.IsLooping = source == _loopingAudioSource;
        }

        (_beginAudioSource.Clip, _loopingAudioSource.Clip, _endAudioSource.Clip) = (begin, loop, end);
        return new LoopingSFX(name, _beginAudioSource, _loopingAudioSource, _endAudioSource, 1);
    }

    private void RefreshVolume() =>
        _beginAudioSource.Volume =
            _loopingAudioSource.Volume =
            _endAudioSource.Volume =
                IsMuteOverriden || IsSwitchedOff ? 0 : _volume * _share;

    private static bool IsPlayingOrPaused(AudioSource source) => source.IsPlaying || source.IsPaused;
}
