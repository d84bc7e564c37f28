using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Plays a track's film on its card, in front of the still picture.</summary>
public class TrackSelectionVideoController : Component
{
    internal RenderTexture? _renderTexture;
    internal Renderer? _videoRenderer;
    internal SceneObject? _videoRendererObject;

    private VideoResource? _resource;
    private Material? _videoMaterialCopy;

    public Renderer? VideoRenderer => _videoRenderer.OrNull();

    public Material? VideoMaterialCopy => _videoMaterialCopy.OrNull();

    public virtual void Init(VideoResource videoResource)
    {
        if (_videoRendererObject != null && _videoRenderer != null)
        {
            _videoRenderer.SharedMaterial = _videoMaterialCopy = new Material(_videoRenderer.SharedMaterial!);
        }

        _resource = videoResource;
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

    /// <summary>The engine has no video player yet: the still picture stays.</summary>
    protected virtual void TryPlayVideo()
    {
        if (_resource != null && _renderTexture != null)
        {
            GenericFunctions.ClearRenderTexture(_renderTexture);
            _videoRendererObject.OrNull()?.SetActive(true);
        }
    }

    protected virtual void StopVideo() { }

    protected virtual void ShowStillFrame() => _videoRendererObject.OrNull()?.SetActive(false);
}
