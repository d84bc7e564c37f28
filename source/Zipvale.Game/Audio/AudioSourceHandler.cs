using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Plays one sound at the position of its object.</summary>
public class AudioSourceHandler : Component
{
    internal AudioSource _audioSource = null!;

    public AudioSource AudioSource => _audioSource;

    /// <summary>The owner of the sound.</summary>
    public SceneObject? SfxId { get; private set; }

    public AudioManager3D.eSfxType SFXType { get; private set; }
    public bool IsPlayingOrPaused => _audioSource.IsPlaying || _audioSource.IsPaused;

    /// <summary>Stops the sound and moves this object to a new parent.</summary>
    public void ResetHandler(Transform parent)
    {
        Transform.AttachTo(parent);
        _audioSource.Stop();
        (_audioSource.Clip, SfxId) = (null, null);
    }

    internal void Play(
        SceneObject owner,
        AudioManager3D.eSfxType type,
        AudioClip clip,
        AudioManager3D.AudioSourceData? data
    )
    {
        (SfxId, SFXType) = (owner, type);
        data?.ApplyTo(_audioSource);
        (_audioSource.Clip, _audioSource.IsMuted) = (clip, false);
        _audioSource.Play();
    }

    internal void SetPaused(bool isPaused)
    {
        if (isPaused)
        {
            _audioSource.Pause();
        }
        else
        {
            _audioSource.Resume();
        }
    }
}
