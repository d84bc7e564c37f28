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

    /// <summary>A locale that this play prefers to the player's own; null or empty for none.</summary>
    public string? LocaleOverride { get; set; }

    public virtual VoiceoverInterruptPriority Priority
    {
        get => _priority;
        set => _priority = value;
    }

    /// <summary>The clip in the current language; null if there is none or it cannot be read.</summary>
    public virtual AudioClip? Clip
    {
        get
        {
            try
            {
                return GetClip();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, this);
                return null;
            }
        }
    }

    /// <summary>Whether this voice-over interrupts the current one regardless of the priorities.</summary>
    public virtual bool IsForced
    {
        get => _isForced;
        set => _isForced = value;
    }

    /// <summary>Whether this voice-over waits for the current one to end, instead of interrupting it.</summary>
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

    /// <summary>The time after playing, or after being ignored, in which this voice-over is not played.</summary>
    public virtual float DisableDuration
    {
        get => _disableDuration;
        set => _disableDuration = value;
    }

    /// <summary>By default the length of the clip.</summary>
    public virtual float PlaybackDuration
    {
        get => GetPlaybackDuration();
        set => _playbackDuration = value;
    }

    /// <summary>The silence after the voice-over. A queued voice-over does not wait for it.</summary>
    public virtual float PostPlaybackDelayDuration
    {
        get => _postPlaybackDelayDuration;
        set => _postPlaybackDelayDuration = value;
    }

    /// <summary>Resets this voice-over to its state before the first play.</summary>
    public virtual void Reset() { }

    /// <summary>
    /// Whether another voice-over counts as the same one. It may differ in its locale, its length, the silence after it
    /// and <see cref="IsForced"/>.
    /// </summary>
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

        var clip = Clip;
        return clip == null ? 0 : clip.Length;
    }

    protected abstract AudioClip? GetClip();
}
