using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Plays a sound of three parts from where its object stands: a beginning, a part that repeats, and an end.</summary>
public class LoopingSFX3DHandler : Component, AudioManager3D.IPooledSound
{
    private const float DEFAULT_PITCH = 1;

    private LoopingSFX _sound = null!;

    public AudioSource BeginAudioSource { get; private set; } = null!;
    public AudioSource LoopingAudioSource { get; private set; } = null!;
    public AudioSource EndAudioSource { get; private set; } = null!;
    public SceneObject? SfxId { get; private set; }
    public AudioManager3D.eSfxType SFXType { get; private set; }
    public string SFXName { get; private set; } = "";

    /// <summary>False once its end plays.</summary>
    public bool IsLoopingSFXPlayingOrPaused =>
        AudioManager.IsSourcePlaying(BeginAudioSource) || AudioManager.IsSourcePlaying(LoopingAudioSource);
    public bool IsEndAudioSourcePlaying => EndAudioSource.IsPlaying;
    public bool IsBusy => IsLoopingSFXPlayingOrPaused || IsEndAudioSourcePlaying;

    public void Play(
        SceneObject owner,
        AudioManager3D.eSfxType type,
        string name,
        AudioManager3D.AudioSourceData data,
        AudioClip? begin,
        AudioClip? loop,
        AudioClip? end
    )
    {
        (SfxId, SFXType, SFXName) = (owner, type, name);
        Prepare(BeginAudioSource, begin, data);
        Prepare(LoopingAudioSource, loop, data);
        Prepare(EndAudioSource, end, data);
        LoopingAudioSource.IsLooping = true;
        _sound.Play();
    }

    public void Stop() => _sound.Stop();

    /// <summary>The end never drags: that of a train which comes to rest would last for minutes.</summary>
    public void SetPitch(float pitch) =>
        (BeginAudioSource.Pitch, LoopingAudioSource.Pitch, EndAudioSource.Pitch) = (
            pitch,
            pitch,
            MathF.Max(pitch, DEFAULT_PITCH)
        );

    public void SetVolume(float volume) =>
        (BeginAudioSource.Volume, LoopingAudioSource.Volume, EndAudioSource.Volume) = (volume, volume, volume);

    protected override void OnCreate()
    {
        BeginAudioSource = AddComponent<AudioSource>();
        LoopingAudioSource = AddComponent<AudioSource>();
        EndAudioSource = AddComponent<AudioSource>();
        _sound = new LoopingSFX(Name, BeginAudioSource, LoopingAudioSource, EndAudioSource, 1);
    }

    private static void Prepare(AudioSource source, AudioClip? clip, AudioManager3D.AudioSourceData data)
    {
        data.ApplyTo(source);
        source.Clip = clip;
        source.Pitch = DEFAULT_PITCH;
    }
}
