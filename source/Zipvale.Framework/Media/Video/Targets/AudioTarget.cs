using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Where a <see cref="TavroVideoPlayer"/> sends its sound. Its methods let a target keep a separate sound in sync with
/// the video.
/// </summary>
public abstract class AudioTarget : Component
{
    internal float _volume = 1;

    /// <summary>Raised after a change, so that the player sets up its output again.</summary>
    public event Action<AudioTarget>? Modified;

    public float Volume => _volume;

    public abstract VideoAudioOutputMode OutputMode { get; }

    public virtual void OnPlaybackEnded() { }

    public virtual void OnPlaybackPaused() { }

    public virtual void OnPlaybackPositionModified(float ratio) { }

    public virtual void OnPlaybackResumed() { }

    public virtual void OnPlaybackStarted() { }

    public virtual void OnPlaybackStopped() { }

    public void NotifyModified() => Modified?.Invoke(this);
}

/// <summary>Sends the sound directly to the speakers, even if the game's sound is muted.</summary>
public sealed class AudioDeviceTarget : AudioTarget
{
    public override VideoAudioOutputMode OutputMode => VideoAudioOutputMode.Direct;
}
