using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The screen below a video: loads the resource, opens the player's screen on top of itself, and triggers the next flow
/// action when the video is over, or at once when the video is missing or cannot be played.
/// </summary>
public class VideoView : View
{
    internal AssetReference<VideoResource>? _resourceReference;

    /// <summary>The copy of the resource that this view plays.</summary>
    private VideoResource? _resource;

    /// <summary>
    /// This view's own parameters. Once the player's screen has opened, <see cref="View.Parameters"/> contains the
    /// player's parameters, and passing those on would keep the video in memory.
    /// </summary>
    private Dictionary<string, object?>? _ownParameters;

    public static class FlowParameterKeys
    {
        public const string FlowActionOnClosed = "FLOW_ACTION_ON_CLOSED";
        public const string VideoResourceReference = "VIDEO_RESOURCE_REFERENCE";
    }

    /// <summary>The action after the video. The flow may be busy then, so the graph must mark it as queued.</summary>
    public string? FlowActionOnClosed { get; set; }

    public static void ClearRenderBuffer(bool clearDepth, bool clearColor, Color color) =>
        Graphics.Clear(color, clearColor, clearDepth);

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        _ownParameters = parameters;
        if (parameters is not null && parameters.TryGetValue(FlowParameterKeys.FlowActionOnClosed, out var action))
        {
            FlowActionOnClosed = action?.ToString();
        }

        if (parameters is not null && parameters.TryGetValue(FlowParameterKeys.VideoResourceReference, out var video))
        {
            _resourceReference = video as AssetReference<VideoResource>;
        }

        if (_resource != null && _resource.GLClearOnLoad)
        {
            ClearRenderBuffer(true, true, _resource.ClearOnLoadColor);
        }
    }

    public void Play(VideoResource resource) =>
        TavroVideoPlayer.TriggerVideoView(
            resource,
            new VideoPlayerCallbacks
            {
                PlaybackCompleted = OnVideoCompleted,
                PlaybackSkipped = OnVideoSkipped,
                ErrorReceived = (failed, _) => OnVideoCompleted(failed),
            }
        );

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        LoadVideoResource();
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        if (_resource != null && _resource.GLClearOnClose)
        {
            ClearRenderBuffer(true, true, _resource.ClearOnCloseColor);
            _resource = null;
        }

        Release();
    }

    protected virtual void LoadVideoResource()
    {
        if (_resourceReference is { Id.Length: > 0 })
        {
            _resourceReference.LoadAsync().Completed += OnResourceLoaded;
        }
        else
        {
            TriggerFlowActionOnClosed();
        }
    }

    protected virtual void OnVideoCompleted(VideoResource? resource) => TriggerFlowActionOnClosed();

    protected virtual void OnVideoSkipped(VideoResource? resource) => TriggerFlowActionOnClosed();

    protected virtual void TriggerFlowActionOnClosed()
    {
        Destroy(_resource);
        _resource = null;
        Release();
        if (!string.IsNullOrEmpty(FlowActionOnClosed))
        {
            VideoPlayerViewFlow.TriggerAction(FlowActionOnClosed, FlowManager.ForNextView(_ownParameters));
        }
    }

    private void OnResourceLoaded(AsyncOperation load)
    {
        load.Completed -= OnResourceLoaded;
        if (_resourceReference!.Asset.OrNull() is { } loaded)
        {
            Play(_resource = DataAsset.Copy(loaded));
        }
        else
        {
            Log.Error($"The video {_resourceReference.Id} is missing.");
            TriggerFlowActionOnClosed();
        }
    }

    private void Release()
    {
        _resourceReference?.Load?.Completed -= OnResourceLoaded;
        _resourceReference?.Release();
    }
}
