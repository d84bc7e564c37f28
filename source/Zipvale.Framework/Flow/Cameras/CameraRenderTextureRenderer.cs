using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows a prepared picture in place of what the camera beside this draws.</summary>
[Requires(typeof(Camera))]
public sealed class CameraRenderTextureRenderer : Component, IImageEffect
{
    internal RenderTexture? _renderTexture;

    /// <summary>The earlier picture is given up.</summary>
    public void SetRenderTexture(RenderTexture? target)
    {
        if (_renderTexture != null && _renderTexture != target)
        {
            _renderTexture.Release();
        }

        _renderTexture = target;
    }

    void IImageEffect.Apply(RenderTexture source, RenderTexture destination)
    {
        if (_renderTexture != null)
        {
            Graphics.Copy(_renderTexture, destination);
        }
    }
}
