using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Plays one sound at the position of its object.</summary>
public class AudioSourceHandler : Component
{
    internal AudioSource _audioSource = null!;

    /// <summary>The template's settings, for sounds that have none of their own.</summary>
    private AudioManager3D.AudioSourceData _defaults = null!;

    private (bool Alone, bool WithAll) _isMuted;

    public AudioSource AudioSource => _audioSource;

    /// <summary>The owner of the sound.</summary>
    public SceneObject? SfxId { get; private set; }

    public AudioManager3D.eSfxType SFXType { get; private set; }
    public bool IsPlayingOrPaused => _audioSource.IsPlaying || _audioSource.IsPaused;

    protected override void OnCreate()
    {
        base.OnCreate();
        _defaults = AudioManager3D.AudioSourceData.Of(_audioSource);
    }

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
        (data ?? _defaults).ApplyTo(_audioSource);
        (_audioSource.Clip, _audioSource.IsMuted, _audioSource.Pitch) = (clip, false, 1);
        _isMuted = default;
        _audioSource.Play();
    }

    internal void SetPaused(bool isPaused) => _audioSource.SetPaused(isPaused);

    /// <summary>Mutes or unmutes only this sound. While all sounds are muted, it stays muted.</summary>
    internal void SetMutedAlone(bool isMuted) => FollowMuting(_isMuted with { Alone = isMuted });

    internal void SetMutedWithAll(bool isMuted) => FollowMuting(_isMuted with { WithAll = isMuted });

    private void FollowMuting((bool Alone, bool WithAll) isMuted)
    {
        _isMuted = isMuted;
        _audioSource.IsMuted = isMuted.Alone || isMuted.WithAll;
    }
}
