using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Plays a track's film on its card, in front of the still picture.</summary>
public class TrackSelectionVideoController : Component
{
    internal RenderTexture? _renderTexture;
    internal Renderer? _videoRenderer;
    internal SceneObject? _videoRendererObject;
    internal VideoPlayer? _videoPlayer;

    private VideoResource? _resource;
    private Material? _videoMaterialCopy;

    public Renderer? VideoRenderer => _videoRenderer.OrNull();

    public Material? VideoMaterialCopy => _videoMaterialCopy.OrNull();

    public virtual void Init(VideoResource videoResource)
    {
        if (_videoRendererObject != null && _videoRenderer != null)
        {
            _videoRenderer.OwnMaterial(ref _videoMaterialCopy);
        }

        _resource = videoResource;
        _videoPlayer.OrNull()?.Clip = _resource.Clip;
        ShowStillFrame();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _renderTexture = null;
        Destroy(_videoMaterialCopy);
    }

    public virtual void Play() => TryPlayVideo();

    public virtual void Stop()
    {
        StopVideo();
        ShowStillFrame();
    }

    protected virtual void TryPlayVideo()
    {
        if (_videoPlayer != null && _videoPlayer.Clip != null)
        {
            _videoRendererObject.OrNull()?.SetActive(true);
            if (_renderTexture != null)
            {
                // Keep the texture transparent until the first frame is decoded, so that the still picture shows.
                GenericFunctions.ClearRenderTexture(_renderTexture);
            }

            _videoPlayer.Play();
        }
    }

    protected virtual void StopVideo() => _videoPlayer.OrNull()?.Stop();

    protected virtual void ShowStillFrame() => _videoRendererObject.OrNull()?.SetActive(false);
}
