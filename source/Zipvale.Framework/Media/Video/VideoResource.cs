using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// One video: where it comes from, how it is shown, which controls it offers and when it may be skipped.
/// </summary>
public class VideoResource : DataAsset
{
    internal List<VideoAudioTrackData?> _audioTracks = [];
    internal ushort _controlledAudioTrackCount = 1;
    internal bool _sendFrameReadyEvents;
    internal bool _waitForFirstFrame = true;
    internal VideoClip? _clip;
    internal float _playbackSpeed = 1;
    internal double _startTime;
    internal VideoTimeUpdateMode _timeUpdateMode;
    internal float _uiControlsHideDelay = 3;
    internal float _uiControlsShowDelay = 3;

    public static class ErrorCodes
    {
        public const ushort IndexNotFound = ushort.MaxValue;
    }

    /// <summary>
    /// A sound that an <see cref="AudioSourceTarget"/> plays in sync, besides the video's own. For another
    /// <see cref="PlaybackSpeed"/> than 1, set the source's pitch to the same value.
    /// </summary>
    public AudioClip? AudioClip { get; set; }

    /// <summary>An entry for each of the clip's tracks.</summary>
    public IReadOnlyList<VideoAudioTrackData?> AudioTracks => _audioTracks;

    public ushort ControlledAudioTrackCount => _controlledAudioTrackCount;

    public ScalingMode AspectRatio { get; set; } = ScalingMode.FitInside;

    /// <summary>
    /// Meant to clear the frame when the <see cref="VideoView"/> loads, but has no effect: the view gets its resource
    /// only after that.
    /// </summary>
    public bool GLClearOnLoad { get; set; } = true;

    public Color ClearOnLoadColor { get; set; } = Color.White;

    /// <summary>Whether the frame is cleared if the <see cref="VideoView"/> closes before the video is over.</summary>
    public bool GLClearOnClose { get; set; } = true;

    public Color ClearOnCloseColor { get; set; } = Color.Clear;

    public bool IsLooping { get; set; }

    /// <summary>
    /// Whether <see cref="TavroVideoPlayer.FrameReady"/> is raised for every frame, not only for the first.
    /// </summary>
    public bool SendFrameReadyEvents => _sendFrameReadyEvents;

    public bool SkipOnDrop { get; set; }

    public bool WaitForFirstFrame => _waitForFirstFrame;

    public VideoSource Source { get; set; }

    public string Url { get; set; } = "";

    public VideoClip? Clip
    {
        get => GetVideoClip();
        set => SetClip(value);
    }

    public float PlaybackSpeed => _playbackSpeed;

    /// <summary>In seconds.</summary>
    public double StartTime => _startTime;

    public VideoTimeUpdateMode TimeUpdateMode => _timeUpdateMode;

    /// <summary>The background of the camera on the player's screen.</summary>
    public Color BackgroundColor { get; set; } = Color.Clear;

    public bool IsUIVisibleOnPlaybackStart { get; set; }

    public Sprite? SkipButtonSprite { get; set; }

    public Sprite? SkipButtonSpriteOnPress { get; set; }

    public Sprite? PauseButtonSprite { get; set; }

    public Sprite? PauseButtonSpriteOnPress { get; set; }

    public Sprite? PlayButtonSprite { get; set; }

    public Sprite? PlayButtonSpriteOnPress { get; set; }

    public Sprite? SliderHandleSprite { get; set; }

    public Sprite? SliderBackgroundSprite { get; set; }

    public Sprite? SliderFillSprite { get; set; }

    public VideoResourceControlFlags UIControlsMask { get; set; } =
        VideoResourceControlFlags.FullscreenButton | VideoResourceControlFlags.SkipButton;

    public float UIControlsHideDelay => _uiControlsHideDelay;

    public float UIControlsShowDelay => _uiControlsShowDelay;

    /// <summary>How often the video must have been seen to its end before it can be skipped.</summary>
    public int ViewsBeforeSkipEnabled { get; set; } = 1;

    /// <summary>The clip's name, or the asset's own when there is no clip.</summary>
    public override string Name
    {
        get => GetName();
        set => SetName(value);
    }

    public string ViewCountKey => ViewCountKeyOf(Name);

    /// <summary>How often the video was seen to its end.</summary>
    public int ViewCount
    {
        get => GetViewCount(0);
        set => SetViewCount(value);
    }

    public bool IsSkippable => ViewCount >= ViewsBeforeSkipEnabled;

    public static string ViewCountKeyOf(string videoName) => videoName + "_ViewCount";

    public virtual VideoClip? GetVideoClip() => _clip.OrNull();

    public string GetName() => _clip != null ? _clip.Name : base.Name;

    public void SetName(string value)
    {
        base.Name = value;
        _clip.OrNull()?.Name = value;
    }

    public int GetViewCount(int defaultValue) => Preferences.GetInt(ViewCountKey, defaultValue);

    /// <summary>Writes the count to disk before it returns.</summary>
    public void SetViewCount(int value)
    {
        Preferences.SetInt(ViewCountKey, value);
        Preferences.Flush();
    }

    public void SetAudioTracks(IEnumerable<VideoAudioTrackData?> tracks) => _audioTracks = [.. tracks];

    /// <summary>Fills in the track list from the clip, but keeps languages that are already set.</summary>
    public void SetClip(VideoClip? clip)
    {
        _clip = clip;
        _controlledAudioTrackCount = clip.OrNull()?.AudioTrackCount ?? 0;
        if (_audioTracks.Count == 0)
        {
            _audioTracks.AddRange(new VideoAudioTrackData?[_controlledAudioTrackCount]);
        }

        for (var i = 0; i < Math.Min(_audioTracks.Count, _controlledAudioTrackCount); i++)
        {
            var track = _audioTracks[i] ??= new VideoAudioTrackData();
            if (string.IsNullOrEmpty(track.Language))
            {
                track.Language = clip!.GetAudioLanguage(i);
            }

            track.ChannelCount = clip!.GetAudioChannelCount(i);
            track.SampleRate = clip.GetAudioSampleRate(i);
            track.Name = $"Track {i} ({track.ChannelCount} ch, {track.SampleRate} Hz) [{track.Language}]";
        }
    }

    public ushort GetAudioLanguageIndex(string? language) => GetAudioLanguageIndex(_clip, language);

    /// <summary>
    /// Returns the last track in that language, or <see cref="ErrorCodes.IndexNotFound"/>. Tracks without an entry in
    /// <see cref="AudioTracks"/> are never returned.
    /// </summary>
    public ushort GetAudioLanguageIndex(VideoClip? clip, string? language)
    {
        if (clip != null && !string.IsNullOrEmpty(language))
        {
            for (var i = Math.Min(clip.AudioTrackCount, _audioTracks.Count) - 1; i >= 0; i--)
            {
                if (language.Equals(_audioTracks[i]?.Language, StringComparison.OrdinalIgnoreCase))
                {
                    return (ushort)i;
                }
            }
        }

        return ErrorCodes.IndexNotFound;
    }
}

[Flags]
public enum VideoResourceControlFlags
{
    None = 0,
    FullscreenButton = 1,
    SkipButton = 2,
    PauseButton = 4,
    Slider = 8,
}
