/*
 * Turns a downloaded film into the content of a hub section. When the download is complete,
 * OnDownloadCompleted stores a looping video resource and its first picture on the cached ad, and
 * CreateLayout later hands that ad to the video player. From then until Release, the age gate, the
 * store view, the observed flow view and the application's focus steer the one player through
 * Pause and Resume. The derived classes add a close delay and shrink the panel.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One app's film, looping from its cached file. It pauses while the gate or the store is open.</summary>
public class MoreTavroVideoPopupView : MoreTavroPopupView
{
    internal TavroNetworkVideoPlayer _videoPlayer = null!;
    internal TUIButton _videoTapableButton = null!;

    private View? _observedView;

    protected override TappableHubAsset.eType AssetType => TappableHubAsset.eType.Vid;

    protected override ConfigURIs? Variants => App?.VideoURIInfo;

    protected override TUIButton TapableButton => _videoTapableButton;

    public override void CreateLayout(TavroNetworkHubAdService.CachedAd cachedAd)
    {
        base.CreateLayout(cachedAd);
        TavroNetworkHubAdService.OnAgeGateSuccess += Pause;
        TavroNetworkHubAdService.OnAgeGateClosed += Resume;
        TavroNetworkService.Distributor?.StoreViewOpened += OnStoreViewOpened;
        // The view is remembered, not looked up again, so that Release unregisters from the same
        // view even if CurrentView has changed by then.
        _observedView = FlowManager.IsInstanceNull ? null : FlowManager.Instance.CurrentView;
        _observedView.OrNull()?.RegisterObserver(this);
        _videoPlayer.ShowVideoAd(cachedAd);
    }

    public override bool ShouldTurnOffInGameCameras() => true;

    public override bool ShouldCheckForAspect() => false;

    public override void OnNotify(ISubject subject, object? args)
    {
        // Neither argument is read: the state comes from the remembered view. A notification can
        // only pause the film; resuming is left to the focus, gate and store handlers.
        if (_observedView.OrNull() is { State: ViewStateId.FocusLost })
        {
            Pause();
        }
    }

    internal override void Release()
    {
        base.Release();
        // The gate's events are static, so a handler left on them would keep this view reachable
        // and would still steer its player. A second Release does no harm here, since removing an
        // absent handler does nothing.
        TavroNetworkHubAdService.OnAgeGateSuccess -= Pause;
        TavroNetworkHubAdService.OnAgeGateClosed -= Resume;
        TavroNetworkService.Distributor?.StoreViewOpened -= OnStoreViewOpened;
        _observedView.OrNull()?.UnregisterObserver(this);
        _observedView = null;
    }

    /// <summary>Plays on when the person comes back from a store page outside the window.</summary>
    protected override void OnApplicationFocus(bool hasFocus)
    {
        base.OnApplicationFocus(hasFocus);
        // Without an observed view the second test fails, so a focus change before CreateLayout
        // never touches the player. An open store view also blocks the resume, because its closing
        // calls Resume through OnStoreViewOpened.
        if (
            hasFocus
            && _observedView.OrNull() is { State: not ViewStateId.FocusLost }
            && TavroNetworkService.Distributor is not { StoreViewActive: true }
        )
        {
            Resume();
        }
    }

    protected override void OnDownloadCompleted(CachedDownloadRequest request)
    {
        var address = request.RemoteUri.AbsoluteUri;
        TavroNetworkHubAdService.MediaProvider!.LoadFilm(
            address,
            film =>
            {
                // The hub may have been discarded meanwhile.
                if (CachedAdvertisement is not { } cachedAd)
                {
                    return;
                }

                // A null film leaves the ad's Video and Image as they were, and OnLoaded still
                // runs.
                if (film is var (clip, firstPicture))
                {
                    var resource = DataAsset.Create<VideoResource>(video =>
                        (video.Clip, video.IsLooping, video.SkipOnDrop) = (clip, true, true)
                    );
                    cachedAd.Video = new(address, resource, IsReady: true);
                    cachedAd.Image = new(request.LocalUri.LocalPath, firstPicture, IsReady: true);
                }

                OnLoaded(request);
            }
        );
    }

    protected override void OnDownloadFailed()
    {
        Zazoriv.LogWarning(nameof(MoreTavroVideoPopupView), $"Ad or video didn't download correctly: {App?.VideoURI}");
        base.OnDownloadFailed();
    }

    private void OnStoreViewOpened(bool isOpening) => (isOpening ? (Action)Pause : Resume)();

    private void Pause() => _videoPlayer.Player.Pause();

    private void Resume()
    {
        // Closing the gate calls this even when no success has paused the film, so a player that
        // isn't paused is left alone.
        if (_videoPlayer.Player.IsPaused)
        {
            _videoPlayer.Player.Resume();
        }
    }
}

/// <summary>A film that can be closed only after the delay of its location.</summary>
public class MoreTavroVideoTriggerView : MoreTavroVideoPopupView
{
    /// <summary>
    /// The screen starts its delay only from 1 upwards, so the 0 returned without an ad leaves the
    /// close button visible.
    /// </summary>
    public override int CloseButtonTimer() => CachedAdvertisement?.AdEntry.CloseButtonTimer ?? 0;
}

/// <summary>The <see cref="MoreTavroVideoTriggerView"/> for an upright screen.</summary>
public sealed class MoreTavroPortraitVideoView : MoreTavroVideoTriggerView
{
    public override void CreateLayout(TavroNetworkHubAdService.CachedAd cachedAd)
    {
        ShrinkPanel(268);
        base.CreateLayout(cachedAd);
    }
}
