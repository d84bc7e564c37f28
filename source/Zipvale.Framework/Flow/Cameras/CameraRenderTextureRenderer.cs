using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows a render texture in place of the output of the camera on this object. Kept for other games.</summary>
[Requires(typeof(Camera))]
public sealed class CameraRenderTextureRenderer : Component, IImageEffect
{
    internal RenderTexture? _renderTexture;

    /// <summary>The previous texture is released.</summary>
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
