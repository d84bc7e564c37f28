using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Where a <see cref="TavroVideoPlayer"/> sends its sound. The hooks keep a separate sound in step with the video.</summary>
public abstract class AudioTarget : Component
{
    internal float _volume = 1;

    /// <summary>Makes the player set up its output again.</summary>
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

/// <summary>Directly to the speakers, even if the sound is muted.</summary>
public sealed class AudioDeviceTarget : AudioTarget
{
    public override VideoAudioOutputMode OutputMode => VideoAudioOutputMode.Direct;
}
