/*
 * Drives an engine video player from a VideoResource and keeps a separate sound in step with it.
 * Prepare and Play note the wanted step in _state and call Setup, which stores the resource,
 * configures the player and then its outputs, and at last prepares or plays. From there the
 * player's callbacks lead: OnStarted starts the sound, OnFrameReady sizes the target,
 * OnSeekCompleted moves the sound and OnEndReached counts the view. A target's Modified event sets
 * up its output again. These handlers are attached only between OnActivated and OnDeactivated.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Plays one video resource at a time: sends picture and sound to their targets, picks the track of the current
/// language, and counts how often a video was seen to its end. A missing player, resource or target is ignored.
/// </summary>
public sealed class TavroVideoPlayer : Component
{
    internal AudioTarget? _audioTarget;
    internal VideoTarget? _videoTarget;
    internal VideoPlayer? _player;
    internal bool _releaseVideoTextureOnDestroy;

    private VideoResource? _resource;

    /// <summary>The source that plays the separate sound.</summary>
    private AudioSource? _soundSource;

    /// <summary>
    /// The step that Setup takes once the player is configured, not whether a video is playing; for
    /// that, ask the player.
    /// </summary>
    private VideoPlayerState _state;
    /// <summary>
    /// Whether the return of the focus ends the present pause. It may stay set while the video
    /// plays, because OnApplicationFocus also asks for IsPaused and the next Pause clears it.
    /// </summary>
    private bool _resumesWithFocus;

    public event Action<VideoResource?, VideoPlayerErrorType>? ErrorReceived;

    public event Action<VideoResource?, long>? FrameReady;

    public event Action<VideoResource?>? FrameDropped;

    /// <summary>Raised at the end of a video that does not loop.</summary>
    public event Action<VideoResource?>? PlaybackCompleted;

    public event Action<VideoResource?>? PlaybackLooped;

    public event Action<VideoResource?>? PlaybackSkipped;

    public event Action<VideoResource?>? PlaybackStarted;

    public event Action<VideoResource?>? PrepareCompleted;

    /// <summary>Also raised when the clock was set back because the picture lagged behind.</summary>
    public event Action<VideoResource?>? SeekCompleted;

    public bool VideoPlaying => Player is { IsPlaying: true };

    public bool IsPrepared => Player is { IsPrepared: true };

    public bool IsPaused => Player is { IsPaused: true };

    public long Frame => Player?.Frame ?? 0;

    /// <summary>The position, from 0 to 1; always 0 for a video from a URL.</summary>
    public float NormalizedTime
    {
        get => GetNormalizedTime();
        set => SetNormalizedTime(value);
    }

    private VideoPlayer? Player => _player.OrNull();

    private AudioTarget? Audio => _audioTarget.OrNull();

    public static double GetDuration(VideoClip? clip) => clip.OrNull()?.Length ?? 0;

    public static VideoPlayerErrorType ErrorMessageToType(string? message) =>
        string.IsNullOrEmpty(message) ? VideoPlayerErrorType.None : VideoPlayerErrorType.Unknown;

    /// <summary>
    /// Asks the resource for each language tag, best first, and stops at the first index found: if
    /// the first tag is not found and the second gives 2, the result is 2. Without a locale there
    /// are no tags, so the default is returned.
    /// </summary>
    public static ushort GetLocalizedAudioTrackIndex(VideoResource? resource, ushort defaultValue) =>
        resource == null
            ? defaultValue
            : LocalizationUtility
                .GetFallbackLanguageIdentifiers()
                .Select(resource.GetAudioLanguageIndex)
                .FirstOrDefault(static index => index != VideoResource.ErrorCodes.IndexNotFound, defaultValue);

    /// <summary>
    /// Opens the player's screen. It closes itself at the end, but the callbacks must trigger the next flow action.
    /// </summary>
    public static void TriggerVideoView(VideoResource? resource, VideoPlayerCallbacks? callbacks) =>
        VideoPlayerViewFlow.TriggerAction(
            VideoPlayerViewFlow.PlayVideo,
            new Dictionary<string, object?>
            {
                [VideoPlayerView.FlowParameterKeys.Callbacks] = callbacks,
                [VideoPlayerView.FlowParameterKeys.Resource] = resource,
            }
        );

    public void Prepare(VideoResource? resource)
    {
        // Must come before Setup, which reads the state and then sets it back to Idle.
        _state = VideoPlayerState.Prepare;
        Setup(resource);
    }

    /// <summary>Plays a video from its start, even if it is paused.</summary>
    public void Play(VideoResource? resource)
    {
        if (IsPaused)
        {
            // Goes through Stop of this class, so that the separate sound stops along with the
            // player.
            Stop();
        }

        _state = VideoPlayerState.Play;
        Setup(resource);
    }

    public void Pause()
    {
        // A pause asked for by a caller must outlast a change of focus; PauseForFocus sets the
        // flag again after this call.
        _resumesWithFocus = false;
        Player?.Pause();
        Audio?.OnPlaybackPaused();
    }

    /// <summary>Resumes the video, or leaves that to the moment when the window has the focus again.</summary>
    public void Resume()
    {
        if (IsPaused && !Application.HasFocus)
        {
            // OnApplicationFocus finds this flag when the focus returns and calls Resume again.
            _resumesWithFocus = true;
            return;
        }

        Player?.Play();
        Audio?.OnPlaybackResumed();
    }

    public void Stop()
    {
        Player?.Stop();
        Audio?.OnPlaybackStopped();
    }

    public void Skip()
    {
        // Stops before the event, so that a listener can start the next video without having it
        // stopped here. PlaybackCompleted is not raised by this method.
        Stop();
        PlaybackSkipped?.Invoke(_resource);
    }

    /// <summary>
    /// Divides the player's time by the length of its clip: 15 seconds of 60 give 0.25. Without a
    /// clip the duration is 0, and the pattern then leads to 0 instead of a division by zero.
    /// </summary>
    public float GetNormalizedTime() =>
        Player is { } player && GetDuration(player.Clip) is > 0 and var duration
            ? (float)Math.Clamp(player.Time / duration, 0, 1)
            : 0;

    public void SetNormalizedTime(float ratio) => Player?.Time = GetDuration(Player.Clip) * Math.Clamp(ratio, 0, 1);

    /// <summary>
    /// A handler added here must also be removed in OnDeactivated, or it would run twice after the
    /// next activation.
    /// </summary>
    protected override void OnActivated()
    {
        base.OnActivated();
        if (Player is { } player)
        {
            player.ClockResynced += OnClockResynced;
            player.ErrorReceived += OnErrorReceived;
            player.FrameDropped += OnFrameDropped;
            player.FrameReady += OnFrameReady;
            player.EndReached += OnEndReached;
            player.PrepareCompleted += OnPrepareCompleted;
            player.SeekCompleted += OnSeekCompleted;
            player.Started += OnStarted;
        }

        Audio?.Modified += OnAudioTargetModified;
        _videoTarget.OrNull()?.Modified += OnVideoTargetModified;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (Player is { } player)
        {
            player.ClockResynced -= OnClockResynced;
            player.ErrorReceived -= OnErrorReceived;
            player.FrameDropped -= OnFrameDropped;
            player.FrameReady -= OnFrameReady;
            player.EndReached -= OnEndReached;
            player.PrepareCompleted -= OnPrepareCompleted;
            player.SeekCompleted -= OnSeekCompleted;
            player.Started -= OnStarted;
        }

        Audio?.Modified -= OnAudioTargetModified;
        _videoTarget.OrNull()?.Modified -= OnVideoTargetModified;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (_releaseVideoTextureOnDestroy)
        {
            // RenderTextureVideoTarget releases the texture that it replaces at a resize, so this
            // concerns the one that the player holds last.
            Player?.TargetTexture.OrNull()?.Release();
        }
    }

    /// <summary>Pauses the video while the window has no focus.</summary>
    protected override void OnApplicationFocus(bool hasFocus)
    {
        // A video that was already paused by a caller when the focus went has the flag cleared, so
        // it stays paused.
        if (hasFocus && IsPaused && _resumesWithFocus)
        {
            Resume();
        }
        else if (!hasFocus && VideoPlaying)
        {
            PauseForFocus();
        }
    }

    private void PauseForFocus()
    {
        Pause();
        // Has to follow Pause, which clears the flag.
        _resumesWithFocus = true;
    }

    private void Setup(VideoResource? resource)
    {
        // Stored before the checks, because the events report it and a target that changes later
        // is set up with it.
        _resource = resource;
        if (Player is not { } player || resource == null)
        {
            return;
        }

        // The order matters: the audio output copies IsLooping from the player, and both outputs
        // have to be in place before the player prepares or plays.
        ConfigurePlayer(player, resource);
        ConfigureAudioOutput(player, _audioTarget, resource);
        ConfigureVideoOutput(player, _videoTarget);
        if (_state == VideoPlayerState.Prepare)
        {
            player.Prepare();
        }
        else if (_state == VideoPlayerState.Play)
        {
            player.Play();
        }

        _state = VideoPlayerState.Idle;
    }

    private static void ConfigurePlayer(VideoPlayer player, VideoResource resource)
    {
        player.Source = resource.Source;
        if (resource.Source == VideoSource.Clip)
        {
            // For an AssetBundleVideoResource this may open the bundle and load the clip, and
            // Prepare or Play waits for that.
            player.Clip = resource.GetVideoClip();
        }
        else
        {
            player.Url = resource.Url;
        }

        player.ScalingMode = resource.AspectRatio;
        player.ControlledAudioTrackCount = resource.ControlledAudioTrackCount;
        player.IsLooping = resource.IsLooping;
        player.PlaybackSpeed = resource.PlaybackSpeed;
        // At first always on, because the size of the picture is known only from the first frame.
        player.SendsFrameReadyEvents = true;
        player.SkipsLateFrames = resource.SkipOnDrop;
        player.Time = resource.StartTime;
        player.TimeUpdateMode = resource.TimeUpdateMode;
        player.WaitsForFirstFrame = resource.WaitForFirstFrame;
    }

    /// <summary>
    /// Runs in Setup and again whenever the audio target reports a change, so it must also cope
    /// with a video that is already running.
    /// </summary>
    private void ConfigureAudioOutput(VideoPlayer? player, AudioTarget? target, VideoResource? resource)
    {
        if (player == null || target == null)
        {
            return;
        }

        player.AudioOutputMode = target.OutputMode;
        var track = GetLocalizedAudioTrackIndex(resource, 0);
        // The volumes of track and target are multiplied: 0.5 and 0.8 give 0.4. A resource without
        // that track counts as 1.
        var volume = (resource.OrNull()?.AudioTracks.ElementAtOrDefault(track)?.Volume ?? 1) * target.Volume;
        if (target is AudioSourceTarget sourceTarget)
        {
            var source = sourceTarget.GetAudioSource();
            var clip = resource.OrNull()?.AudioClip;
            // Compared before the source and its clip are assigned below; afterwards they would be
            // equal and the change would go unnoticed.
            var isReplaced = source != null && (source != _soundSource || source.Clip != clip);
            if (source != _soundSource)
            {
                // Otherwise the former source would go on playing beside the new one.
                _soundSource.OrNull()?.Stop();
                _soundSource = source;
            }

            if (source != null)
            {
                source.Clip = clip;
                source.IsLooping = player.IsLooping;
                source.Volume = volume;
                // The separate sound follows the mute switch for music; without an audio manager
                // it is not muted.
                source.IsMuted = !AudioManager.IsInstanceNull && AudioManager.Instance.IsMusicMuted;
            }

            player.SetTargetAudioSource(track, source);
            // Only a sound that changes during a running or paused video is started here; for a
            // video that is yet to start, OnStarted does it.
            if (isReplaced && player.Frame >= 0 && (player.IsPlaying || player.IsPaused))
            {
                // The old sound has stopped, but the video continues.
                StartSound(target);
            }
        }
        else if (target is AudioDeviceTarget)
        {
            player.SetDirectAudioVolume(track, volume);
        }
    }

    private static void ConfigureVideoOutput(VideoPlayer? player, VideoTarget? target)
    {
        if (player == null || target == null)
        {
            return;
        }

        player.RenderMode = target.RenderMode;
        switch (target)
        {
            case CameraVideoTarget camera:
                player.TargetCamera = camera.TargetCamera;
                player.TargetCameraAlpha = camera.TargetCameraAlpha;
                break;
            case RenderTextureVideoTarget texture:
                player.TargetTexture = texture.TargetTexture;
                break;
            // Matches the mesh and the sprite target alike, as both derive from this class.
            case RendererVideoTarget renderer:
                player.TargetMaterialRenderer = renderer.TargetMaterialRenderer;
                player.TargetMaterialProperty = renderer.TargetMaterialProperty;
                break;
        }
    }

    private void OnAudioTargetModified(AudioTarget target) => ConfigureAudioOutput(_player, target, _resource);

    /// <summary>
    /// A resize of a RenderTextureVideoTarget leads here as well, so the player gets the new
    /// texture before the target releases the old one.
    /// </summary>
    private void OnVideoTargetModified(VideoTarget target) => ConfigureVideoOutput(_player, target);

    private void OnStarted(VideoPlayer player)
    {
        if (Audio is { } target)
        {
            StartSound(target);
        }

        PlaybackStarted?.Invoke(_resource);
        // A video that starts without the focus is paused at once and resumes with it. Listeners
        // have heard PlaybackStarted by then.
        if (!Application.HasFocus)
        {
            PauseForFocus();
        }
    }

    /// <summary>Starts a separate sound at the video's position.</summary>
    private void StartSound(AudioTarget target)
    {
        target.OnPlaybackStarted();
        // A video with a start time, or a sound replaced midway, does not begin at 0: at 15
        // seconds of a 60-second video the sound moves to a quarter of its own length.
        if (NormalizedTime > 0)
        {
            target.OnPlaybackPositionModified(NormalizedTime);
        }

        // The sound was started above even for a paused video, so it is paused again at the right
        // position.
        if (IsPaused)
        {
            target.OnPlaybackPaused();
        }
    }

    private void OnPrepareCompleted(VideoPlayer player) => PrepareCompleted?.Invoke(_resource);

    private void OnEndReached(VideoPlayer player)
    {
        // Each round of a looping video counts as a view, so three rounds add 3.
        _resource.OrNull()?.ViewCount += 1;
        // A looping video does not stop its separate sound, because the audio source was given the
        // same IsLooping.
        if (player.IsLooping)
        {
            PlaybackLooped?.Invoke(_resource);
        }
        else
        {
            // Comes before the event, so that it cannot stop the sound of a video that a listener
            // starts from PlaybackCompleted.
            Audio?.OnPlaybackEnded();
            PlaybackCompleted?.Invoke(_resource);
        }
    }

    private void OnFrameReady(VideoPlayer player, long frame)
    {
        if (player.Texture.OrNull() is { } picture)
        {
            // Once a picture is there, further frame events come only if the resource wants them.
            // Without a texture they stay on, so the next frame tries again. A resource that wants
            // them has its target resized at each such frame.
            player.SendsFrameReadyEvents = _resource != null && _resource.SendFrameReadyEvents;
            if (_resource != null)
            {
                _videoTarget.OrNull()?.Resize(new Vector2(picture.Width, picture.Height), _resource.AspectRatio);
            }
        }

        FrameReady?.Invoke(_resource, frame);
    }

    private void OnFrameDropped(VideoPlayer player) => FrameDropped?.Invoke(_resource);

    /// <summary>
    /// Treated like a seek, so that the separate sound moves to the corrected time too.
    /// </summary>
    private void OnClockResynced(VideoPlayer player, double seconds) => OnSeekCompleted(player);

    private void OnSeekCompleted(VideoPlayer player)
    {
        Audio?.OnPlaybackPositionModified(NormalizedTime);
        SeekCompleted?.Invoke(_resource);
    }

    /// <summary>
    /// Listeners get only the type of the error, not the message: an empty text gives None, any
    /// other Unknown.
    /// </summary>
    private void OnErrorReceived(VideoPlayer player, string message) =>
        ErrorReceived?.Invoke(_resource, ErrorMessageToType(message));
}
