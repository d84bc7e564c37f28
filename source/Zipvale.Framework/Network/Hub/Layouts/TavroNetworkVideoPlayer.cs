/*
 * Prepares a cached ad's film on the player of its screen and starts it once the preparation is
 * complete. ShowVideoAd logs an error and changes nothing if the ad has no usable video.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Plays the film of a hub.</summary>
public sealed class TavroNetworkVideoPlayer : Component
{
    /// <summary>Shown only while there is a film.</summary>
    internal SceneObject _content = null!;
    internal PlayerScreenLoader _screen = null!;

    private TavroNetworkHubAdService.CachedAd? _cachedAd;

    public TavroVideoPlayer Player => _screen.PlayableScreen.VideoPlayer;

    protected override void OnCreate()
    {
        base.OnCreate();
        // If ShowVideoAd ran before this, _cachedAd is set and the content stays visible.
        _content.SetActive(_cachedAd is not null);
    }

    public void ShowVideoAd(TavroNetworkHubAdService.CachedAd? cachedAd)
    {
        if (cachedAd?.Video.VideoResource.OrNull() is not { } resource)
        {
            Log.Error("No video or ad available");
            return;
        }

        _cachedAd = cachedAd;
        _content.SetActive(true);
        Player.PrepareCompleted += OnPrepareCompleted;
        Player.Prepare(resource);
    }

    public void StopVideoPlayback() => Player.Stop();

    public void ClosePlayer()
    {
        StopVideoPlayback();
        _content.SetActive(false);
    }

    private void OnPrepareCompleted(VideoResource? resource)
    {
        // Each ShowVideoAd adds the handler again, so without this removal a second film would be
        // played twice on one completion.
        Player.PrepareCompleted -= OnPrepareCompleted;
        Player.Play(resource);
    }
}
