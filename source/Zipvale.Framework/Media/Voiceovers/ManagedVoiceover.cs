using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One voice-over request and its progress.</summary>
public sealed class ManagedVoiceover
{
    private float? _playbackDuration;

    /// <summary>Whether this voice-over was the last one to play on its source.</summary>
    private bool _hasSource;

    public ManagedVoiceover(VoiceoverResource resource, string? localeOverride)
    {
        Resource = DataAsset.Copy(resource);
        Resource.LocaleOverride = localeOverride;
    }

    public Action<VoiceoverResource?>? OnStart { get; set; }

    public Action<VoiceoverResource?>? OnEnd { get; set; }

    public Action<VoiceoverResource?>? OnPause { get; set; }

    public Action<VoiceoverResource?>? OnResume { get; set; }

    public Action<VoiceoverResource?>? OnInterrupt { get; set; }

    public Action<VoiceoverResource?>? OnIgnore { get; set; }

    /// <summary>A copy that only this request uses.</summary>
    public VoiceoverResource Resource { get; }

    public AudioSource? Source { get; set; }

    /// <summary>Seconds that have passed of <see cref="DelayDuration"/>.</summary>
    public float DelayTime { get; set; }

    /// <summary>Seconds since the voice-over was disabled, which happens when it starts.</summary>
    public float DisableTime { get; set; }

    public float PlaybackTime { get; set; }

    public bool IsPlaying => _hasSource && Source != null && Source.IsPlaying;

    public bool IsForced => Resource.IsForced;

    public float DelayDuration => Resource.DelayDuration;

    public float DisableDuration => Resource.DisableDuration;

    /// <summary>Measured once for each play.</summary>
    public float PlaybackDuration => _playbackDuration ??= Resource.PlaybackDuration;

    public float PostPlaybackDelayDuration => Resource.PostPlaybackDelayDuration;

    /// <summary>0 while the player has switched the voices off.</summary>
    public static float GetVolume() => AudioManager.IsInstanceNull || AudioManager.Instance.IsVOEnabled ? 1 : 0;

    public bool IsSameAs(ManagedVoiceover other) => Resource.IsSameAs(other.Resource);

    public void Play()
    {
        if (Source != null && Resource.Clip is var clip && clip != null)
        {
            Source.Stop();
            Source.Clip = clip;
            Source.Volume = GetVolume();
            Source.PlayOnce();
            _hasSource = true;
            // Later, the clip could be that of another language.
            _playbackDuration = Resource.PlaybackDuration;
        }
    }

    public void Stop()
    {
        if (_hasSource)
        {
            Source.OrNull()?.Stop();
        }
    }

    public void Pause()
    {
        if (_hasSource && Source != null)
        {
            Source.Pause();
            Listeners.Notify(OnPause, Resource);
        }
    }

    public void Resume()
    {
        if (_hasSource && Source != null)
        {
            Source.Resume();
            Listeners.Notify(OnResume, Resource);
        }
    }

    public void Reset()
    {
        (DelayTime, DisableTime, PlaybackTime) = (0, 0, 0);
        _playbackDuration = null;
        _hasSource = false;
    }

    /// <summary>Releases its assets. The resource stays usable until the end of the frame.</summary>
    public void Destroy()
    {
        EngineObject.Destroy(Resource);
        ClearCallbacks();
    }

    public void ClearCallbacks() =>
        (OnStart, OnEnd, OnPause, OnResume, OnInterrupt, OnIgnore) = (null, null, null, null, null, null);

    public void OnStarted()
    {
        Listeners.Notify(OnStart, Resource);
        Resource.OnStarted();
    }

    public void OnEnded()
    {
        Listeners.Notify(OnEnd, Resource);
        Resource.OnEnded();
    }

    public void OnInterrupted() => Listeners.Notify(OnInterrupt, Resource);

    public void OnIgnored() => Listeners.Notify(OnIgnore, Resource);

    internal void LoseSourceTo(ManagedVoiceover speaker) => _hasSource &= speaker.Source != Source;
}
