using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Plays one sound once, from where its object stands.</summary>
public class AudioSourceHandler : Component, AudioManager3D.IPooledSound
{
    public AudioSource AudioSource { get; private set; } = null!;
    public SceneObject? SfxId { get; private set; }
    public AudioManager3D.eSfxType SFXType { get; private set; }
    public string ClipName => AudioSource.Clip.OrNull()?.Name ?? "";
    public bool IsPlayingOrPaused => AudioSource.IsPlaying || AudioSource.IsPaused;
    public bool IsBusy => IsPlayingOrPaused;

    public void Play(
        SceneObject owner,
        AudioManager3D.eSfxType type,
        AudioClip clip,
        AudioManager3D.AudioSourceData data
    )
    {
        (SfxId, SFXType) = (owner, type);
        data.ApplyTo(AudioSource);
        AudioSource.Clip = clip;
        AudioSource.Play();
    }

    public void Stop()
    {
        AudioSource.Stop();
        SfxId = null;
    }

    protected override void OnCreate() => AudioSource = AddComponent<AudioSource>();
}
