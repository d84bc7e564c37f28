namespace Zipvale.Framework;

public enum VideoPlayerErrorType
{
    None = 0,
    Unknown = 1,
}

/// <summary>The request that a <see cref="TavroVideoPlayer"/> has yet to carry out; not what its video is doing.</summary>
public enum VideoPlayerState
{
    Idle = 0,
    Prepare = 1,
    Play = 2,
}

/// <summary>Handlers for the player's events of the same names, passed to its screen as a flow parameter.</summary>
public sealed class VideoPlayerCallbacks
{
    public Action<VideoResource?, VideoPlayerErrorType>? ErrorReceived { get; set; }

    public Action<VideoResource?, long>? FrameReady { get; set; }

    public Action<VideoResource?>? FrameDropped { get; set; }

    public Action<VideoResource?>? PlaybackCompleted { get; set; }

    public Action<VideoResource?>? PlaybackLooped { get; set; }

    public Action<VideoResource?>? PlaybackSkipped { get; set; }

    public Action<VideoResource?>? PlaybackStarted { get; set; }

    public Action<VideoResource?>? PrepareCompleted { get; set; }

    public Action<VideoResource?>? SeekCompleted { get; set; }

    internal void AddTo(TavroVideoPlayer player)
    {
        player.ErrorReceived += ErrorReceived;
        player.FrameReady += FrameReady;
        player.FrameDropped += FrameDropped;
        player.PlaybackCompleted += PlaybackCompleted;
        player.PlaybackLooped += PlaybackLooped;
        player.PlaybackSkipped += PlaybackSkipped;
        player.PlaybackStarted += PlaybackStarted;
        player.PrepareCompleted += PrepareCompleted;
        player.SeekCompleted += SeekCompleted;
    }
}
