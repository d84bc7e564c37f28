/*
 * Passes the playback steps of a video on to an audio source, so that a separate sound starts,
 * pauses, moves and stops with the picture. The callbacks ask GetAudioSource each time, so
 * AudioManagerTarget redirects them all by overriding that one method.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Gives the video's sound the volume of an audio source, which itself plays the <see cref="VideoResource.AudioClip"/>.
/// </summary>
public class AudioSourceTarget : AudioTarget
{
    internal AudioSource? _audioSource;

    public override VideoAudioOutputMode OutputMode => VideoAudioOutputMode.AudioSource;

    public AudioSource? AudioSource
    {
        get => GetAudioSource();
        set => _audioSource = value;
    }

    public virtual AudioSource? GetAudioSource() => _audioSource.OrNull();

    public override void OnPlaybackStarted()
    {
        // A source that already plays is left alone, so a repeated call does not start its sound
        // again.
        if (GetAudioSource().OrNull() is { IsPlaying: false } source)
        {
            source.Play();
        }
    }

    public override void OnPlaybackPaused() => GetAudioSource().OrNull()?.Pause();

    public override void OnPlaybackResumed() => GetAudioSource().OrNull()?.Resume();

    public override void OnPlaybackStopped() => GetAudioSource().OrNull()?.Stop();

    public override void OnPlaybackEnded() => GetAudioSource().OrNull()?.Stop();

    public override void OnPlaybackPositionModified(float ratio)
    {
        if (GetAudioSource().OrNull() is { } source && source.Clip.OrNull() is { } clip)
        {
            // The ratio refers to the length of the sound, not of the video: 0.25 moves a clip of
            // 40 seconds to 10, and 1.2 counts as 1.
            source.Time = Math.Clamp(ratio, 0, 1) * clip.Length;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Uses the field and not GetAudioSource, so the clip of the audio manager's source is left
        // alone.
        if (_audioSource != null && _audioSource.Clip.OrNull() is { } clip)
        {
            Resources.Unload(clip);
            _audioSource.Clip = null;
        }
    }
}

/// <summary>Uses the audio manager's source for videos, or its own source when there is no manager.</summary>
public sealed class AudioManagerTarget : AudioSourceTarget
{
    public override AudioSource? GetAudioSource() =>
        AudioManager.IsInstanceNull ? base.GetAudioSource() : AudioManager.Instance.VideoSource;
}
