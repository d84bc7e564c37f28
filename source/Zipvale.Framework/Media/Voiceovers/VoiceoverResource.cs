using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A voice-over, and how it interacts with others. Times are in seconds. The
/// <see cref="VoiceoverManager"/> plays copies: two with the same values are the same voice-over.
/// </summary>
public abstract class VoiceoverResource : DataAsset
{
    internal float _delayDuration;
    internal float _disableDuration;
    internal float _postPlaybackDelayDuration;
    internal bool _isForced;
    internal bool _isQueueable;
    internal VoiceoverInterruptPriority _priority;
    internal float _playbackDuration;

    public string ResourceName
    {
        get => Name;
        set => Name = value;
    }

    /// <summary>The language to look for first in this play, whatever the player speaks; empty for none.</summary>
    public string? LocaleOverride { get; set; }

    public virtual VoiceoverInterruptPriority Priority
    {
        get => _priority;
        set => _priority = value;
    }

    /// <summary>The sound in the language of this moment, or null.</summary>
    public virtual AudioClip? Clip => GetClip();

    /// <summary>Interrupts the current voice-over, whatever its priority.</summary>
    public virtual bool IsForced
    {
        get => _isForced;
        set => _isForced = value;
    }

    /// <summary>Waits until the current one has finished, instead of interrupting it or being dropped.</summary>
    public virtual bool IsQueueable
    {
        get => _isQueueable;
        set => _isQueueable = value;
    }

    /// <summary>The delay between the request and the start.</summary>
    public virtual float DelayDuration
    {
        get => _delayDuration;
        set => _delayDuration = value;
    }

    /// <summary>The time after playing in which it is not repeated.</summary>
    public virtual float DisableDuration
    {
        get => _disableDuration;
        set => _disableDuration = value;
    }

    /// <summary>As long as its clip, unless it was set.</summary>
    public virtual float PlaybackDuration
    {
        get => GetPlaybackDuration();
        set => _playbackDuration = value;
    }

    /// <summary>The silence after it.</summary>
    public virtual float PostPlaybackDelayDuration
    {
        get => _postPlaybackDelayDuration;
        set => _postPlaybackDelayDuration = value;
    }

    /// <summary>Resets it to its state before the first play.</summary>
    public virtual void Reset() { }

    /// <summary>Whether another one has the same name and settings.</summary>
    public virtual bool IsSameAs(VoiceoverResource? other) =>
        other != null
        && other.ResourceName == ResourceName
        && other.DelayDuration == DelayDuration
        && other.DisableDuration == DisableDuration
        && other.IsQueueable == IsQueueable
        && other.Priority == Priority;

    public virtual void OnStarted() { }

    public virtual void OnEnded() { }

    protected virtual float GetPlaybackDuration()
    {
        if (_playbackDuration > 0)
        {
            return _playbackDuration;
        }

        var clip = GetClip();
        return clip == null ? 0 : clip.Length;
    }

    protected abstract AudioClip? GetClip();
}
